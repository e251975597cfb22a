#include "Project/Data/Territory/TerritoryData.h"

#include "Engine/Core/Numbers.h"
#include "Engine/Scene/Application.h"
#include "Project/Data/Army/ArmCorpsData.h"
#include "Project/Data/DM.h"
#include "Project/Data/Edit.h"
#include "Project/Data/Hero/TerritoryHeroData.h"
#include "Project/Data/Kingdom/KingdomLandData.h"
#include "Project/Data/Territory/Tasks.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/Managers/Time/TimeManager.h"

HoldingNews& HoldingNews::Inst()
{
    return App().Single<HoldingNews>();
}

TerritoryData::TerritoryData() : m_PromotionData(MakePtr<PromotionData>()), m_Self(MakePtr<TerritoryData*>(this))
{
    ClearArmCorpsData();
    ClearArmUnitInjuredData();
}

TerritoryData::~TerritoryData()
{
    *m_Self = nullptr;
}

const UserInfoData* TerritoryData::User() const
{
    return m_HasUser ? DM::Inst().UserInfoData().Get() : nullptr;
}

void TerritoryData::ClearData()
{
    const auto clear = [](auto&... tables) { ((tables = {}), ...); };
    clear(m_LandDataDict, m_TotalLandList, m_ArmUnitDrillDict, m_ResearchDataDict, m_TechLevelDict, m_HealingDataDict,
          m_ItemUsingDataDict, m_ItemHideDataSet, m_ItemUnprocDataSet, m_TempleFreeUpdateCount);
    clear(m_HeroCorpsDataDict, m_DispatchDataDict, m_HeroSkillNotifyDataDict, m_HeroShrineExpDataDict);
    clear(m_ItemGainedDataDict, m_ItemStorageDataDict, m_NeighborTradeDataDict);
    clear(m_PresentCount, m_DeployReportCount, m_PatrolReportCount, m_IsCallTerritoryReport, m_TotalArmUnitDataDict);
    ClearHeroPatrolData();
    RemoveTrainingHero();
    ClearArmCorpsData();
    ClearArmUnitInjuredData();
}

bool TerritoryData::IsArmyBase() const
{
    return IsArmyBaseLand(m_KingdomLandType);
}

bool TerritoryData::IsPrimaryTerritory() const
{
    return m_HasUser && m_TerritoryID == User()->m_PrimaryTerritoryID;
}

bool TerritoryData::IsNormalState() const
{
    return m_KingdomLandState == GLEnum::KingdomLandState::Normal ||
           TimeMgr().GetTimeProgressValue(m_StateStartTime, double(m_StateDurationTime)) >= 1;
}

Ptr<KingdomLandData> TerritoryData::LandOnMap() const
{
    return m_HasUser ? User()->GetUserTerrKLandData(m_TerritoryID) : nullptr;
}

void TerritoryData::SetLordHeroHiredID(int64_t hiredID)
{
    m_LordHeroHiredID = hiredID;
    if (const Edit<KingdomLandData> land = LandOnMap())
        land->m_LordHeroData = GetLordHero();
    LordHeroUpdatedCallBack.Raise();
}

void TerritoryData::SetTempleFreeUpdateCount(int count)
{
    m_TempleFreeUpdateCount = count;
    SetItemUsingDataWithValue(GLEnum::ShopItemType::TempleHeroFreeUpdate, count);
}

void TerritoryData::SetTempleFreeUpdateCount()
{
    m_TempleFreeUpdateCount = ToInt(GetItemUsingCount(GLEnum::ShopItemType::TempleHeroFreeUpdate));
}

void TerritoryData::SetTempleHeroData(const Ptr<HeroUnitData>& removed, const Ptr<HeroUnitData>& added)
{
    if (const auto place = std::ranges::find(m_TempleHeroList, removed); place != m_TempleHeroList.end())
        m_TempleHeroList.erase(place);
    m_TempleHeroList.push_back(added);

    const auto hears = [](const auto& handler) { return !handler.HasDeadOwner(); };
    if (std::ranges::any_of(TempleHeroChangedCallBack.Handlers(), hears))
        TempleHeroChangedCallBack.Raise(removed, added);
    else
        TempleHeroUpdatedCallBack.Raise();
}

void TerritoryData::ClearheroAttrData()
{
    m_AttrTransTerritoryID = m_AttrTargetHiredID = m_AttrTransHiredID = m_AttrTargetSlotID = m_AttrTransSlotID = -1;
}

void TerritoryData::ClearArmCorpsData()
{
    m_ArmCorpsData = MakePtr<ArmCorpsData>(Link());
}

void TerritoryData::ClearArmUnitInjuredData()
{
    m_ArmUnitInjuredData = MakePtr<ArmCorpsData>(Link());
}
