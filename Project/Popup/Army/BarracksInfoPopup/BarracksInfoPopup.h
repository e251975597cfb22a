#pragma once

#include "Project/Data/GLEnum.h"
#include "Project/Popup/Common/Buildings/BuildingInfoPopupBase.h"

class PlainListUI;
struct ArmUnitData;

// The popup of every building that drills units. The first tab shows the building's state, the second its units.
class BarracksInfoPopup : public BuildingInfoPopupBase
{
public:
    BarracksInfoPopup();

private:
    void InitScripts() override;
    void OnTabShown(int tabIndex) override;
    void UpdateItemUIStates();
    bool HasFreeLine() const;
    void ChooseCount(const Ptr<ArmUnitData>& unit);
    void StartArmUnitDrill(const ArmUnitData& unit, int64_t count);
    void Shout() const;

    Ptr<TerritoryData> m_TerritoryData;
    GLEnum::BuildingType m_BuildingType{};
    std::vector<Ptr<ArmUnitData>> m_Units;
    Ref<PlainListUI> m_List;
};
