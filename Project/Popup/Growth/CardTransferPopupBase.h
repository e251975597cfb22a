#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Base/ScalablePopupBase.h"

struct TerritoryHeroData;

// A skill or a property on its way from a slot of one hero, the sacrifice, to a slot of another.
struct HeroTransmission
{
    Ptr<TerritoryHeroData> m_TransHeroData;
    Ptr<TerritoryHeroData> m_TargetHeroData;
    int m_TransSlotID = -1;
    int m_TargetSlotID = -1;
};

// Two cards and two icons, which fly together once the server has answered. Its template is Growth/CardTransfer.
class CardTransferPopupBase : public ScalablePopupBase, public HeroTransmission
{
public:
    void DestroyPopup() override;

    // When the popup is gone, if something has been passed on.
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
    // The cards have met: the texts are to tell of it.
    virtual void OnEnding(Ending ending) = 0;
    // As before the request.
    virtual void ResetUIData();
    // One of the two has left, or a lost reply may have told of a success: nothing can be chosen below any more.
    void CloseWithOpener();

private:
    void OnBGClick() override;
    Routine Play(Ending ending);
    Routine FollowRoster();
    void FadeArrows(bool isBack);
    void FlyBack();
    void ShowButtons(std::initializer_list<std::string_view> shown);
    void AllowCardTaps(bool isAllowed);

    // The cards and the icons, and where they stand at first.
    std::vector<std::pair<Ref<SceneObject>, Vec2>> m_Homes;
    RoutineHandle m_Effect;
    bool m_CanParentClose = false;
};
