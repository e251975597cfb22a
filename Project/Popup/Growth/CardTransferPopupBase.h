#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Base/ScalablePopupBase.h"

struct TerritoryHeroData;

// The transfer of a skill or property from a slot of the sacrifice (`m_TransHeroData`) to a slot of the target hero.
struct HeroTransmission
{
    Ptr<TerritoryHeroData> m_TransHeroData;
    Ptr<TerritoryHeroData> m_TargetHeroData;
    int m_TransSlotID = -1;
    int m_TargetSlotID = -1;
};

// Shows two hero cards and two icons. After the server's reply, all of them fly to the middle. The template is
// Growth/CardTransfer.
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
    // Called when the cards have met, to show the outcome in the texts.
    virtual void OnEnding(Ending ending) = 0;
    // Shows the popup as it was before the request.
    virtual void ResetUIData();
    // Closes this popup and the popup below, which can't offer this transfer any more: one of the heroes has left, or
    // the transfer may have succeeded although the reply was lost.
    void CloseWithOpener();

private:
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
