#include "LocalServer/Wire/Guilds.h"

#include "LocalServer/Acts/Quests.h"
#include "LocalServer/Wire/Pages.h"

namespace LocalServer
{
namespace
{
void WriteMembership(Json& reply, const Seat& seat, const Guild& guild)
{
    const Member* found = Find(guild.Members, seat.lord.ID);
    const Member member = found ? *found : Member();
    reply["JoinState"] = int(found ? GuildJoinState::Joined : GuildJoinState::Requested);
    reply["JoinTime"] = TimeText(member.JoinTime);
    reply["AuthorityID"] = RightsOf(guild, seat.lord.ID);
    reply["AuthorityNameValue"] = OfficeOf(&guild, seat.lord.ID);
    reply["Contribution"] = member.Contribution;
    reply["UsableContribution"] = member.UsableContribution;
    reply["DailyDonationCount"] = member.DonationTime.IsSameDay(seat.now) ? member.Donations : 0;
    reply["GuildBuildingActiveList"] =
        ListOf(member.Activated,
               [](const auto& entry) {
                   return Json::Object({{"BuildingType", entry.first}, {"BuildingLevel", entry.second}});
               });
}

void WriteInside(Json& reply, const Moment& moment, const Guild& guild)
{
    const std::vector<Holding*> holdings = HoldingsOf(moment, guild);
    const Treaty* bond = BondOf(moment, guild.ID);
    WriteGuildStock(reply, guild);
    reply["Notice"] = guild.Notice;
    reply["DiplomacyReqTime"] = TimeText(guild.DiplomacyTime);
    reply["SlaveDiplomacyTime"] = TimeText(bond ? bond->Time : DateTime());
    reply["BankruptcyStateStartTime"] = TimeText(guild.BankruptcyTime);
    reply["ShrineCount"] = std::ranges::count_if(holdings, &Holding::IsShrine);
    reply["MemberVilCount"] = std::ranges::count_if(holdings, &Holding::IsVillage);
    reply["OccupiedCapitalCount"] = std::ranges::count(holdings, KingdomLandType::ArmyBaseCapital, &Holding::Kind);
    reply["DailyDonationMaxCount"] = DonationLimit(moment, guild);
    reply["RequestMemberCount"] =
        std::ranges::count_if(guild.Candidates, [](const auto& entry) { return !entry.second.IsInvitation; });
    reply["InactiveMemberCount"] = std::ranges::count_if(
        guild.Members, [&](const auto& entry)
        { return LightOf(moment, Get(moment.realm.Lords, entry.first)) == SignalLightType::Red; });
    reply["GuildMarkList"] = guild.BoughtMarkIDs;
    reply["GuildBlockUserIDList"] = ListOf(guild.Grudges, [](const auto& entry) { return entry.first; });
    reply["Togetherness"] = guild.Togetherness;
    reply["DiplomacyList"] = Json::List();
    for (const auto& [id, other] : moment.realm.Guilds)
        if (const Treaty* treaty = RelationBetween(moment, guild.ID, id))
            reply["DiplomacyList"].Add(Json::Object({{"GuildID", id}, {"DiplomacyType", int(treaty->Status)}}));
}
} // namespace

void WriteGuild(Json& reply, const Moment& moment, const Guild* found, const Ranking& guilds)
{
    static const Guild none{.MarkID = -1};
    const Guild& guild = found ? *found : none;
    const Lord* master = Find(moment.realm.Lords, guild.MasterID);
    const Treaty* bond = BondOf(moment, guild.ID);
    reply["GuildID"] = guild.ID;
    reply["GuildMarkID"] = guild.MarkID;
    reply["Name"] = guild.Name;
    reply["Description"] = guild.Description;
    reply["Ranking"] = guilds.PlaceOf(guild.ID);
    reply["RankingPoint"] = guilds.PointsOf(guild.ID);
    reply["MasterUserID"] = guild.MasterID;
    reply["MasterNickName"] = master ? master->Name : "";
    reply["CreatedTime"] = TimeText(guild.CreatedTime);
    reply["MemberCount"] = guild.Members.size();
    reply["GuildMemberMaxCount"] = MemberLimit(moment, guild);
    reply["JoinFlag"] = int(!guild.IsOpen);
    reply["GuildBankruptcyState"] = int(IsBankrupt(moment, guild));
    reply["MasterGuildID"] = bond ? bond->FromID : NONE;
    reply["SlaveFlag"] = int(bond != nullptr);
    reply["WarReqCount"] = guild.WarsDeclared;
    reply["DiplomacyDeleteCount"] = guild.TreatiesBroken;
}

void WriteOwnGuild(Json& reply, const Seat& seat)
{
    const Guild* joined = GuildOf(seat);
    const Guild* guild = joined ? joined : GuildAppliedTo(seat);
    if (!guild)
    {
        reply["GuildID"] = NONE;
        return;
    }
    WriteGuild(reply, seat, guild, Ranking(seat, RankingType::Guild));
    reply["GuildMemberCount"] = guild->Members.size();
    WriteMembership(reply, seat, *guild);
    WriteInside(reply, seat, joined ? *joined : Guild());
}

void WriteGuildStock(Json& reply, const Guild& guild)
{
    // List every type, even if the guild has none of it: the client can later update only types that were listed.
    Json rows = Json::List();
    for (int type = 0; type <= int(GuildResourceType::BloodTax); ++type)
        rows.Add(
            Json::Object({{"ResourceType", type}, {"ResourceCount", CountOf(guild.Stock, GuildResourceType(type))}}));
    reply["GuildResourceList"] = std::move(rows);
    reply["GuildDiaCount"] = CountOf(guild.Stock, GuildResourceType::Diamond);
}

void WriteGuildLimits(Json& reply, const Moment& moment, const Guild& guild)
{
    reply["DailyDonationMaxCount"] = DonationLimit(moment, guild);
    reply["GuildMemberMaxCount"] = MemberLimit(moment, guild);
}

void AnswerWithStock(Turn& turn, const char* codeKey, int code)
{
    turn.reply[codeKey] = code;
    if (const Guild* guild = GuildOf(turn))
        WriteGuildStock(turn.reply, *guild);
}

void WriteGuildBuildings(Json& reply, const Guild* guild)
{
    reply["GuildID"] = guild ? guild->ID : NONE;
    for (const char* key : {"BuildingLevelList", "BuildingConstructList", "BuildingUsingList"})
        reply[key] = Json::List();
    if (!guild)
        return;
    for (const auto& [type, building] : guild->Buildings)
    {
        reply["BuildingLevelList"].Add(Json::Object(
            {{"BuildingType", type}, {"BuildingLevel", building.Level}, {"BuildingCount", building.Count}}));
        if (building.Work.IsRunning)
            reply["BuildingConstructList"].Add(Json::Object({{"BuildingType", type},
                                                             {"BuildingStatus", int(GuildBuildingStatus::Building)},
                                                             {"BuildStartTime", TimeText(building.Work.Start)},
                                                             {"BuildReqTime", building.Work.Seconds}}));
        if (building.Term.IsRunning)
            reply["BuildingUsingList"].Add(Json::Object({{"BuildingType", type},
                                                         {"UsingStartTime", TimeText(building.Term.Start)},
                                                         {"DurationTime", building.Term.Seconds}}));
    }
}

void WriteQuest(Json& reply, const Seat& seat, const Mission& mission, Numbering numbering)
{
    // For shrine and guild quests, the client expects the numbers of `GuildQuestProgressType`.
    static const std::map<QuestProgressType, GuildQuestProgressType> shortened = {
        {QuestProgressType::New, GuildQuestProgressType::New},
        {QuestProgressType::Ordered, GuildQuestProgressType::Ordered},
        {QuestProgressType::Reward, GuildQuestProgressType::Reward},
        {QuestProgressType::Finish, GuildQuestProgressType::Finish},
        {QuestProgressType::Abandon, GuildQuestProgressType::EndMission}};
    const QuestProgressType state = StateOf(seat, mission);
    reply["OrderedID"] = mission.ID;
    reply["QuestID"] = mission.QuestID;
    reply["MissionID"] = mission.MissionID;
    reply["ProgressType"] = numbering == Numbering::Ordinary ? int(state) : int(Get(shortened, state));
    reply["QuestCreatedTime"] = TimeText(mission.CreatedTime);
    reply["MissionStartTime"] = TimeText(mission.StartTime);
    reply["MissionEndTime"] = TimeText(mission.EndTime);
    reply["EndConditionList"] =
        ListOf(RowOf(seat.book, mission).EndConditionList,
               [&](const ConditionRow& condition)
               {
                   const Progress progress = ProgressOf(seat, mission, condition);
                   return Json::Object({{"ConditionID", condition.ConditionID},
                                        {"ConditionCount1", std::min(progress.reached, progress.needed)},
                                        {"ConditionData", ""}});
               });
}
} // namespace LocalServer
