// The rules for a guild's quests. A quest offers one or more missions, and ends when the reward of one is collected.
// The guild can also pay to replace a whole quest by another.

#include "LocalServer/Acts/Quests.h"
#include "LocalServer/Acts/Treaties.h"
#include "LocalServer/Acts/Wealth.h"
#include "LocalServer/Realm/Regions.h"
#include "LocalServer/Rules.h"
#include "LocalServer/Wire/Guilds.h"
#include "Project/Network/Http/Protocol/GuildWorks.h"

namespace LocalServer
{
namespace
{
constexpr float MOST_TOGETHERNESS = 1.5f;

void List(Turn& turn)
{
    turn.reply["GuildQuestList"] = Json::List();
    if (const Guild* guild = GuildOf(turn))
        for (const auto& [id, mission] : RenewGuildQuests(turn, *guild).Missions)
            WriteQuest(turn.reply["GuildQuestList"].Add(Json::Object()), turn, mission, Numbering::ShrineAndGuild);
}

Mission* MissionAskedFor(const Turn& turn, const Guild* guild)
{
    return guild ? Find(RenewGuildQuests(turn, *guild).Missions, turn.request.GetLong("OrderedID")) : nullptr;
}

void Take(Turn& turn)
{
    using Result = GuildQuestProgressOrderCBData;
    const Guild* guild = GuildOf(turn);
    Mission* mission = MissionAskedFor(turn, guild);
    const bool mayTake = mission && GovernedBy(turn) && mission->Progress == QuestProgressType::New;
    if (mayTake)
        TakeMission(turn, turn.realm.QuestLogs[guild->ID], *mission);
    turn.reply["QuestResCode"] = mayTake ? Result::QUEST_ORDER_SUCCESS : Result::QUEST_ORDER_FAIL_INVALID;
    if (mission)
        WriteQuest(turn.reply, turn, *mission, Numbering::ShrineAndGuild);
}

void GrantToGuild(const Moment& moment, Guild& guild, const Reward& reward)
{
    const Resource type = reward.RewardType;
    if (type >= Resource::GuildDiamond && type <= Resource::GuildEarth)
        guild.Stock[GuildResourceType(int(type) - int(Resource::GuildDiamond))] += reward.RewardCount;
    else if (type == Resource::GuildBloodTax)
        guild.Stock[GuildResourceType::BloodTax] += reward.RewardCount;
    else if (type == Resource::GuildTogetherness)
    {
        guild.Togetherness = std::clamp(guild.Togetherness + float(reward.RewardCount) / 100, 0.f, MOST_TOGETHERNESS);
        RenewRates(moment, guild);
    }
    else
        Improve(moment, reward.RewardTarget, type, reward.RewardCount);
}

GuildQuestProgressEndCBData::Code Collect(Turn& turn)
{
    using Result = GuildQuestProgressEndCBData;
    Guild* guild = GovernedBy(turn);
    if (!guild)
        return GuildOf(turn) ? Result::QUEST_END_FAIL_AUTH : Result::QUEST_END_FAIL_NOGUILD;
    Mission* mission = MissionAskedFor(turn, guild);
    if (!mission || HasRunOut(turn, *mission) || StateOf(turn, *mission) != QuestProgressType::Reward)
        return Result::QUEST_END_FAIL_INVALID;
    for (const Reward& reward : RowOf(turn.book, *mission).MissionRewardList)
        GrantToGuild(turn, *guild, reward);
    if (std::ranges::any_of(guild->Stock, [](const auto& entry) { return entry.second < 0; }))
        throw BadRequest("the guild can't pay for this mission");
    for (auto& [id, other] : turn.realm.QuestLogs[guild->ID].Missions)
        if (other.QuestID == mission->QuestID)
            other.Progress = QuestProgressType::Abandon;
    mission->Progress = QuestProgressType::Finish;
    mission->EndTime = turn.now;
    WriteQuest(turn.reply, turn, *mission, Numbering::ShrineAndGuild);
    turn.reply["Togetherness"] = guild->Togetherness;
    WriteGuildLimits(turn.reply, turn, *guild);
    return Result::QUEST_END_SUCCESS;
}

// Replaces one of the guild's quests by another. A finished one stays, since otherwise the guild could do it again in
// the same week.
GuildQuestResetCBData::Code Exchange(Turn& turn)
{
    using Result = GuildQuestResetCBData;
    Guild* guild = GovernedBy(turn);
    if (!guild)
        return GuildOf(turn) ? Result::RESET_FAIL_AUTH : Result::RESET_FAIL_NOGUILD;
    const int questID = turn.request.GetInt("QuestID");
    const auto isOfIt = [&](const auto& entry) { return entry.second.QuestID == questID; };
    const auto isDone = [&](const auto& entry)
    { return isOfIt(entry) && entry.second.Progress == QuestProgressType::Finish; };
    QuestLog& log = RenewGuildQuests(turn, *guild);
    const QuestRow* other = SpareGuildQuest(turn.book, log);
    if (!other || std::ranges::none_of(log.Missions, isOfIt) || std::ranges::any_of(log.Missions, isDone))
        return Result::RESET_FAIL_NEWQUEST;
    if (!PayFromStock(*guild, GuildRules(turn.book).GetLong("QuestResetDiaCount")))
        return Result::RESET_FAIL_LACK_DIAMOND;
    // All quests must end together, so the new one gets the `CreatedTime` of the others. This matters only on a Monday,
    // in a world saved when weeks began on Mondays: the other quests then belong to the next week already.
    const DateTime week = log.Missions.begin()->second.CreatedTime;
    std::erase_if(log.Missions, isOfIt);
    OfferGuildQuest(turn, log, *other);
    for (auto& [id, mission] : log.Missions)
        mission.CreatedTime = week;
    List(turn);
    return Result::RESET_SUCCESS;
}

const Rules RULES = {
    {GUILD_QUEST_LIST, List},
    {GUILD_QUEST_PROGRESS_ORDER, Take},
    {GUILD_QUEST_PROGRESS_END, [](Turn& turn) { AnswerWithStock(turn, "QuestResCode", Collect(turn)); }},
    {GUILD_QUEST_RESET, [](Turn& turn) { AnswerWithStock(turn, "ResetResCode", Exchange(turn)); }},
};
} // namespace
} // namespace LocalServer
