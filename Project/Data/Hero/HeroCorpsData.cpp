#include "Project/Data/Hero/HeroCorpsData.h"

#include "Engine/Core/Format.h"
#include "Engine/Core/Numbers.h"
#include "Project/Data/Army/FormationData.h"
#include "Project/Data/Common/ReplyReading.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/Hero/HeroSectionData.h"
#include "Project/Data/Hero/TerritoryHeroData.h"
#include "Project/Data/Manage/ManageInfoData.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/Managers/Time/TimeManager.h"

using namespace GLEnum;

namespace
{
struct Member
{
    const TerritoryHeroData* hero;
    HeroStats stats;
    std::optional<HeroLikePosition> position; // empty for the commander
    ArmSectionType section = hero->m_ArmSectionType;
};

// Returns the members of the corps, the commander first. Members without a record in the current holding are left out.
// If the commander has none, the list is empty.
std::vector<Member> MembersOf(const HeroCorpsData& corps)
{
    const Ptr<TerritoryData> holding = CurrTerritory();
    if (!holding || corps.m_MasterHiredID == -1 || !holding->GetHeroData(corps.m_MasterHiredID))
        return {};
    const Ptr<FormationData> formation = DM::Inst().GetFormationData(corps.m_FormationID);
    if (!formation)
        return {};

    const TerritoryData::Stillness whileCounting(*holding);
    std::vector<Member> members;
    const auto add = [&](int64_t hiredID, const Ptr<FormationData::PositionData>& place)
    {
        const Ptr<TerritoryHeroData> hero = holding->GetHeroData(hiredID);
        if (!hero)
            return;
        const HeroStats stats = hero->Stats();
        members.push_back(place ? Member{hero.Get(), stats, place->m_PostionType, place->m_ArmSection}
                                : Member{hero.Get(), stats, std::nullopt});
    };
    add(corps.m_MasterHiredID, nullptr);
    for (const auto& [positionID, hiredID] : corps.m_PostionDataDict)
        if (const auto position = formation->GetPositionData(positionID))
            add(hiredID, position);
    return members;
}

float Valour(const HeroStats& stats)
{
    const auto [strength, intelligence, dexterity, condition, charm, luck, leadership, statesmanship] = stats;
    return float(int64_t(strength) + dexterity + charm) / 3.f + float(leadership);
}

float Wisdom(const HeroStats& stats)
{
    const auto [strength, intelligence, dexterity, condition, charm, luck, leadership, statesmanship] = stats;
    return float(int64_t(intelligence) + statesmanship);
}

// Computes how well heroes suit their corps, from 0 to 1. Uses `Decimal` for the sum, so that the result is the same as
// on the server.
class Harmony
{
public:
    explicit Harmony(const std::vector<Member>& members) : m_Members(members) {}

    float Of(const Member& member) const
    {
        const Member& commander = m_Members.front();
        const TerritoryHeroData& hero = *member.hero;
        Decimal sum = hero.m_RegionType == commander.hero->m_RegionType ? m_CommandersRegion : m_NotCommandersRegion;
        if (!member.position || member.position == hero.m_LikePosition)
            sum += m_LikedPosition;
        if (member.position)
        {
            sum += Respect(Valour(commander.stats) / Valour(member.stats), hero.m_ProCourage);
            sum += Respect(Wisdom(commander.stats) / Wisdom(member.stats), hero.m_ProIntellect);
        }
        int countrymen = 0;
        int strangers = 0;
        for (const Member& other : m_Members)
            if (other.position && other.hero->m_HiredID != hero.m_HiredID)
                ++(other.hero->m_RegionType == hero.m_RegionType ? countrymen : strangers);
        return Clamp01((sum + m_Countryman * countrymen + m_Stranger * strangers).ToFloat());
    }

private:
    Decimal Respect(float ratio, int rating) const
    {
        return Decimal(m_Rules.GetHeroStatRelativeValue(ratio) * float(rating));
    }

    const std::vector<Member>& m_Members;
    const ManageInfoData& m_Rules = Tuning();
    const Decimal m_LikedPosition{m_Rules.m_SameLikePositionATKBuff};
    const Decimal m_CommandersRegion{m_Rules.m_SameMasterRegionATKBuff};
    const Decimal m_NotCommandersRegion{m_Rules.m_DifferentMasterRegionATKDeBuff};
    const Decimal m_Countryman{m_Rules.m_SameHeroRegionATKBuff};
    const Decimal m_Stranger{m_Rules.m_DifferentHeroRegionATKDeBuff};
};

float AppendStat(ArmSectionType section, const HeroStats& stats)
{
    const bool carries = section == ArmSectionType::Transport;
    return HeroSectionData::StatValue(
        section, carries ? HeroStatCoefType::ConveyPassiveCoef : HeroStatCoefType::HeroCorpsAtkCoef, stats);
}
} // namespace

HeroCorpsData::HeroCorpsData(const Json& corps)
    : m_CorpsID(corps.GetLong("CorpsID")), m_MasterHiredID(corps.GetLong("MasterHiredID")),
      m_CorpsFlagID(corps.GetInt("CorpsFlagID")), m_FormationID(corps.GetEnum<HeroFormation>("FormationID")),
      m_CreatedTime(GetTime(corps, "CreatedTime"))
{
    if (CorpsState() == State::None)
        return;
    for (const Json& position : corps.GetList("PositionList"))
        AddPositionData(position.GetInt("PositionID"), position.GetLong("HiredID"));
}

TimeSpan HeroCorpsData::AssignRemainTime() const
{
    const auto interval = double(Tuning().m_HeroCorpsAssignInterval);
    return TimeMgr().GetRemainTime(TimeManager::GetCompleteTime(m_CreatedTime, interval));
}

void HeroCorpsData::AddPositionData(int posID, int64_t hiredID)
{
    if (m_PostionDataDict.Contains(posID))
        Log::Warning(Format("HeroCorpsData::AddPositionData {0} position is already setted.", posID));
    else if (IsCorpsHero(hiredID))
        Log::Warning(Format("HeroCorpsData::AddPositionData {0} duplicated hiredID", hiredID));
    else
        m_PostionDataDict.Set(posID, hiredID);
}

void HeroCorpsData::RemovePositionData(int posID)
{
    if (!m_PostionDataDict.Remove(posID))
        Log::Warning(Format("HeroCorpsData::RemovePositionData {0} position is not setted.", posID));
}

bool HeroCorpsData::IsCorpsHero(int64_t hiredID) const
{
    for (const auto& [position, member] : m_PostionDataDict)
        if (member == hiredID)
            return true;
    return CorpsState() == State::Normal && hiredID == m_MasterHiredID;
}

std::vector<int64_t> HeroCorpsData::CorpsHiredIDList() const
{
    std::vector<int64_t> members = m_PostionDataDict.Values();
    if (CorpsState() == State::Normal)
        members.insert(members.begin(), m_MasterHiredID);
    return members;
}

bool HeroCorpsData::IsCorpsMaster(const TerritoryHeroData& hero) const
{
    return hero.m_HiredID == m_MasterHiredID;
}

std::vector<Ptr<TerritoryHeroData>> HeroCorpsData::HeroesHere(const TerritoryData& holding) const
{
    TerritoryData::HeroList heroes = holding.GetHeroData(CorpsHiredIDList());
    std::erase_if(heroes, [](const auto& hero) { return !hero->IsExistInTerritory(); });
    return heroes;
}

int HeroCorpsData::GetAvgLevel() const
{
    const Ptr<TerritoryData> holding = CurrTerritory();
    const auto heroes = holding ? holding->GetHeroData(CorpsHiredIDList()) : TerritoryData::HeroList();
    int64_t sum = 0;
    for (const Ptr<TerritoryHeroData>& hero : heroes)
        sum += hero->m_Level;
    return heroes.empty() ? 0 : int(sum / std::ssize(heroes));
}

const HeroCorpsData::SectionBuffs& HeroCorpsData::GetSectionBuff() const
{
    m_ArmSectionBuffDict.Clear();
    const std::vector<Member> members = MembersOf(*this);
    if (members.empty())
        return m_ArmSectionBuffDict;

    const Harmony harmony(members);
    const float ownSection = Tuning().m_SameArmSectionATKBuff;
    for (const Member& member : members)
    {
        const ArmSectionType section = member.section;
        const float base = section == member.hero->m_ArmSectionType ? ownSection : 0;
        m_ArmSectionBuffDict[section] += base + AppendStat(section, member.stats) * harmony.Of(member);
    }
    for (auto& [section, total] : m_ArmSectionBuffDict)
        total = float(RoundEven(total, 3));
    return m_ArmSectionBuffDict;
}

float HeroCorpsData::CalAppendStat(ArmSectionType section, const TerritoryHeroData& hero)
{
    return AppendStat(section, hero.Stats());
}

float HeroCorpsData::Goodness(const TerritoryHeroData& hero, std::optional<HeroLikePosition> position,
                              const TerritoryHeroData& commander, const std::vector<Ptr<TerritoryHeroData>>& fellows)
{
    // `Harmony` needs the regions of the `fellows`, but not their stats, so their stats stay empty.
    std::vector<Member> members = {{&commander, commander.Stats(), std::nullopt}};
    for (const Ptr<TerritoryHeroData>& fellow : fellows)
        members.push_back({fellow.Get(), {}, HeroLikePosition::None});
    return Harmony(members).Of({&hero, hero.Stats(), position});
}

int HeroCorpsData::CompareTo(const HeroCorpsData& other) const
{
    const auto key = [](const HeroCorpsData& corps) {
        return std::tuple(corps.CorpsState() == State::None, corps.m_CorpsFlagID, corps.m_MasterHiredID,
                          corps.m_CorpsID);
    };
    return Compare(key(*this), key(other));
}

bool HeroCorpsData::Equals(const HeroCorpsData& other) const
{
    return m_CorpsID == other.m_CorpsID && m_MasterHiredID == other.m_MasterHiredID &&
           std::ranges::is_permutation(CorpsHiredIDList(), other.CorpsHiredIDList());
}
