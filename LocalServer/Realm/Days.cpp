// What happens each midnight: the places in the rankings are saved, players get new quests, and the locals (lords whom
// the server plays) build and earn ranking points.

#include "Engine/Data/JsonRecord.h"
#include "LocalServer/Acts/Quests.h"
#include "LocalServer/Acts/Tidings.h"
#include "LocalServer/Formulas/Combat.h"
#include "LocalServer/Formulas/Economy.h"
#include "LocalServer/Formulas/Society.h"
#include "LocalServer/Realm/Marching.h"
#include "LocalServer/Realm/Settling.h"
#include "LocalServer/Rules.h"

#include <ranges>

namespace LocalServer
{
namespace
{
constexpr int MONDAY = 1;
constexpr std::array DAILY = {RankingType::User, RankingType::Castel, RankingType::Collect};
constexpr std::array WEEKLY = {RankingType::Diplomacy, RankingType::War, RankingType::Plunder, RankingType::Score,
                               RankingType::Raid};

void KeepPlaces(const Moment& moment, RankingType type)
{
    const Ranking ranking(moment, type);
    for (int64_t place = 0; const Ranking::Entry& entry : ranking.Entries())
        moment.realm.Personas[entry.id].Places[type] = ++place;
}

// On some days, raises one building by a level in the town of a lord whom the server plays. No building gets a higher
// level than the mansion (`Castle`).
void Build(const Seat& seat, double odds)
{
    const Slot* castle = seat.holding.SlotOf(BuildingType::Castle);
    const std::string day = seat.now.ToString();
    if (!castle || !seat.Chance(odds, seat.holding.ID, day))
        return;
    Slot& slot = seat.holding.Slots[seat.Pick(seat.holding.Slots.size(), seat.holding.ID, "building " + day)];
    const BuildingRow* building = Find(seat.book.buildings, slot.Building);
    if (building && slot.Level < building->MaxLevel && (&slot == castle || slot.Level < castle->Level))
        ++slot.Level;
}

void GoAboutTheirDay(const Moment& moment)
{
    const Json& rules = moment.book.rules["Locals"];
    for (auto& [id, lord] : moment.realm.Lords)
    {
        Persona& persona = moment.realm.Personas[id];
        if (!persona.IsLocal())
            continue;
        const double prosperity = double(Prosperity(moment, lord));
        for (const RankingType type : WEEKLY)
            persona.Points[type] += int64_t(rules["PointsAProsperity"].GetDouble(NameOf(type)) * prosperity *
                                            moment.Roll(id, NameOf(type) + moment.now.ToString()));
        Build(AtHome(moment, lord), rules.GetDouble("BuildingOdds"));
    }
}

// Heals the players' heroes who have hit points left and are at home or in an army base. The heroes of lords whom the
// server plays are healed by `Recover` in Army.cpp.
void Rest(const Moment& moment)
{
    for (auto& [id, holding] : moment.realm.Holdings)
        if (!PersonaOf(moment, holding.OwnerID).IsLocal())
            for (auto& [hiredID, hero] : holding.Heroes)
                if (hero.HitPoints > 0 && (hero.Post.IsAtHome() || hero.Post.Kind == PostKind::Base))
                {
                    const int most = int(ValuesOf(moment.At(holding), hero).hitPoints);
                    if (std::exchange(hero.HitPoints, most) != most)
                        Alert(moment, holding.OwnerID);
                }
}

// Refills the garrisons of all forts and capitals that belong to lords whom the server plays. A base that an army is
// marching on gets no new units, since the army's scouts may have counted the old ones.
void ManBases(const Moment& moment)
{
    const Json& garrisons = moment.book.rules["Locals"]["Garrisons"];
    for (auto& [id, base] : moment.realm.Holdings)
        if (base.IsArmyBase() && PersonaOf(moment, base.OwnerID).IsLocal() &&
            !IsMarchedOn(moment, base.Place, base.OwnerID))
            for (const auto& [type, count] : FromJson<Units>(garrisons[NameOf(base.Kind)]))
                AddUnits(base.Units, type,
                         std::max<int64_t>(0, count - CountOf(base.Units, type) - CountOf(base.Wounded, type)));
}

// Makes the guild's master, whom the server plays, collect the rewards of fulfilled guild quests.
void CollectForGuild(const Moment& evening, const Guild& guild)
{
    constexpr int DAYS_OF_PATIENCE = 5;
    const Seat master = AtHome(evening, Get(evening.realm.Lords, guild.MasterID));
    // Only one mission of each quest can be rewarded, and the last one gives most. So the master begins with that one,
    // and takes the reward of another one only on the last two evenings of the week.
    for (const auto& [id, mission] : RenewGuildQuests(evening, guild).Missions | std::views::reverse)
    {
        const bool isBest = mission.MissionID == QuestOf(evening.book, mission).MissionDataList.back().MissionID;
        const bool isLate = evening.now > mission.CreatedTime.AddDays(DAYS_OF_PATIENCE);
        // Only players take rewards that cost the guild something.
        const bool isFree = std::ranges::none_of(RowOf(evening.book, mission).MissionRewardList,
                                                 [](const Reward& reward) { return reward.RewardCount < 0; });
        if ((isBest || isLate) && isFree)
            Rules::Play(master, GUILD_QUEST_PROGRESS_END, Json::Object({{"OrderedID", id}}));
    }
}

// Renews the quests of all players and their guilds at midnight, without waiting until a player looks at them. So
// whatever a player achieves after midnight counts for the new quests.
void RenewQuestsOfPlayers(const Moment& moment)
{
    std::set<int64_t> guildIDs;
    for (auto& [id, lord] : moment.realm.Lords)
    {
        if (PersonaOf(moment, id).IsLocal())
            continue;
        // Call `RenewQuests` for every holding, since each shrine adds quests of its own.
        for (Holding* holding : moment.realm.HoldingsOf(lord))
            RenewQuests(moment.At(*holding));
        if (const Guild* guild = GuildOf(moment, id))
            guildIDs.insert(guild->ID);
    }
    // Rewards must be collected before midnight, since a new week may replace the quests.
    Moment evening = moment;
    evening.now = moment.now.AddSeconds(-1);
    for (const int64_t id : guildIDs)
    {
        const Guild& guild = Get(moment.realm.Guilds, id);
        if (PersonaOf(moment, guild.MasterID).IsLocal())
            CollectForGuild(evening, guild);
        RenewGuildQuests(moment, guild);
    }
}

void EndDay(const Moment& moment)
{
    const bool isFirst = moment.realm.Midnight.IsNone();
    moment.realm.Midnight = moment.now.Date().AddDays(1);
    for (const RankingType type : DAILY)
        KeepPlaces(moment, type);
    for (const RankingType type : WEEKLY)
        KeepPlaces(moment, type);
    ManBases(moment);
    if (isFirst)
        return;
    Rest(moment);
    RenewQuestsOfPlayers(moment);
    if (moment.now.DayOfWeek() == MONDAY)
        for (auto& [id, persona] : moment.realm.Personas)
            persona.Points.clear();
    GoAboutTheirDay(moment);
}

const Settling MIDNIGHT(
    [](const Moment& moment, Agenda& agenda)
    {
        DateTime next = moment.realm.Midnight.IsNone() ? moment.now : moment.realm.Midnight;
        // If `EndDay` has failed for a midnight, that midnight is skipped. Otherwise the following ones would never
        // come.
        while (moment.realm.Failures.contains({next, 0}))
            next = next.AddDays(1);
        agenda.Add(next, 0, EndDay);
    });
} // namespace
} // namespace LocalServer
