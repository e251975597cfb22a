#include "Project/Data/Shrine/ShrineExplorationInfoData.h"

#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/Hero/TerritoryHeroData.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/UserInfoData.h"

ShrineExplorationInfoData::ExploreHeroData::ExploreHeroData(const TerritoryHeroData& hero)
    : m_HiredID(hero.m_HiredID), m_HeroID(hero.m_ID), m_Level(hero.m_Level), m_UserNickName(User().m_NickName),
      m_AttackPoint(hero.AttackPoint()), m_ArmorPoint(hero.ArmorPoint()), m_HitPoint(hero.m_HitPoint)
{
}

Ptr<HeroUnitData> ShrineExplorationInfoData::ExploreHeroData::HeroUnitData() const
{
    return DM::Inst().GetHeroUnitData(m_HeroID);
}

int ShrineExplorationInfoData::HellgateExploreLevel() const
{
    const Ptr<TerritoryData> holding = CurrTerritory();
    if (holding && m_ExplorationStatus == GLEnum::ExplorationStatus::Ready && m_ExploreHeroDict.IsEmpty())
        return holding->GetActualBuildingLevel(GLEnum::BuildingType::HellGate);
    return m_HellgateBuildingLevel;
}

Ptr<ShrineExplorationData> ShrineExplorationInfoData::ShrineExplorationData() const
{
    return DM::Inst().GetShrineExplorationData(HellgateExploreLevel());
}

ShrineExplorationInfoData::HeroList ShrineExplorationInfoData::ExploreHeroList(bool includeLeader) const
{
    return Where(m_ExploreHeroDict,
                 [&](const ExploreHeroData& hero) { return includeLeader || hero.m_HiredID != m_MasterHiredID; });
}

ShrineExplorationInfoData::HeroList ShrineExplorationInfoData::JoinHeroList(bool includeLeader) const
{
    HeroList heroes = ExploreHeroList(includeLeader);
    std::erase_if(heroes, [](const Ptr<ExploreHeroData>& hero) { return !hero->m_ParticipatedFlag; });
    return heroes;
}

void ShrineExplorationInfoData::AddExploreHeroData(const Ptr<ExploreHeroData>& hero)
{
    m_ExploreHeroDict.Add(hero->m_HiredID, hero, "ShrineExplorationInfoData::AddExploreHeroData");
}

void ShrineExplorationInfoData::AddNotExploreHeroData(const Ptr<ExploreHeroData>& hero)
{
    m_NotExploreHeroDict.Add(hero->m_HiredID, hero, "ShrineExplorationInfoData::AddNotExploreHeroData");
}

void ShrineExplorationInfoData::SetLeaderHeroData(const Ptr<TerritoryHeroData>& hero)
{
    if (!hero)
        return;
    RemoveExploreHeroData(m_MasterHiredID);
    m_MasterHiredID = hero->m_HiredID;
    AddExploreHeroData(MakePtr<ExploreHeroData>(*hero));
}

Ptr<HeroUnitData> ShrineExplorationInfoData::GetLeaderHeroData() const
{
    const Ptr<ExploreHeroData> leader = m_ExploreHeroDict.Get(m_MasterHiredID);
    return leader ? leader->HeroUnitData() : nullptr;
}
