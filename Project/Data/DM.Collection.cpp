#include "Project/Data/DM.h"

#include "Project/Data/Common/IHolding.h"
#include "Project/Data/Common/News.h"
#include "Project/Data/Edit.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Data/Hero/HeroUnitData.h"
#include "Project/Data/Manage/ManageInfoData.h"
#include "Project/Data/Tables/CodeTables.h"
#include "Project/Global/Managers/LocalString/LocalStringManager.h"

namespace
{
constexpr int ALBUM = static_cast<int>(GLEnum::CollectionType::HeroLevel);

bool IsInAlbumAndCollected(const HeroUnitData& hero)
{
    return hero.IsInCollection(ALBUM) && hero.m_IsCollected;
}

template <class Value>
int CountCollected(const CodeTables& tables, Value HeroUnitData::*field, Value value)
{
    const auto counts = [&](const HeroUnitData& hero) { return IsInAlbumAndCollected(hero) && hero.*field == value; };
    return static_cast<int>(Where(tables.heroes.m_HeroUnitDataDict, counts).size());
}
} // namespace

void DM::ClearCollectedHeroData()
{
    for (const int heroID : m_CollectedHeroDict.Keys())
        if (const Edit<HeroUnitData> hero = GetHeroUnitData(heroID))
            hero->m_IsCollected = false;
    m_CollectedHeroDict.Clear();
    m_CollectedMaxHeroGrade = 0;
}

void DM::AddCollectedHero(int heroID, int heroLV)
{
    if (int* level = m_CollectedHeroDict.Find(heroID))
    {
        *level = std::max(*level, heroLV);
        return;
    }
    m_CollectedHeroDict.Set(heroID, heroLV);
    if (const Edit<HeroUnitData> hero = GetHeroUnitData(heroID))
    {
        hero->m_IsCollected = true;
        m_CollectedMaxHeroGrade = std::max(m_CollectedMaxHeroGrade, hero->m_Grade);
    }
}

void DM::AddCollectedHero(int heroID)
{
    if (const Ptr<HeroUnitData> hero = GetHeroUnitData(heroID); !hero || hero->m_IsCollected)
        return;
    AddCollectedHero(heroID, 1);
    const std::vector<Ptr<HeroCollectionData>> steps = m_ManageInfoData->GetNewCompleteHeroCollectionDataList(heroID);
    for (const Ptr<HeroCollectionData>& step : steps)
        News::Inst().QueuedToast.Raise(
            LocalStringMgr().GetMessageString(Message::CollectCompleteNotice, step->Title()));
    if (!steps.empty())
        CollectionCompletedCallBack.Raise(steps);
}

int DM::GetCollectionHeroLevel(int heroID) const
{
    const IHolding* holding = CurrentHolding();
    return std::max(m_CollectedHeroDict.Get(heroID), holding ? holding->HeroLevel(heroID) : 0);
}

int DM::GetCollectedHeroLevel(int heroID) const
{
    return std::max(GetCollectionHeroLevel(heroID), 1);
}

std::vector<Ptr<HeroUnitData>> DM::GetCollectionHeroUnitList(int collectionType) const
{
    const auto belongs = [&](const HeroUnitData& hero) { return hero.IsInCollection(collectionType); };
    return Sorted(Where(m_Tables->heroes.m_HeroUnitDataDict, belongs));
}

bool DM::IsCollectionHeroUnitList(int heroID, int collectionType) const
{
    const Ptr<HeroUnitData> hero = m_Tables->heroes.m_HeroUnitDataDict.Get(heroID);
    return hero && hero->IsInCollection(collectionType);
}

bool DM::IsCollectedHero(int heroID) const
{
    const Ptr<HeroUnitData> hero = m_Tables->heroes.m_HeroUnitDataDict.Get(heroID);
    return hero && IsInAlbumAndCollected(*hero);
}

std::vector<Ptr<HeroUnitData>> DM::GetCollectedGradeHeroList(int grade, int& totalCount) const
{
    const auto isOnPage = [&](const HeroUnitData& hero) { return hero.IsInCollection(ALBUM) && hero.m_Grade == grade; };
    std::vector<Ptr<HeroUnitData>> heroes = Where(m_Tables->heroes.m_HeroUnitDataDict, isOnPage);
    totalCount = static_cast<int>(heroes.size());
    std::erase_if(heroes, [](const Ptr<HeroUnitData>& hero) { return !hero->m_IsCollected; });
    return heroes;
}

int DM::GetCollectedGradeHeroCount(int grade) const
{
    return CountCollected(*m_Tables, &HeroUnitData::m_Grade, grade);
}

int DM::GetCollectedRegionHeroCount(int region) const
{
    return CountCollected(*m_Tables, &HeroUnitData::m_RegionType, region);
}

int DM::GetCollectedPositionHeroCount(GLEnum::HeroLikePosition position) const
{
    return CountCollected(*m_Tables, &HeroUnitData::m_LikePosition, position);
}
