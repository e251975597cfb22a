#include "Project/Data/Hero/CorpsDraft.h"

#include "Project/Data/Hero/HeroCorpsData.h"
#include "Project/Data/Hero/TerritoryHeroData.h"
#include "Project/Data/Territory/TerritoryData.h"

CorpsDraft::CorpsDraft(Ptr<TerritoryData> holding, Ptr<HeroCorpsData> corps, const Ptr<TerritoryHeroData>& suggested)
    : m_HeroCorpsData(std::move(corps)), m_TerritoryData(std::move(holding))
{
    if (IsStanding())
    {
        m_CorpsFlagID = m_HeroCorpsData->m_CorpsFlagID;
        m_CommanderHeroData = Holding().GetHeroData(m_HeroCorpsData->m_MasterHiredID);
        m_SelectFormation = m_HeroCorpsData->m_FormationID;
        m_CorpsHeroDict = m_HeroCorpsData->m_PostionDataDict;
        RemoveGoneHeroes();
        return;
    }
    if (const std::vector<int> flags = Holding().GetCorpsFlagList(); !flags.empty())
        m_CorpsFlagID = flags.front();
    if (!m_HeroCorpsData)
        SetFlag(m_CorpsFlagID);
    if (const int64_t id = suggested ? suggested->m_HiredID : -1; suggested && !Holding().IsHeroDeployedBuilding(id) &&
                                                                  !Holding().IsPatrolHero(id) &&
                                                                  !Holding().IsTrainingHero(id))
        m_CommanderHeroData = suggested;
}

int64_t CorpsDraft::CorpsID() const
{
    return m_HeroCorpsData ? m_HeroCorpsData->m_CorpsID : -1;
}

bool CorpsDraft::IsStanding() const
{
    return m_HeroCorpsData && m_HeroCorpsData->CorpsState() == HeroCorpsData::State::Normal;
}

bool CorpsDraft::IsCorpsHero(int64_t hiredID) const
{
    return (m_CommanderHeroData && m_CommanderHeroData->m_HiredID == hiredID) ||
           std::ranges::count(m_CorpsHeroDict.Values(), hiredID) > 0;
}

bool CorpsDraft::IsUnchanged() const
{
    if (!IsStanding() || !m_CommanderHeroData)
        return false;
    const HeroCorpsData& saved = *m_HeroCorpsData;
    const auto isAsSaved = [&](int position)
    {
        return saved.m_PostionDataDict.Contains(position) &&
               saved.m_PostionDataDict.Get(position) == m_CorpsHeroDict.Get(position);
    };
    return saved.m_CorpsFlagID == m_CorpsFlagID && saved.m_MasterHiredID == m_CommanderHeroData->m_HiredID &&
           saved.m_FormationID == m_SelectFormation && saved.m_PostionDataDict.Count() == m_CorpsHeroDict.Count() &&
           std::ranges::all_of(m_CorpsHeroDict.Keys(), isAsSaved);
}

std::vector<Ptr<TerritoryHeroData>> CorpsDraft::Members() const
{
    return Holding().GetHeroData(m_CorpsHeroDict.Values());
}

void CorpsDraft::SetCommander(Ptr<TerritoryHeroData> hero)
{
    m_CommanderHeroData = std::move(hero);
    SetFormation(GLEnum::HeroFormation::NoFormation);
}

void CorpsDraft::SetFormation(GLEnum::HeroFormation formation)
{
    m_SelectFormation = formation;
    m_CorpsHeroDict.Clear();
}

void CorpsDraft::SetFlag(int flagID)
{
    m_CorpsFlagID = flagID;
    m_HeroCorpsData = Holding().GetHeroCorpsDataFromFlagID(flagID);
}

void CorpsDraft::Place(int positionID, const Ptr<TerritoryHeroData>& hero)
{
    m_CorpsHeroDict.Remove(positionID);
    if (!hero)
        return;
    RemoveCorpsHero(hero->m_HiredID);
    m_CorpsHeroDict.Set(positionID, hero->m_HiredID);
}

void CorpsDraft::RemoveCorpsHero(int64_t hiredID)
{
    for (const int position : m_CorpsHeroDict.Keys())
        if (m_CorpsHeroDict.Get(position) == hiredID)
            m_CorpsHeroDict.Remove(position);
}

void CorpsDraft::RemoveGoneHeroes()
{
    for (const int64_t hiredID : m_CorpsHeroDict.Values())
        if (!Holding().GetHeroData(hiredID))
            RemoveCorpsHero(hiredID);
}
