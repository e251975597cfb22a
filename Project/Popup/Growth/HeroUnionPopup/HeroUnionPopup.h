#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Base/ScalablePopupBase.h"

struct TerritoryHeroData;

// Gives the experience of some heroes to another. The heroes who give it are lost. The code that opens the popup sets
// the fields.
class HeroUnionPopup : public ScalablePopupBase
{
public:
    // Does nothing while the animation of the union plays.
    void HidePopup() override;

    Ptr<TerritoryHeroData> m_TargetHeroUnitData;
    // The heroes who give their experience; at least one.
    std::vector<Ptr<TerritoryHeroData>> m_ExpHeroUnitDataList;

private:
    void InitScripts() override;
    void OnBGClick() override;
    void ShowPlan() const;
    void OnRosterChanged();
    Routine DropWhoLeft();
    void OnBtnOKClick();
    void CallHeroUnion();
    Routine ShowHeroUnionEffect(int beforeLevel, int64_t beforeExp, int64_t gain);

    RoutineHandle m_Effect;
};
