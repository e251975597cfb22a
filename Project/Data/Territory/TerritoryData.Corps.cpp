#include "Project/Data/Territory/TerritoryData.h"

#include "Engine/Core/Format.h"
#include "Engine/Core/Numbers.h"
#include "Project/Data/Hero/HeroCorpsData.h"
#include "Project/Data/Hero/TerritoryHeroData.h"

namespace
{
using HeroList = TerritoryData::HeroList;

bool HasMaster(const HeroCorpsData& corps)
{
    return corps.CorpsState() == HeroCorpsData::State::Normal;
}

bool KeepsItsFlag(const HeroCorpsData& corps)
{
    return HasMaster(corps) || corps.AssignRemainTime() >= TimeSpan();
}

// The heroes who can be chosen for `corps`. They are idle, healthy and in no other corps.
HeroList FreeFor(const TerritoryData& holding, const HeroCorpsData* corps, bool includeLord)
{
    const std::vector<int64_t> taken = holding.GetHeroCorpsHiredIDList(corps ? corps->m_CorpsID : -1);
    HeroList heroes = holding.GetMovableHeroDataList(includeLord);
    std::erase_if(heroes, [&](const auto& hero) { return std::ranges::count(taken, hero->m_HiredID) > 0; });
    return heroes;
}

// Removes the heroes who are in a building.
HeroList WithoutSeated(const TerritoryData& holding, HeroList heroes)
{
    std::erase_if(heroes, [&](const auto& hero) { return holding.IsHeroDeployedBuilding(hero->m_HiredID); });
    return heroes;
}
} // namespace

void TerritoryData::UpdateHeroCorpsData(const Ptr<HeroCorpsData>& corps)
{
    m_HeroCorpsDataDict.Set(corps->m_CorpsID, corps);
}

void TerritoryData::RemoveHeroCorpsData(int64_t corpsID)
{
    if (!m_HeroCorpsDataDict.Remove(corpsID))
        Log::Warning(Format("TerritoryData::RemoveHeroCorpsData {0} is not exist", corpsID));
}

Ptr<HeroCorpsData> TerritoryData::GetHeroCorpsData(int64_t hiredID) const
{
    for (const auto& [id, corps] : m_HeroCorpsDataDict)
        if (corps->IsCorpsHero(hiredID))
            return corps;
    return nullptr;
}

bool TerritoryData::IsHeroCorpsMaster(int64_t hiredID) const
{
    return hiredID != -1 && FirstWith(m_HeroCorpsDataDict.Values(), &HeroCorpsData::m_MasterHiredID, hiredID);
}

Ptr<HeroCorpsData> TerritoryData::GetHeroCorpsDataFromFlagID(int flagID) const
{
    return FirstWith(m_HeroCorpsDataDict.Values(), &HeroCorpsData::m_CorpsFlagID, flagID);
}

std::vector<Ptr<HeroCorpsData>> TerritoryData::GetHeroCorpsList() const
{
    return Sorted(Where(m_HeroCorpsDataDict, [](const HeroCorpsData& corps)
                        { return HasMaster(corps) || corps.AssignRemainTime() > TimeSpan(); }));
}

std::vector<int64_t> TerritoryData::GetHeroCorpsHiredIDList(int64_t curCorpsID) const
{
    std::vector<int64_t> hiredIDs;
    for (const auto& [id, corps] : m_HeroCorpsDataDict)
        if (id != curCorpsID)
            std::ranges::copy(corps->CorpsHiredIDList(), std::back_inserter(hiredIDs));
    return hiredIDs;
}

int TerritoryData::HeroCorpsCount() const
{
    return int(Where(m_HeroCorpsDataDict, HasMaster).size());
}

int TerritoryData::AvailableCorpsCount() const
{
    return int(Where(m_HeroCorpsDataDict, KeepsItsFlag).size());
}

int TerritoryData::GetMaxCorpsCount() const
{
    return ToInt(GetBuffEffectValueBuildingTech(GLEnum::BuffEffectType::PlusCreateCorpsPoint));
}

std::vector<int> TerritoryData::GetCorpsFlagList() const
{
    const std::vector<Ptr<HeroCorpsData>> flying = Where(m_HeroCorpsDataDict, KeepsItsFlag);
    std::vector<int> flags;
    for (int flag = 0, count = GetMaxCorpsCount(); flag < count; ++flag)
        if (!FirstWith(flying, &HeroCorpsData::m_CorpsFlagID, flag))
            flags.push_back(flag);
    return flags;
}

bool TerritoryData::CanHeroKingdomAction(const HeroCorpsData& corps) const
{
    return std::ranges::none_of(corps.HeroesHere(*this), [](const auto& hero) { return hero->IsHurt(); });
}

HeroList TerritoryData::GetTerritoryCorpsCommanderableHeroDataList(Hero curHero, bool includeLord) const
{
    return FreeFor(*this, curHero ? GetHeroCorpsData(curHero->m_HiredID).Get() : nullptr, includeLord);
}

HeroList TerritoryData::GetTerritoryCorpsHeroDataList(const HeroCorpsData* corps, bool includeLord) const
{
    return WithoutSeated(*this, FreeFor(*this, corps, includeLord));
}

HeroList TerritoryData::GetActionHeroDataList(bool includeLordHero) const
{
    HeroList heroes = GetMovableHeroDataList(includeLordHero);
    std::erase_if(heroes, [this](const auto& hero) { return IsCorpsFollower(hero->m_HiredID); });
    return heroes;
}

HeroList TerritoryData::GetActionLordHeroDataList() const
{
    return GetTerritoryCorpsHeroDataList(nullptr, false);
}

HeroList TerritoryData::GetCorpsMasterHeroDataList() const
{
    HeroList masters;
    for (const Ptr<HeroCorpsData>& corps : Sorted(m_HeroCorpsDataDict.Values()))
        if (Ptr<TerritoryHeroData> master = GetHeroData(corps->m_MasterHiredID))
            masters.push_back(std::move(master));
    return masters;
}
