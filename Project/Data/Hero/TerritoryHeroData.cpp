#include "Project/Data/Hero/TerritoryHeroData.h"

#include "Project/Data/ConfigData.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/Edit.h"
#include "Project/Data/GLConst.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Data/Hero/HeroCorpsData.h"
#include "Project/Data/Kingdom/KingdomLandData.h"
#include "Project/Data/Manage/ManageInfoData.h"
#include "Project/Data/March/ActionData.h"
#include "Project/Data/March/KingdomActionData.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/Managers/LocalString/StringUtil.h"
#include "Project/Global/Managers/Time/TimeManager.h"

using namespace GLEnum;

namespace
{
Ptr<ActionData> MarchLedBy(const TerritoryHeroData& hero)
{
    for (const Ptr<ActionData>& march : AllMarches().GetActionDataList())
        if (!march->m_HeroHiredIDList.empty() && march->m_HeroHiredIDList.front() == hero.m_HiredID)
            return march;
    return nullptr;
}

// Compares two heroes in the sort order that the player has chosen. Returns 0 if neither hero comes first.
int CompareByChoice(const TerritoryHeroData& a, const TerritoryHeroData& b)
{
    switch (SortOrderTerritoryHero(Config().SortOrder(SortOrderType::TerritoryHero).Get()))
    {
    case SortOrderTerritoryHero::HeroLevel: return Compare(b.m_Level, a.m_Level);
    case SortOrderTerritoryHero::HeroType:
        return Compare(std::tie(a.m_ArmSectionType, b.m_Level), std::tie(b.m_ArmSectionType, a.m_Level));
    case SortOrderTerritoryHero::HeroActionSeq:
    {
        const Ptr<ActionData> first = MarchLedBy(a);
        const Ptr<ActionData> second = MarchLedBy(b);
        return first && second ? Compare(first->m_StartTime, second->m_StartTime) : 0;
    }
    default: return 0;
    }
}

template <class Record>
void CloneEach(Store<int, Record>& store)
{
    for (auto& [key, record] : store)
        record = MakePtr<Record>(*record);
}
} // namespace

TerritoryHeroData::TerritoryHeroData(int64_t hiredID, int64_t userID, const HeroUnitData& heroUnitData,
                                     int64_t territoryID, HeroSectionType heroSection, DateTime hiredTime,
                                     bool isExpLock, bool isDeleteLock)
    : HeroUnitData(heroUnitData), m_HiredID(hiredID), m_UserID(userID), m_TerritoryID(territoryID),
      m_HeroSection(heroSection), m_IsExpLock(isExpLock), m_IsDeleteLock(isDeleteLock), m_HiredTime(hiredTime)
{
    // Don't copy this flag from the table's hero. It isn't updated in copies, and an outdated flag would change the
    // sort order.
    m_IsCollected = false;
}

TerritoryHeroData::TerritoryHeroData(const HeroUnitData& heroUnitData, const TerritoryData& territoryData)
    : TerritoryHeroData(-1, User().m_UserID, heroUnitData, territoryData.m_TerritoryID, HeroSectionType::None,
                        TimeMgr().ServerTime(), false, false)
{
    m_TerritoryData = territoryData.Link();
    const auto learn = [this](const Ptr<BasicSkillData>& basic)
    {
        if (!basic || !basic->HeroSkillData())
            return;
        const auto entry = MakePtr<LearnedSkillData>(LearnedSkillData{*basic, basic->m_SlotID, m_HiredTime});
        entry->m_HeroLevel = m_Level;
        Learn(entry);
    };
    for (int i = 0; i < GetBasicSkillDataCount(true); ++i)
        learn(GetBasicSkillDataBySlot(i, true));
    for (int i = 0; i < GetBasicPropertyDataCount(true); ++i)
        learn(GetBasicPropertyDataBySlot(GLConst::SKILL_SLOT_COUNT + i, true));
}

TerritoryHeroData::TerritoryHeroData(const TerritoryHeroData& twin)
    : TerritoryHeroData(twin.m_HiredID, twin.m_UserID, twin, twin.m_TerritoryID, twin.m_HeroSection, twin.m_HiredTime,
                        false, false)
{
    m_TerritoryData = twin.m_TerritoryData;
    m_ArmCorpsData = twin.m_ArmCorpsData;
    m_InvenDataList = twin.m_InvenDataList;
    CloneEach(m_LearnedSkillDataDict = twin.m_LearnedSkillDataDict);
    CloneEach(m_LearnedPropertyDataDict = twin.m_LearnedPropertyDataDict);
    CloneEach(m_EquipedItemDataDict = twin.m_EquipedItemDataDict);
    for (const auto& [slot, item] : m_EquipedItemDataDict)
    {
        Edit(item)->m_CurItemStoreType = ItemStoreType::Equiped;
        if (item->m_ItemGainedData)
            Edit(item)->m_ItemGainedData = MakePtr<ItemGainedData>(*item->m_ItemGainedData);
    }
}

TerritoryHeroData::~TerritoryHeroData() = default;

void TerritoryHeroData::SetCurrTerritory(const HoldingRef& holding)
{
    m_TerritoryData = holding;
    m_ArmCorpsData.m_TerritoryData = holding;
}

int64_t TerritoryHeroData::TotalExpPoint() const
{
    return m_ExpPoint + ExpPointTotalMax(int64_t(m_Level) - 1);
}

bool TerritoryHeroData::IsExistInTerritory() const
{
    const TerritoryData* holding = m_TerritoryData.Get();
    return holding && !holding->IsShirineExploreHero(*this) && !holding->IsDispatchingHero(*this) &&
           !AllMarches().IsMovingHero(*this);
}

bool TerritoryHeroData::IsHere() const
{
    return IsExistInTerritory() && m_TerritoryID == m_TerritoryData->m_TerritoryID;
}

std::string TerritoryHeroData::GetCurTerritoryName() const
{
    if (const Ptr<KingdomLandData> land = User().GetUserTerrKLandData(m_TerritoryID))
        return land->LandNameForUI();
    if (const TerritoryData* holding = m_TerritoryData.Get())
        if (const auto base = Tuning().GetArmyBaseCodeData(holding->m_WorldID, int(holding->m_KingdomLandID)))
            return base->LandName();
    Log::Warning("TerritoryHeroData::GetCurTerritoryName() - Don't have UserTerrKLandaData");
    return "";
}

std::string TerritoryHeroData::GetStateInfo() const
{
    if (!m_TerritoryData)
        return "";
    const std::string march = AllMarches().GetActionData(*this) ? StringUtil::GetHeroStateNameString(*this) : "";
    return march.empty() ? StringUtil::GetHeroStateDescString(*this) : march;
}

bool TerritoryHeroData::IsStandBy() const
{
    const TerritoryData* holding = m_TerritoryData.Get();
    return holding && !holding->IsDispatchingHero(*this) && !holding->IsLordHero(*this) &&
           !holding->IsHeroDeployedBuilding(m_HiredID) && !holding->IsPatrolHero(m_HiredID) &&
           !holding->IsShirineExploreHero(*this) && !AllMarches().GetActionData(*this);
}

int TerritoryHeroData::CompareTo(const TerritoryHeroData& other) const
{
    const int order = CompareByChoice(*this, other);
    return order != 0 ? order : HeroUnitData::CompareTo(other);
}

bool TerritoryHeroData::Equals(const TerritoryHeroData& other) const
{
    const auto corpsOf = [](const TerritoryHeroData& hero)
    { return hero.m_TerritoryData ? hero.m_TerritoryData->GetHeroCorpsData(hero.m_HiredID) : nullptr; };
    const Ptr<HeroCorpsData> mine = corpsOf(*this);
    const Ptr<HeroCorpsData> theirs = corpsOf(other);
    return this == &other || (mine && theirs && mine->m_CorpsID == theirs->m_CorpsID && HeroUnitData::Equals(other));
}
