#include "Project/Global/SNConst.h"

#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/Hero/TerritoryHeroData.h"
#include "Project/Data/March/ActionData.h"
#include "Project/Data/March/KingdomActionData.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/UserInfoData.h"

namespace
{
constexpr const char* LORD = "ArmIcon_Lord";
constexpr const char* DISPATCHED = "ArmIcon_Dispatch";
constexpr const char* IN_BUILDING = "ArmIcon_Building";
constexpr const char* TRAINING = "ArmIcon_Move";
constexpr const char* ON_DUTY = "ArmIcon_Exploration"; // on patrol, in a shrine or in a corps
constexpr const char* STAND_BY = "ArmIcon_StandBy";
} // namespace

std::string SNConst::GetHeroStateIconSpriteName(const TerritoryHeroData& heroData)
{
    const UserInfoData& player = User();
    if (const Ptr<ActionData> march = player.m_KingdomActionData->GetActionData(heroData))
        return GetHeroStateIconSpriteName(march->m_ActionType);

    const Ptr<TerritoryData> holding = player.CurrTerritoryData();
    const int64_t id = heroData.m_HiredID;
    if (!holding || heroData.m_TerritoryID != holding->m_TerritoryID)
        return "ArmIcon_Scouting";
    if (holding->IsDispatchingHero(heroData))
        return DISPATCHED;
    if (heroData.IsHurt())
        return "ArmIcon_LostBase";
    if (holding->IsLordHero(heroData))
        return LORD;
    if (holding->IsHeroDeployedBuilding(id))
        return IN_BUILDING;
    const bool isOnDuty =
        holding->IsPatrolHero(id) || holding->IsShirineExploreHero(heroData) || holding->IsHeroCorpsData(id);
    return isOnDuty ? ON_DUTY : STAND_BY;
}

std::string SNConst::GetHeroStateIconSpriteName(const TerritorySimpleData::TerrInfoData& infoData,
                                                const TerritoryHeroData& heroData, bool isDispatch)
{
    const UserInfoData& player = User();
    const Ptr<TerritoryData> holding = player.CurrTerritoryData();
    const int64_t id = heroData.m_HiredID;
    const std::pair<bool, const char*> states[] = {
        {isDispatch, DISPATCHED},
        {id == infoData.m_LordHeroHiredID, LORD},
        {holding->IsHeroDeployedBuilding(id), IN_BUILDING},
        {holding->IsPatrolHero(id), ON_DUTY},
        {holding->IsTrainingHero(id), TRAINING},
        {infoData.IsPatrolHero(id), ON_DUTY},
        {infoData.GetDeployBuildingType(id) != GLEnum::BuildingType::None, IN_BUILDING},
        {infoData.IsTrainingHero(id), TRAINING},
        {holding->IsShirineExploreHero(heroData), ON_DUTY}};
    for (const auto& [holds, icon] : states)
        if (holds)
            return icon;
    if (const Ptr<ActionData> march = player.m_KingdomActionData->GetActionData(heroData))
        return GetHeroStateIconSpriteName(march->m_ActionType);
    return holding->IsHeroCorpsData(id) ? ON_DUTY : STAND_BY;
}
