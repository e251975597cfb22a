#pragma once

#include "Engine/Scene/Routine.h"
#include "Project/Popup/Base/ScalablePopupBase.h"
#include "Project/Popup/Equipment/OwnedItem.h"

class View;

// Tells what an item has given, and offers the next of its stack. Each use puts a new popup in this one's place.
class ItemUseResultPopup : public ScalablePopupBase
{
public:
    // Both queue it. With `isRepeat` it goes on by itself until the player stops it or the stack is gone.
    static void ShowUse(OwnedItem used, const Ptr<HeroItemData>& reward, bool isRepeat,
                        const Ref<PopupBase>& inPlaceOf = {});
    static void ShowLoginReward(const Ptr<HeroItemData>& reward, const Ref<PopupBase>& after = {});

private:
    void InitScripts() override;
    void OnHiding() override;
    void ShowStack();
    void SetTexts(const View& view) const;
    Routine Repeat();
    void StopRepeatUIData();
    void OnUseBtnClick();
    void UseItem(bool isRepeat);

    // Without an item for a reward of the attendance book.
    OwnedItem m_Used;
    Ptr<HeroItemData> m_HeroItemData;
    bool m_IsRepeat = false;
};
