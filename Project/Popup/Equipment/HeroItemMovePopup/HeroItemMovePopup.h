#pragma once

#include "Project/Data/GLEnum.h"
#include "Project/Popup/Base/FramePopupBase.h"
#include "Project/Popup/Equipment/OwnedItem.h"

class Slider;
class TextInput;

// Asks how many pieces of a stack to move or drop, and sends the request.
class HeroItemMovePopup : public MiniFramePopupBase, public OwnedItem
{
public:
    static void ShowMove(const OwnedItem& stack, GLEnum::ItemStoreType targetStore, int slotID);
    static void ShowDelete(const OwnedItem& stack);

private:
    void InitDefaults() override { SetPopupSize(720, 380); }
    void InitScripts() override;
    void SetCommonFrameUIData() override;
    void SetCount(int64_t count);
    void OnTyped();
    void OnSliderValueChange();
    void OnOKBtnClick();

    GLEnum::HeroItemMovePopupType m_ActivatedTab = GLEnum::HeroItemMovePopupType::Move;
    GLEnum::ItemStoreType m_TargetItemStoreType{};
    int m_SlotID = 0;
    int m_Count = 0;
    int m_CountMax = 0;
    Ref<Slider> m_Slider;
    Ref<TextInput> m_Input;
};
