#pragma once

#include "Engine/Scene/Routine.h"
#include "Project/Popup/Base/ScalablePopupBase.h"
#include "Project/Popup/Equipment/OwnedItem.h"

class View;

// Shows the reward of a used item or of the attendance book. A button uses the next item of the stack.
class ItemUseResultPopup : public ScalablePopupBase
{
public:
    // Shows what a used item has brought. With `isRepeat`, the popup then uses the rest of the stack, one item after
    // the other, until the player stops it.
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

    // The used item; empty for a reward of the attendance book.
    OwnedItem m_Used;
    Ptr<HeroItemData> m_HeroItemData;
    bool m_IsRepeat = false;
};
