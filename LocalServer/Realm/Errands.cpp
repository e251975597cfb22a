#include "LocalServer/Realm/Errands.h"

#include "Engine/Core/Log.h"
#include "LocalServer/Acts/Tidings.h"
#include "LocalServer/Acts/Wealth.h"
#include "LocalServer/Formulas/Economy.h"
#include "LocalServer/Formulas/Society.h"
#include "LocalServer/Formulas/Travel.h"
#include "LocalServer/Realm/Exploring.h"
#include "LocalServer/Realm/HellArmy.h"
#include "LocalServer/Realm/Map.h"
#include "LocalServer/Realm/Marching.h"
#include "LocalServer/Realm/Settling.h"
#include "LocalServer/Rules.h"
#include "LocalServer/State/World.h"

#include <cmath>

namespace LocalServer
{
namespace
{
// Carries out the errand's request. Returns why it was refused, or an empty text if it wasn't.
std::string Run(const Moment& moment, const Errand& errand)
{
    Lord* lord = Find(moment.realm.Lords, errand.LordID);
    Holding* holding = Find(moment.realm.Holdings, errand.HoldingID);
    if (!lord || !holding)
        return "";
    Json request = errand.Request;
    if (const Lord* named = Find(moment.realm.Lords, errand.NamedID))
        request["NickName"] = named->Name;
    const std::optional<Json> reply = Rules::Play(Seat{moment, *lord, *holding}, errand.ProtocolID, request);
    if (!reply)
        return "there is no rule for it";
    for (const Json::Member& member : reply->Members())
        if (member.name.ends_with("ResCode") && member.value != Json(0))
            return member.name + " " + member.value.ToText();
    return "";
}

const Settling ERRANDS(
    [](const Moment& moment, Agenda& agenda)
    {
        for (const auto& [id, errand] : moment.realm.Errands)
            agenda.Add(errand.Time, id,
                       [id = id](const Moment& then)
                       {
                           const Errand due = std::move(then.realm.Errands.extract(id).mapped());
                           if (const std::string fault = Run(then, due); !fault.empty())
                               Log::Warning("The errand " + std::to_string(due.ProtocolID) + " " +
                                            due.Request.ToText() + " was refused: " + fault);
                       });
    });

// Returns the primary towns of all lords with this temper in the kingdom of `home`. If there are none, returns those in
// the whole realm.
std::vector<Seat> LocalsOf(const Seat& home, Temper temper)
{
    std::vector<Seat> near, far;
    for (auto& [id, lord] : home.realm.Lords)
        if (PersonaOf(home, id).Temper == temper)
        {
            const Seat seat = AtHome(home, lord);
            (seat.holding.Place.KingdomID == home.holding.Place.KingdomID ? near : far).push_back(seat);
        }
    return near.empty() ? far : near;
}

Hero* CaptainOf(const Seat& seat)
{
    for (auto& [id, hero] : seat.holding.Heroes)
        if (id != seat.holding.GovernorID && hero.Post.IsAtHome())
            return &hero;
    return nullptr;
}

// Schedules a march of this hero, and gives the hero's town the food for it. If the hero can't carry that much food,
// there is no march.
void Send(const Seat& from, Hero& hero, const Seat& to, KingdomActionType type, DateTime time)
{
    const Journey journey = JourneyOf(from, {&hero}, to.holding.Place);
    if (journey.food > journey.capacity)
        return;
    Grant(from, Resource::Food, double(journey.food));
    SendOnErrand(from, time, KINGDOM_ACTION_START, MarchRequest(type, to.holding.Place, {hero.ID}));
}

// Sends a hero as support, with a tenth of the units that the other holding has.
void Help(const Seat& from, const Seat& to)
{
    Hero* captain = CaptainOf(from);
    if (!captain)
        return;
    captain->Units.clear();
    for (const auto& [type, count] : UnitsOf(to.holding))
        AddUnits(captain->Units, type, count / 10);
    Send(from, *captain, to, KingdomActionType::Dispatch, to.now);
}

// Makes friendly neighbours send caravans to this town, up to the daily limit.
void SendCaravans(const Seat& home)
{
    int64_t left = home.book.rules["Trade"].GetLong("CaravansADay");
    for (Holding* town : NeighborsOf(home))
        if (left > 0 && PersonaOf(home, town->OwnerID).Temper == Temper::Friendly &&
            !CaravanBetween(home, town->ID, home.holding.ID))
        {
            const Seat neighbor = home.At(*town);
            Grant(neighbor, Resource::TradeGoods, 1);
            SendOnErrand(neighbor, home.now.AddMinutes(double(left--)), REQUEST_TRADE,
                         Json::Object({{"RTerritoryID", home.holding.ID}}));
        }
}

// Makes a lord whom the server plays say something in the chat of this kingdom. Each day it is another sentence by
// another lord. If the general chat has no line of today, one of these lords says something there too.
void Chat(const Seat& home)
{
    constexpr int LINES = 14;
    std::vector<Holding*> towns = NeighborsOf(home);
    std::erase_if(towns, [&](const Holding* town) { return !PersonaOf(home, town->OwnerID).IsLocal(); });
    if (towns.empty())
        return;
    const auto say = [&](ChannelName channel, int64_t number)
    {
        Announce(home, channel, ChattingMessageClass::User, Say(Says::SmallTalk + int(number % LINES)),
                 towns[size_t(number) % towns.size()]->OwnerID);
    };
    const int64_t today = (home.now - DateTime()).Days();
    say({ChattingChannel::K, home.holding.Place.KingdomID}, today);
    const std::vector<ChatLine>& general = home.realm.Channels[ChannelName().Key()].Lines;
    if (general.empty() || !general.back().Time.IsSameDay(home.now))
        say({}, today + LINES / 2);
}

// Whether it is too early to attack this town. A new town has some quiet days, and so has a lord who was attacked.
bool IsSpared(const Seat& home)
{
    const double days = home.book.rules["Raids"].GetDouble("QuietDays");
    return home.now < std::max(home.holding.Occupied, PersonaOf(home, home.lord.ID).LastAssault).AddDays(days);
}

// The units for an attack on this town: rams for its wall, and a random multiple of the town's own soldiers. If the
// town has many soldiers but little prosperity, fewer attackers come.
Units RaidersFor(const Seat& home)
{
    const Json& rules = home.book.rules["Raids"];
    Units own = home.holding.Units;
    for (const auto& [id, hero] : home.holding.Heroes)
        if (hero.Post.IsAtHome())
            AddUnits(own, hero.Units);
    const double soldiers = std::max(double(TotalOf(own)), 1.0);
    const double most = rules.GetDouble("SoldiersAProsperity") * double(Prosperity(home.book, home.holding));
    const double share =
        std::min(1.0, most / soldiers) *
        std::lerp(rules.GetDouble("LeastShare"), rules.GetDouble("MostShare"), home.Roll(home.NewID(), "raid"));
    Units units;
    for (const auto& [type, count] : own)
        AddUnits(units, type, int64_t(double(count) * share));
    AddUnits(units, rules.GetInt("Ram"), WallHitPoints(home) / rules.GetInt("WallPointsARam"));
    return units;
}

// Sends the rival's governor to scout the town `home`, and some minutes later another hero to attack it.
void Raid(const Seat& rival, const Seat& home)
{
    using enum KingdomActionType;
    Hero* captain = CaptainOf(rival);
    Hero* scout = Find(rival.holding.Heroes, rival.holding.GovernorID);
    if (!captain)
        return;
    if (scout && scout->Post.IsAtHome())
        Send(rival, *scout, home, Scouting, home.now);
    captain->Units = RaidersFor(home);
    Send(rival, *captain, home, Attack, home.now.AddMinutes(home.book.rules["Raids"].GetDouble("MinutesAfterScouts")));
}

// Friendly lords support this town, and proud lords attack it.
void SendArmies(const Seat& home)
{
    // A town can't be attacked or supported while its lord's guild is bankrupt.
    if (home.holding.Shield.IsRunning || IsInBankruptcy(home, home.lord.ID))
        return;
    const std::vector<Seat> friends = LocalsOf(home, Temper::Friendly);
    if (!friends.empty() && HeroesAt(home, PostKind::Guest, home.holding.ID).empty())
        Help(friends[home.Pick(friends.size(), home.NewID(), "helper")], home);
    if (IsSpared(home))
        return;
    // Proud lords attack nobody whose guild has an alliance or a peace with their own guild.
    const auto isFriend = [&](const Seat& rival)
    {
        const GuildDiplomacyStatus status = StatusBetween(home, rival.lord.ID, home.lord.ID);
        return status == GuildDiplomacyStatus::Alliance || status == GuildDiplomacyStatus::Peace;
    };
    for (const Seat& rival : LocalsOf(home, Temper::Proud))
        if (!isFriend(rival) && !ObstacleAt(rival, KingdomActionType::Attack, LandOf(home.holding)))
            return Raid(rival, home);
}

// Picks one of the lord's towns at random. The more prosperous a town is, the likelier it is picked. Otherwise an empty
// new town would draw half of the raids away from a rich one.
Holding& PickTown(const Seat& home, const std::vector<Holding*>& towns)
{
    std::vector<double> prosperity;
    for (const Holding* town : towns)
        prosperity.push_back(double(Prosperity(home.book, *town)));
    const int64_t today = (home.now - DateTime()).Days();
    return *towns[home.Pick(prosperity, home.lord.ID + today, "town")];
}

// Friendly neighbours send caravans to each of the lord's towns. Armies come to only one of them. So a lord with
// several towns isn't attacked more often than a lord with one.
void Visit(const Seat& home)
{
    Persona& persona = home.realm.Personas[home.lord.ID];
    persona.LastVisit = std::exchange(persona.NextVisit, {});
    std::vector<Holding*> towns = home.realm.HoldingsOf(home.lord);
    std::erase_if(towns, [](const Holding* holding) { return !holding->IsTown(); });
    for (Holding* town : towns)
        SendCaravans(home.At(*town));
    Chat(home);
    if (!home.holding.Shield.IsRunning)
    {
        for (auto& [id, host] : home.realm.Lords)
            if (PersonaOf(home, id).Temper == Temper::Friendly && HostExploration(home, host, home.lord))
                break;
        if (!IsInBankruptcy(home, home.lord.ID))
            CallHellArmies(home);
    }
    SendArmies(home.At(PickTown(home, towns)));
}

const Settling VISITS(
    [](const Moment& moment, Agenda& agenda)
    {
        for (const auto& [id, persona] : moment.realm.Personas)
            agenda.Add(persona.NextVisit, id,
                       [id = id](const Moment& then) { Visit(AtHome(then, Get(then.realm.Lords, id))); });
    });
} // namespace

void SendOnErrand(const Seat& seat, DateTime time, int protocolID, Json request, int64_t namedID)
{
    const int64_t id = seat.NewID();
    seat.realm.Errands[id] = {id, time, seat.lord.ID, seat.holding.ID, protocolID, std::move(request), namedID};
}

Json MarchRequest(KingdomActionType type, Place target, const std::vector<int64_t>& hiredIDs)
{
    return Json::Object({{"ActionType", int(type)},
                         {"TargetKingdomID", target.KingdomID},
                         {"TargetKingdomLandID", target.LandID},
                         {"Value", ""},
                         {"LordHeroHiredID", hiredIDs.empty() ? NONE : hiredIDs.front()},
                         {"GoldCount", 0},
                         {"FoodCount", 0},
                         {"WoodCount", 0},
                         {"IronCount", 0},
                         {"HeroHiredIDList", hiredIDs}});
}

void Ask(const Seat& asked, const Answer& yes, const Answer& no, double thinkingSeconds)
{
    const Temper temper = PersonaOf(asked, asked.lord.ID).Temper;
    const Answer& answer = temper == Temper::Friendly ? yes : no;
    if (temper == Temper::Friendly || temper == Temper::Proud)
        SendOnErrand(asked, asked.now.AddSeconds(thinkingSeconds), answer.protocolID, answer.request);
}

void TakeBackQuestion(const Moment& moment, int64_t askedLordID, const Answer& yes, const Answer& no)
{
    for (const Answer& answer : {yes, no})
        std::erase_if(moment.realm.Errands,
                      [&](const auto& entry)
                      {
                          const Errand& errand = entry.second;
                          return errand.LordID == askedLordID && errand.ProtocolID == answer.protocolID &&
                                 errand.Request == answer.request;
                      });
}

void GreetNewcomer(const Seat& seat)
{
    const Seat home = AtHome(seat, seat.lord);
    const std::vector<Seat> friends = LocalsOf(home, Temper::Friendly);
    if (friends.empty())
        return;
    const auto friendNo = [&](size_t number) -> const Seat& { return friends[number % friends.size()]; };
    // A letter sent by an errand is plain text, which isn't translated. So send this letter directly.
    SendMail(seat, seat.lord.ID,
             MailFrom(friendNo(0).lord, MessageType::User, Say(Says::WelcomeTitle),
                      {Say(Says::Welcome, {Quoted(friendNo(0).lord.Name)})}));
    if (friendNo(1).holding.Place.KingdomID == home.holding.Place.KingdomID)
        SendOnErrand(friendNo(1), seat.now.AddMinutes(1), REQUEST_TRADE,
                     Json::Object({{"RTerritoryID", home.holding.ID}}));
    SendOnErrand(friendNo(2), seat.now.AddMinutes(3), FAMILY_REQUEST, Json::Object(), seat.lord.ID);
    for (const Seat& host : friends)
        if (const Guild* guild = GuildOf(seat, host.lord.ID);
            guild && HasRight(*guild, host.lord.ID, GuildAuthorityType::Personnel))
            return SendOnErrand(host, seat.now.AddMinutes(5), GUILD_INVITE_MEMBER, Json::Object(), seat.lord.ID);
}

void GreetFounder(const Seat& seat)
{
    constexpr int APPLICANTS = 2;
    const int64_t guildID = GuildOf(seat)->ID;
    int applicants = 0;
    std::map<Temper, GuildDiplomacyReqType> envoys = {{Temper::Friendly, GuildDiplomacyReqType::AskAlliance},
                                                      {Temper::Proud, GuildDiplomacyReqType::Dependency}};
    for (auto& [id, lord] : seat.realm.Lords)
    {
        const Temper temper = PersonaOf(seat, id).Temper;
        const Guild* own = GuildOf(seat, id);
        if (temper != Temper::None && !own && !GuildAppliedTo(seat, id) && applicants < APPLICANTS)
            SendOnErrand(AtHome(seat, lord), seat.now.AddMinutes(++applicants), GUILD_JOIN_REQUEST,
                         Json::Object({{"GuildID", guildID}}));
        else if (own && own->MasterID == id && envoys.contains(temper) && !BondOf(seat, own->ID))
            SendOnErrand(
                AtHome(seat, lord), seat.now.AddMinutes(temper == Temper::Friendly ? 5 : 10), GUILD_DIPLOMACY_REQ,
                Json::Object({{"RGuildID", guildID}, {"DiplomacyType", int(envoys.extract(temper).mapped())}}));
    }
}

void CallOn(const Seat& seat)
{
    Persona& persona = seat.realm.Personas[seat.lord.ID];
    if (seat.lord.IsReal && !persona.LastVisit.IsSameDay(seat.now))
        persona.NextVisit = seat.now;
}
} // namespace LocalServer
