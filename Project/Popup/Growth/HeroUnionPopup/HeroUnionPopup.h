#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Base/ScalablePopupBase.h"

struct TerritoryHeroData;

// Passes the experience of some heroes, who leave, to another. The opener sets the fields.
class HeroUnionPopup : public ScalablePopupBase
{
public:
    // Not while the effect plays.
    void HidePopup() override;

    Ptr<TerritoryHeroData> m_TargetHeroUnitData;
    // At least one.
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
