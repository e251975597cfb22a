#include "LocalServer/Realm/Map.h"

#include "Engine/Data/JsonRecord.h"
#include "LocalServer/Acts/Tidings.h"
#include "LocalServer/CodeTables.h"
#include "LocalServer/Formulas/Economy.h"
#include "LocalServer/Formulas/Society.h"
#include "LocalServer/Formulas/Travel.h"
#include "LocalServer/Realm/Taxes.h"
#include "LocalServer/Realm/Wording.h"
#include "Project/Data/GLEnum/LandPositions.h"

#include <cmath>

namespace LocalServer
{
namespace
{
using Type = KingdomLandType;

// The first land index of each kind of land. The indexes of towns (`Territory`) must stay below 15, or the client won't
// draw marches to towns in other kingdoms.
constexpr std::pair<int, Type> KINDS[] = {{0, Type::Shrine},      {1, Type::Territory}, {11, Type::MilitaryGarrison},
                                          {15, Type::MarketVil},  {16, Type::MineVil},  {17, Type::LoggingVil},
                                          {18, Type::TradingVil}, {19, Type::FarmVil},  {20, Type::TradingVil2},
                                          {21, Type::Crack},      {39, Type::BigCrack}, {WILDS_LAND, Type::Exploration},
                                          {HELL_LAND, Type::Hell}};

static_assert(LAND_POSITIONS.size() == LANDS_IN_A_KINGDOM);

const std::pair<int, Type>& KindOf(int landID)
{
    return *(std::ranges::upper_bound(KINDS, std::max(landID, 0), {}, &std::pair<int, Type>::first) - 1);
}

struct Bases
{
    explicit Bases(CodeTables& tables)
    {
        const Json& manage = tables.Reply(MANAGEINFO_CODE_DATA);
        for (const Json& entry : manage.GetList("ArmyBaseDataList"))
        {
            const BaseRow row = FromJson<BaseRow>(entry);
            rows.emplace(Place{BasesOf(row.WorldID), row.LandID}, row);
        }
        for (const Json& entry : manage.GetList("ArmyBaseRouteList"))
            routes.emplace(Place{BasesOf(entry.GetInt("WorldID")), entry.GetInt("LandID")},
                           Place{BasesOf(entry.GetInt("TargetWorldID")), entry.GetInt("TargetLandID")});
    }

    std::map<Place, BaseRow> rows;
    std::set<std::pair<Place, Place>> routes;
};

std::optional<Place> FreeLand(const Moment& moment, int64_t kingdomID, Type kind, const Json& landID)
{
    for (int index = 0; index < LANDS_IN_A_KINGDOM; ++index)
    {
        const Place place{kingdomID, index};
        if (!landID.IsNull() && index != landID.AsInt())
            continue;
        const bool isThere =
            IsOfBases(kingdomID) ? BaseRows(moment.book).contains(place) : KindOf(index).second == kind;
        if (!isThere)
            continue;
        if (const Land land = LandAt(moment, place); land.type == kind && !land.holding)
            return place;
    }
    return std::nullopt;
}

// Adds the corps to the holding, or returns false if the holding can't have another corps. If another corps there has
// the same flag, the new one gets a free flag.
bool TakeIn(const Seat& seat, Corps corps)
{
    if (!HasRoomForCorps(seat))
        return false;
    const std::map<int, int64_t> others = CorpsByFlag(seat);
    while (corps.Flag >= CorpsLimit(seat) || others.contains(corps.Flag))
        corps.Flag = (corps.Flag + 1) % CorpsLimit(seat);
    seat.holding.Corps[corps.ID] = corps;
    return true;
}

void TellOfDisbanding(const Seat& home, const Hero& master)
{
    SendMail(home, home.lord.ID,
             {.Type = MessageType::Notice,
              .Title = Say(Says::DisbandedTitle),
              .Body = {Say(Says::Disbanded,
                           {home.holding.NameValue, std::to_string(Get(home.book.heroes, master.HeroID).NameFmID)})}});
}
} // namespace

const std::map<Place, BaseRow>& BaseRows(const Book& book)
{
    return book.Chapter<Bases>().rows;
}

Place CapitalOf(const Book& book, int world)
{
    for (const auto& [place, row] : BaseRows(book))
        if (row.WorldID == world && row.LandType == Type::ArmyBaseCapital)
            return place;
    throw BadRequest("the world has no capital");
}

bool HasRoute(const Book& book, Place from, Place to)
{
    return book.Chapter<Bases>().routes.contains({from, to});
}

Position PositionOf(const Book& book, Place place)
{
    if (const BaseRow* row = Find(BaseRows(book), place))
        return {row->AddrX, row->AddrY};
    if (!IsLand(place.KingdomID, place.LandID))
        return {};
    const Vec2 position = LAND_POSITIONS[place.LandID];
    return {int(position.x), int(position.y)};
}

bool Land::IsVillage() const
{
    return (type >= Type::MarketVil && type <= Type::FarmVil) || type == Type::TradingVil2;
}

Land LandAt(const Moment& moment, Place place)
{
    for (auto& [id, holding] : moment.realm.Holdings)
        if (holding.Place == place)
            return LandOf(holding);
    return WildLandAt(moment, place);
}

Land WildLandAt(const Moment& moment, Place place)
{
    if (const BaseRow* row = Find(BaseRows(moment.book), place))
        return {place, row->LandType};
    const WildLand* wild = Find(moment.realm.WildLands, place.Key());
    if (!wild || (wild->Term.IsRunning && wild->Term.End() <= moment.now))
        return {place, KindOf(place.LandID).second};
    Land land{place,
              wild->Type,
              nullptr,
              wild->IsBeaten ? wild->Term : Task(),
              wild->AttacksLeft,
              wild->Type == Type::AbandonTerritory ? wild->Term : Task()};
    land.isPlundered = land.IsVillage();
    return land;
}

Land LandOf(Holding& holding)
{
    return {holding.Place, holding.Kind, &holding, holding.Shield.IsRunning ? holding.Shield : Task()};
}

void Change(const Moment& moment, Place place, const WildLand& wild)
{
    moment.realm.WildLands[place.Key()] = wild;
}

void WearDown(const Moment& moment, Place ruin)
{
    if (--Get(moment.realm.WildLands, ruin.Key()).AttacksLeft <= 0)
        Change(moment, ruin, {Type::Territory});
}

std::string KingdomName(const Book& book, int64_t kingdomID)
{
    if (IsOfBases(kingdomID))
        return LandName(book, {CapitalOf(book, WorldOf(kingdomID))});
    // Each world has the same names in another order.
    return Named(Says::Kingdom + (AddressOf(kingdomID) + 13 * WorldOf(kingdomID)) % KINGDOMS_IN_A_WORLD);
}

std::string LandName(const Book& book, const Land& land)
{
    const BaseRow* row = Find(BaseRows(book), land.place);
    return row ? row->LandNameFmID : Named(Says::Land + int(land.type));
}

std::string KnownName(const Book& book, const Land& land)
{
    const bool isNamed = land.holding && (land.holding->IsTown() || land.holding->IsShrine());
    return isNamed ? land.holding->NameValue : LandName(book, land);
}

Wilds WildsOf(const Book& book, const Land& land)
{
    const Json& row = book.rules["WildLands"][NameOf(land.type)];
    const auto& [first, kind] = KindOf(land.place.LandID);
    // A land with a higher step is stronger. By default, the step is `index`, but Data/Rules.json can list other steps.
    const int index = kind == land.type ? land.place.LandID - first : 0;
    const int step = row.Has("Steps") ? row.GetList("Steps").at(size_t(index)).AsInt() : index;
    const double strength = std::pow(1 + row["Growth"].AsDouble(), step);
    Wilds wilds{.wall = row["Wall"].AsLong(),
                .loot = int64_t(row["Loot"].AsDouble() * std::sqrt(strength)),
                .diamonds = row["Diamonds"].AsLong() * (1 + step / 3),
                .reputation = row["Reputation"].AsLong() * (1 + step / 3),
                .elements = row["Elements"].AsLong() * (1 + step / 3),
                .itemChance = row["ItemChance"].AsDouble()};
    for (const Json::Member& units : row["Units"].Members())
        AddUnits(wilds.units, std::stoi(units.name), int64_t(units.value.AsDouble() * strength));
    // No camp has fewer units than `fewest`, so that a hero without units can't beat it.
    if (const Units fewest = row.Has("Fewest") ? FromJson<Units>(row["Fewest"]) : Units();
        TotalOf(wilds.units) < TotalOf(fewest))
        wilds.units = fewest;
    return wilds;
}

const Kingdom& DecreesOf(const Moment& moment, int64_t kingdomID)
{
    static const Kingdom none;
    const Kingdom* kingdom = Find(moment.realm.Kingdoms, kingdomID);
    return kingdom ? *kingdom : none;
}

Region RegionOf(const Moment& moment, int world)
{
    const Region* region = Find(moment.realm.Regions, world);
    return region ? *region : Region();
}

std::vector<Holding*> NeighborsOf(const Seat& seat)
{
    std::vector<Holding*> towns;
    for (auto& [id, town] : seat.realm.Holdings)
        if (town.IsTown() && town.Place.KingdomID == seat.holding.Place.KingdomID && town.OwnerID != seat.lord.ID &&
            Get(seat.realm.Lords, town.OwnerID).IsReal)
            towns.push_back(&town);
    return towns;
}

double UnseenTrade(const Moment& moment, const Holding& town, double hours)
{
    if (!PersonaOf(moment, town.OwnerID).IsLocal())
        return 0;
    return hours * moment.book.rules["UnseenTrade"].GetDouble("GoldAnHourAProsperity") *
           double(Prosperity(moment.book, town));
}

void Vacate(const Moment& moment, const Holding& holding)
{
    Realm& realm = moment.realm;
    const int64_t id = holding.ID;
    const auto sendHome = [&](PostKind kind, int64_t target)
    {
        for (Hero* hero : HeroesAt(moment, kind, target))
        {
            hero->Post = {};
            Alert(moment, realm.HomeOf(hero->ID)->OwnerID);
        }
    };
    sendHome(PostKind::Guest, id);
    sendHome(PostKind::Base, id);
    for (const auto& [partyID, party] : realm.Explorations)
        if (party.ShrineID == id)
        {
            sendHome(PostKind::Exploration, partyID);
            for (const int64_t guestID : party.InvitedIDs)
                CloseRequest(moment, guestID, MessageReqType::ShrineExplore, partyID);
        }
    std::erase_if(realm.Explorations, [&](const auto& entry) { return entry.second.ShrineID == id; });
    std::erase_if(realm.Caravans,
                  [&](const auto& entry) { return entry.second.FromID == id || entry.second.ToID == id; });
    // Marches that set out from this army base will return to the heroes' home instead.
    for (auto& [marchID, march] : realm.Marches)
        if (holding.IsArmyBase() && march.From == holding.Place)
            march.From = Get(realm.Holdings, march.HomeID).Place;
    if (holding.IsShrine() || holding.Kind == Type::ArmyBaseCapital)
        realm.Kingdoms.erase(holding.Place.KingdomID);
    for (auto& [kingdomID, kingdom] : realm.Kingdoms)
        kingdom.Taxes.erase(id);
    for (auto& [lordID, lord] : realm.Lords)
        if (lord.CurrentID == id)
        {
            lord.CurrentID = lord.PrimaryID;
            lord.IsAtLostShrine = holding.IsShrine();
            // Alert every other lord whose client shows this holding. `GiveUp` alerts the owner.
            if (lordID != holding.OwnerID)
                Alert(moment, lordID);
        }
}

void GiveUp(const Moment& moment, Holding& holding)
{
    Lord& owner = Get(moment.realm.Lords, holding.OwnerID);
    Holding& primary = Get(moment.realm.Holdings, owner.PrimaryID);
    if (&holding == &primary)
        throw BadRequest("the primary town is never lost");
    // If the holding is a shrine, compute its taxes before it is removed, since another guild may get a share of them.
    LevyFor(moment, {&holding});
    std::erase_if(holding.Corps,
                  [&](const auto& entry)
                  {
                      const Hero* master = Find(holding.Heroes, entry.second.MasterID);
                      return !master || master->Post.IsAtHome();
                  });
    std::vector<Hero*> heroes;
    for (auto& [id, hero] : holding.Heroes)
    {
        if (hero.Post.IsAtHome())
            hero.Post = {};
        heroes.push_back(&hero);
    }
    RehouseAll(moment.At(primary), heroes);
    for (auto& [id, march] : moment.realm.Marches)
        if (march.HomeID == holding.ID)
        {
            march.HomeID = primary.ID;
            // If the march set out from `holding`, it will return to the primary town.
            if (march.From == holding.Place)
                march.From = primary.Place;
        }
    for (auto& [type, art] : owner.Arts)
        if (art.HoldingID == holding.ID)
            art.HoldingID = primary.ID;
    Vacate(moment, holding);
    moment.realm.Holdings.erase(int64_t(holding.ID));
    // Make the client read what the primary town has received.
    Alert(moment, owner.ID);
}

void LeaveCorps(Holding& home, int64_t hiredID)
{
    for (auto& [id, corps] : home.Corps)
    {
        std::erase_if(corps.Positions,
                      [&](const auto& position) { return corps.MasterID == hiredID || position.second == hiredID; });
        if (corps.MasterID == hiredID)
            corps.MasterID = NONE;
    }
}

Hero& Rehouse(Holding& from, int64_t hiredID, Holding& to)
{
    LeaveCorps(from, hiredID);
    return to.Heroes.insert(from.Heroes.extract(hiredID)).position->second;
}

void RehouseAll(const Seat& there, const std::vector<Hero*>& heroes)
{
    Holding& to = there.holding;
    // Move the corps before the heroes. A hero who moves leaves any corps that is still in the old home.
    for (const Hero* hero : heroes)
    {
        Holding& home = *there.realm.HomeOf(hero->ID);
        const Corps* corps = home.CorpsOf(hero->ID);
        if (&home == &to || !corps || corps->MasterID != hero->ID)
            continue;
        if (TakeIn(there, *corps))
            home.Corps.erase(int64_t(corps->ID));
        else
            TellOfDisbanding(there, *hero);
    }
    for (const Hero* hero : heroes)
        if (Holding& home = *there.realm.HomeOf(hero->ID); &home != &to)
            Rehouse(home, hero->ID, to);
    // A corps of this holding can't keep members who live elsewhere.
    for (auto& [id, corps] : to.Corps)
        std::erase_if(corps.Positions, [&](const auto& position) { return !to.Heroes.contains(position.second); });
}

Placer PlacerFrom(const Moment& moment, int64_t kingdomID)
{
    return [=](const Json& entry, Type kind, const Holding* home) -> std::optional<Place>
    {
        const int64_t near = home ? home->Place.KingdomID : kingdomID;
        const int world = entry.Has("World") ? entry["World"].AsInt() : WorldOf(near);
        if (kind >= Type::ArmyBaseCapital)
            return FreeLand(moment, BasesOf(world), kind, entry["Land"]);
        const int address = entry.Has("Kingdom") ? entry["Kingdom"].AsInt() : AddressOf(near);
        constexpr int ALL = WORLD_COUNT * KINGDOMS_IN_A_WORLD;
        for (int step = 0; step < ALL; ++step)
        {
            const int next = (world * KINGDOMS_IN_A_WORLD + address + step) % ALL;
            const int64_t id = KingdomID(next / KINGDOMS_IN_A_WORLD, next % KINGDOMS_IN_A_WORLD);
            if (const std::optional<Place> place = FreeLand(moment, id, kind, entry["Land"]))
                return place;
        }
        return std::nullopt;
    };
}
} // namespace LocalServer
