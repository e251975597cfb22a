#include "Tests/Project/Data/DataTest.h"

#include "Project/Data/Army/ArmUnitData.h"
#include "Project/Data/Building/BuildingData.h"
#include "Project/Data/Edit.h"
#include "Project/Data/Technology/TechnologyData.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/Managers/Time/TimeManager.h"

Standing ScriptedHolding::StandingOf(const BuildingData& building) const
{
    return standings.Get(int(building.m_BuildingType));
}

Standing ScriptedHolding::StandingOf(const TechnologyData& tech) const
{
    return standings.Get(tech.m_TechnologyType);
}

Standing ScriptedHolding::StandingOf(const ArmUnitData& unit) const
{
    return standings.Get(unit.m_UnitType);
}

bool ScriptedHolding::IsTechShown(const TechnologyData& tech) const
{
    return !hiddenTechs.contains(tech.m_TechnologyType);
}

ScriptedHolding& DataTest::EnterHolding()
{
    const auto holding = MakePtr<ScriptedHolding>();
    EditUser().m_CurrHolding = holding;
    return *holding;
}

void DataTest::SetServerTime(DateTime time)
{
    TimeMgr().SetServerTime(time);
}
