#include "LocalServer/Realm/Found.h"

#include "LocalServer/Acts/Story.h"
#include "LocalServer/Acts/Tidings.h"
#include "LocalServer/Acts/Treaties.h"
#include "LocalServer/DataFiles.h"
#include "LocalServer/Formulas/Society.h"
#include "LocalServer/Realm/Errands.h"
#include "LocalServer/Realm/Exploring.h"
#include "LocalServer/Realm/Marching.h"
#include "LocalServer/Realm/Taxes.h"
#include "Project/Data/GLEnum/HeaderIDs.h"

namespace LocalServer
{
using namespace HeaderIDs;

namespace
{
Lord& TheLord(const Moment& moment, const Json& name)
{
    if (Lord* lord = LordNamed(moment, name.AsString()))
        return *lord;
    throw JsonError("no lord is called " + name.ToText());
}

// A copy of `moment` whose time is earlier by the "MinutesAgo" of the entry.
Moment Earlier(const Moment& moment, const Json& entry)
{
    Moment then = moment;
    then.now = moment.now.AddMinutes(-entry["MinutesAgo"].AsDouble());
    return then;
}

void Decree(const Moment& moment, const Lord& lord, const Json& entry)
{
    for (const Holding* holding : moment.realm.HoldingsOf(lord))
    {
        const int64_t kingdomID = holding->Place.KingdomID;
        if (holding->Kind == KingdomLandType::ArmyBaseCapital)
        {
            ReadJsonInto(entry["Region"], moment.realm.Regions[WorldOf(kingdomID)]);
            SetCapitalTax(moment, WorldOf(kingdomID), entry["TaxRate"].AsFloat());
        }
        else if (!holding->IsShrine())
            continue;
        Kingdom& kingdom = moment.realm.Kingdoms[kingdomID];
        kingdom.TaxRate = entry["TaxRate"].AsFloat();
        kingdom.Notice = entry["Notice"].AsString();
        kingdom.Message = entry["Message"].AsString();
        if (!kingdom.Message.empty() && holding->IsShrine())
            kingdom.MessageTerm = Task::From(moment.now, int64_t(entry["MessageDays"].AsDouble() * 86400));
    }
}

void FoundLord(const Moment& moment, Json entry, const Json& models)
{
    for (Json& holding : entry["Holdings"].EditItems())
    {
        Json whole = models[holding["Like"].AsString()];
        whole.Merge(holding);
        holding = std::move(whole);
    }
    entry["Real"] = true;
    Lord& lord = MakeLord(moment, entry, PlacerFrom(moment));
    // Neighbouring lords get different banners.
    const int number = int(moment.realm.Lords.size());
    lord.Symbol = {1 + number * 7 % 60, 1 + number % 3, 101 + number * 5 % 12, 103 + number % 6};
    Persona& persona = moment.realm.Personas[lord.ID];
    persona.Temper = entry.Has("Temper") ? ByName<Temper>(entry.GetString("Temper")) : Temper::Friendly;
    persona.Country = std::as_const(entry)["Country"].AsString();
    const Json& points = std::as_const(entry)["Points"];
    for (const Json::Member& member : points.Members())
        persona.Points[ByName<RankingType>(member.name)] = member.value.AsLong();
    lord.CollectionPoints = std::as_const(entry)["CollectionPoints"].AsLong();
    Decree(moment, lord, entry);
}

void Enrol(const Moment& moment, Guild& guild, const Json& entry)
{
    const auto join = [&](int64_t lordID, int rights)
    {
        const double contribution = std::floor(900.0 / double(guild.Members.size() + 1));
        guild.Members[lordID] = {guild.CreatedTime, rights, "", contribution, contribution};
    };
    const auto isFree = [&](const Lord& lord) { return !GuildOf(moment, lord.ID) && !GuildAppliedTo(moment, lord.ID); };
    join(guild.MasterID, 0);
    for (const Json& name : entry["Members"].Items())
        if (const Lord& lord = TheLord(moment, name); isFree(lord))
            join(lord.ID, entry["Rights"][lord.Name].AsInt());
    for (const bool isInvitation : {false, true})
        for (const Json& name : entry[isInvitation ? "Invited" : "Applicants"].Items())
            if (const Lord& lord = TheLord(moment, name); isFree(lord))
                guild.Candidates[lord.ID] = {isInvitation, moment.now.AddHours(-2)};
    for (const Json& name : entry["Grudges"].Items())
        guild.Grudges[TheLord(moment, name).ID] = {moment.realm.Lords.at(guild.MasterID).Name, moment.now.AddDays(-1)};
}

void Sign(const Moment& moment, Guild& own, const Json& entry)
{
    Guild* from = entry.Has("From") ? GuildNamed(moment, entry.GetString("From")) : &own;
    Guild* to = entry.Has("To") ? GuildNamed(moment, entry.GetString("To")) : &own;
    if (!from || !to)
        throw JsonError("a treaty names a guild that is not founded yet");
    const auto status = ByName<GuildDiplomacyStatus>(entry.GetString("Status"));
    if (status == GuildDiplomacyStatus::Dependency && BondOf(moment, to->ID))
        return;
    const Lord& envoy = moment.realm.Lords.at(from->MasterID);
    if (entry["Proposal"].AsBool())
        return Propose(moment, envoy, *from, *to, status);
    const int64_t id = moment.NewID();
    moment.realm.Treaties[id] = {id, from->ID, to->ID, status, false, envoy.Name, moment.now, entry["Tax"].AsLong()};
    from->WarsDeclared += status == GuildDiplomacyStatus::War;
    // This cast works because the first values of `GuildDiplomacyReqType` have the same order as
    // `GuildDiplomacyStatus`.
    for (Guild* guild : {from, to})
        guild->History.push_back({moment.NewID(), GuildDiplomacyReqType(status),
                                  Say(Says::Treaty + int(status), {Quoted(from->Name), Quoted(to->Name)}), moment.now});
}

void FoundGuild(const Moment& moment, const Lord& master, const Json& entry)
{
    const int64_t id = moment.NewID();
    const std::string name = FreeName(entry, [&](const std::string& one) { return GuildNamed(moment, one); });
    Guild& guild = moment.realm.Guilds[id] = {.ID = id,
                                              .Name = name,
                                              .Description = entry["Description"].AsString(),
                                              .Notice = entry["Notice"].AsString(),
                                              .MarkID = entry.GetInt("Mark"),
                                              .BoughtMarkIDs = {entry.GetInt("Mark")},
                                              .IsOpen = !entry["Closed"].AsBool(),
                                              .CreatedTime = moment.now.AddDays(-40),
                                              .MasterID = master.ID};
    Enrol(moment, guild, entry);
    for (const Json::Member& stock : entry["Stock"].Members())
        guild.Stock[ByName<GuildResourceType>(stock.name)] = stock.value.AsLong();
    for (const Json::Member& building : entry["Buildings"].Members())
        guild.Buildings[std::stoi(building.name)].Level = building.value.AsInt();
    for (const auto& [key, task] : {std::pair("WorkHours", &GuildBuilding::Work), {"TermHours", &GuildBuilding::Term}})
        for (const Json::Member& hours : entry[key].Members())
            guild.Buildings[std::stoi(hours.name)].*task =
                Task::From(moment.now.AddHours(-1), hours.value.AsLong() * 3600);
    for (const Json& treaty : entry["Treaties"].Items())
        Sign(Earlier(moment, treaty), guild, treaty);
    for (const Json& line : entry["Chat"].Items())
        Announce(Earlier(moment, line), {ChattingChannel::G, id}, ChattingMessageClass::User,
                 Say(Says(line.GetLong("TextFmID"))), TheLord(moment, line["By"]).ID);
}

void Review(const Moment& moment, const Json& entry)
{
    const int64_t id = moment.NewID();
    Comment& comment = moment.realm.Comments[id] = {id, entry.GetInt("Hero"), TheLord(moment, entry["By"]).ID,
                                                    entry.GetString("Text"), moment.now};
    for (const auto& [lordID, lord] : moment.realm.Lords)
        if (lordID != comment.LordID && std::ssize(comment.LikerIDs) < entry["Likes"].AsInt())
            comment.LikerIDs.push_back(lordID);
}

void PlayMissions(const Seat& seat, const Json& description)
{
    const int questID = seat.book.manage.GetInt("PrimaryQuestID");
    for (int missionID = 1; missionID <= description["Missions"].AsInt(); ++missionID)
    {
        Mission& mission = Offer(seat, seat.realm.QuestLogs[seat.lord.ID], questID, missionID);
        mission.Progress = QuestProgressType::Finish;
        mission.StartTime = mission.EndTime = seat.now;
    }
    QuestLog& log = RenewQuests(seat);
    for (auto& [id, mission] : log.Missions)
        if (mission.Progress == QuestProgressType::New &&
            std::ranges::count(description["TakenQuests"].Items(), Json(mission.QuestID)))
            TakeMission(seat, log, mission);
    for (const auto& [id, mission] : log.Missions)
        if (mission.Progress != QuestProgressType::New)
            PassStory(seat, log, mission);
}

// If `name` is the name of a lord, returns that lord's primary holding. If it is a number, returns the player's holding
// with that index, or null.
Holding* HoldingIn(const Seat& player, const Json& name)
{
    if (name.IsString())
        return &AtHome(player, TheLord(player, name)).holding;
    const std::vector<Holding*> holdings = player.realm.HoldingsOf(player.lord);
    return name.AsLong() < std::ssize(holdings) ? holdings[name.AsLong()] : nullptr;
}

void Arrange(const Seat& player, const Json& entry)
{
    Holding* from = HoldingIn(player, entry["By"]);
    Holding* to = HoldingIn(player, entry["To"]);
    if (!from || !to)
        return;
    const DateTime time = Earlier(player, entry).now;
    const std::string& name = player.At(*to).lord.Name;
    Json request = Json::Object({{"NickName", name}, {"TargetNickName", name}, {"RTerritoryID", to->ID}});
    if (entry.Has("March"))
    {
        std::vector<int64_t> hiredIDs;
        for (const Json& heroID : entry["Heroes"].Items())
            for (const auto& [id, hero] : from->Heroes)
                if (hero.HeroID == heroID.AsInt())
                    hiredIDs.push_back(id);
        const Json& land = entry["Land"];
        const int64_t kingdomID = entry.Has("Kingdom") ? KingdomID(0, entry.GetInt("Kingdom")) : from->Place.KingdomID;
        request = MarchRequest(ByName<KingdomActionType>(entry.GetString("March")),
                               land.IsNull() ? to->Place : Place{kingdomID, land.AsInt()}, hiredIDs);
    }
    request.Merge(entry["Request"]);
    const int protocolID = entry.Has("March") ? KINGDOM_ACTION_START : entry.GetInt("ProtocolID");
    // Make the town's report due at `time`. Let the heroes' posts begin no later than that, or the report leaves the
    // heroes out.
    if (protocolID == TERRITORY_REPORT)
    {
        from->NextReport = time;
        for (auto& [id, hero] : from->Heroes)
            hero.Post.Since = std::min(hero.Post.Since, time);
    }
    SendOnErrand(player.At(*from), time, protocolID, std::move(request));
}

void ArrangeExploration(const Seat& player, const Json& entry)
{
    const Moment then = Earlier(player, entry);
    const Exploration* party = HostExploration(then, TheLord(player, entry["By"]), player.lord);
    for (const auto& [id, hero] : player.holding.Heroes)
        if (party && Json(hero.HeroID) == entry["Hero"])
            SendOnErrand(player, then.now, SHRINE_EXPINVITATION_APPROVE, ExplorerRequest(*party, id));
}

void LeaveGuilds(const Seat& seat)
{
    for (auto& [id, guild] : seat.realm.Guilds)
    {
        guild.Candidates.erase(seat.lord.ID);
        guild.Grudges.erase(seat.lord.ID);
    }
    if (Guild* guild = GuildOf(seat))
        LeaveGuild(seat, *guild, seat.lord.ID);
}

// Removes the lord from the records of other lords, such as their explorations and mails. The records themselves stay.
void StrikeOut(const Seat& seat)
{
    Realm& realm = seat.realm;
    const int64_t id = seat.lord.ID;
    const auto isHis = [&](int64_t hiredID) { return seat.OwnHero(hiredID) != nullptr; };
    for (auto& [armyID, army] : realm.HellArmies)
        if (army.CallerID == id)
            army.CallerID = NONE;
    for (auto& [partyID, party] : realm.Explorations)
    {
        std::erase(party.InvitedIDs, id);
        std::erase(party.UntoldIDs, id);
        std::erase_if(party.ChosenIDs, isHis);
        std::erase_if(party.AbsentIDs, isHis);
    }
    for (auto& [commentID, comment] : realm.Comments)
    {
        std::erase(comment.LikerIDs, id);
        std::erase(comment.ReporterIDs, id);
    }
    for (auto& [otherID, persona] : realm.Personas)
        persona.Acquaintances.erase(id);
    for (auto& [readerID, box] : realm.Mailboxes)
    {
        CloseRequest(seat, readerID, MessageReqType::ReqFamily, id);
        for (auto& [mailID, mail] : box.Mails)
        {
            if (mail.SenderID == id)
                mail.SenderID = NONE;
            // Another lord may take this name later, and would then count as the addressee.
            if (mail.Addressee == seat.lord.Name)
                mail.Addressee.clear();
        }
    }
}
} // namespace

void FoundRealm(const Moment& moment)
{
    const Json file = ReadData("Data/Realm.json");
    for (const Json& lord : file.GetList("Lords"))
        FoundLord(moment, lord, file["Models"]);
    for (const Json& guild : file.GetList("Guilds"))
        FoundGuild(moment, TheLord(moment, guild["Master"]), guild);
    for (const Json& line : file.GetList("Chat"))
        Announce(Earlier(moment, line), ChannelName::Parse(line.GetString("Channel")).value_or(ChannelName()),
                 ChattingMessageClass::User, Say(Says(line.GetLong("TextFmID"))), TheLord(moment, line["By"]).ID);
    for (const Json& comment : file.GetList("Comments"))
        Review(Earlier(moment, comment), comment);
}

void SpeakToPlayer(const Moment& moment, std::string_view language)
{
    Realm& realm = moment.realm;
    const Json file = ReadData("Data/Realm.json");
    std::map<std::string, std::string> words;
    for (const Json& texts : file.GetList("Words"))
        for (const Json::Member& text : texts.Members())
            words.emplace(text.value.AsString(), InLanguage(texts, language));
    const auto translate = [&](int64_t writerID, std::initializer_list<std::string*> texts)
    {
        if (PersonaOf(moment, writerID).IsLocal())
            for (std::string* text : texts)
                if (const std::string* translated = Find(words, *text))
                    *text = *translated;
    };
    for (auto& [id, holding] : realm.Holdings)
    {
        translate(holding.OwnerID, {&holding.Greeting});
        const bool governs = holding.IsShrine() || holding.Kind == KingdomLandType::ArmyBaseCapital;
        if (Kingdom* kingdom = governs ? Find(realm.Kingdoms, holding.Place.KingdomID) : nullptr)
            translate(holding.OwnerID, {&kingdom->Notice, &kingdom->Message});
    }
    for (auto& [id, guild] : realm.Guilds)
        translate(guild.MasterID, {&guild.Description, &guild.Notice});
    for (auto& [id, comment] : realm.Comments)
        translate(comment.LordID, {&comment.Text});
}

void Welcome(const Seat& seat, const Json& description)
{
    // Mark today's visit of the neighbours (see `CallOn`) as done, so that they neither help nor attack the player on
    // the first day.
    seat.realm.Personas[seat.lord.ID].LastVisit = seat.now;
    Decree(seat, seat.lord, description);
    if (description.Has("Guild"))
        FoundGuild(seat, seat.lord, description["Guild"]);
    PlayMissions(seat, description);
    if (description.Has("Visits"))
        seat.lord.Attendance = {seat.now, description.GetInt("Visits"), description.GetInt("VisitsInARow")};
    for (const Json& entry : description["Mail"].Items())
    {
        Mail mail{.Title = Say(Says(entry.GetLong("TitleFmID"))), .Body = {Say(Says(entry.GetLong("TextFmID")))}};
        mail.IsKept = entry["Kept"].AsBool();
        if (mail.IsKept)
            mail.State = MessageState::Old;
        for (const Json& gift : entry["Gifts"].Items())
            mail.Gifts.push_back({ByName<Resource>(gift.GetString("Type")), gift.GetLong("Count"),
                                  gift.Has("Target") ? gift.GetInt("Target") : -1});
        SendMail(Earlier(seat, entry), seat.lord.ID, std::move(mail));
    }
    for (const Json& entry : description["Errands"].Items())
        Arrange(seat, entry);
    for (const Json& entry : description["Explorations"].Items())
        ArrangeExploration(seat, entry);
    for (const Json& entry : description["MatesBases"].Items())
        AddHolding(seat, TheLord(seat, entry["By"]), entry, PlacerFrom(seat));
}

void ForgetLord(const Seat& seat)
{
    Realm& realm = seat.realm;
    const int64_t id = seat.lord.ID;
    LeaveGuilds(seat);
    StrikeOut(seat);
    DropMarches(seat, id);
    std::erase_if(realm.Errands,
                  [&](const auto& entry) { return entry.second.LordID == id || entry.second.NamedID == id; });
    std::erase_if(realm.Comments, [&](const auto& entry) { return entry.second.LordID == id; });
    std::erase_if(realm.FamilyTies,
                  [&](const auto& entry) { return entry.second.FromID == id || entry.second.ToID == id; });
    for (auto& [key, channel] : realm.Channels)
        std::erase_if(channel.Lines, [&](const ChatLine& line) { return line.LordID == id; });
    realm.QuestLogs.erase(id);
    realm.Mailboxes.erase(id);
    realm.Personas.erase(id);
    for (const Holding* holding : realm.HoldingsOf(seat.lord))
        Vacate(seat, *holding);
    // This comes after `Vacate`, which may write to this channel again.
    realm.Channels.erase(ChannelName{ChattingChannel::P, id}.Key());
}
} // namespace LocalServer
