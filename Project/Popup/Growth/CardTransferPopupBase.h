#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Base/ScalablePopupBase.h"

struct TerritoryHeroData;

// The hero `m_TransHeroData` gives the skill or property in the slot `m_TransSlotID` to the hero `m_TargetHeroData`.
struct HeroTransmission
{
    Ptr<TerritoryHeroData> m_TransHeroData;
    Ptr<TerritoryHeroData> m_TargetHeroData;
    int m_TransSlotID = -1;
    int m_TargetSlotID = -1;
};

// The popup that transfers a skill or a property from one hero to another. The template is
// "Popup/Growth/CardTransfer".
class CardTransferPopupBase : public ScalablePopupBase, public HeroTransmission
{
public:
    void DestroyPopup() override;

    // Called after the popup has closed, if the popup below must close too.
    Handler<> m_CloseAction;

protected:
    enum class Ending
    {
        GiverStays,
        GiverLeaves,
        Failure
    };

    void InitScripts() override;
    virtual void OnOKBtnClick() = 0;
    void ShowEffect(Ending ending);
    // Called during the animation. Changes the texts of the popup to those for this ending.
    virtual void OnEnding(Ending ending) = 0;
    // Shows the popup as it was before the request.
    virtual void ResetUIData();
    // Closes both this popup and the popup below it. Used if one of the heroes has left, or if the transfer may have
    // succeeded although the reply was lost.
    void CloseWithOpener();

private:
    // Does nothing while the effect plays, so that the player reads how the transfer has ended.
    void HidePopup() override;
    void OnBGClick() override;
    Routine Play(Ending ending);
    Routine FollowRoster();
    void FadeArrows(bool isBack);
    void FlyBack();
    void ShowButtons(std::initializer_list<std::string_view> shown);
    void AllowCardTaps(bool isAllowed);

    // The cards and the icons, each with its first position.
    std::vector<std::pair<Ref<SceneObject>, Vec2>> m_Homes;
    RoutineHandle m_Effect;
    bool m_CanParentClose = false;
};
