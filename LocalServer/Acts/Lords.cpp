#include "LocalServer/Acts/Lords.h"

#include "Engine/Core/Format.h"
#include "Engine/Core/Text.h"
#include "Engine/Data/JsonRecord.h"
#include "LocalServer/Acts/Heroes.h"
#include "LocalServer/Acts/Wealth.h"
#include "LocalServer/DataFiles.h"
#include "LocalServer/Formulas/Combat.h"
#include "LocalServer/Formulas/Economy.h"
#include "LocalServer/Formulas/Society.h"
#include "LocalServer/Realm/Found.h"
#include "LocalServer/Realm/Map.h"
#include "LocalServer/Wire/Values.h"

#include <algorithm>

namespace LocalServer
{
namespace
{
template <class Key>
std::map<Key, int64_t> Counts(const Json& counts)
{
    return FromJson<std::map<Key, int64_t>>(counts);
}

// The row with this ID in a table. Throws JsonError if there is none: a file in Data/ names what has been deleted from
// the table.
template <class Rows>
const auto& RowOf(const Rows& rows, const char* key, const typename Rows::key_type& id)
{
    const auto row = rows.find(id);
    if (row == rows.end())
        throw JsonError(Format("no table has {0} {1}", key, id));
    return row->second;
}

// The slot with this building. If there is none, the building gets the first empty slot with suitable ground.
Slot& SlotFor(const Book& book, Holding& holding, BuildingType building)
{
    if (Slot* slot = holding.SlotOf(building))
        return *slot;
    const TerritoryLandType ground = RowOf(book.buildings, "BuildingType", building).LandType;
    for (Slot& slot : holding.Slots)
        if (slot.Building == BuildingType::None && slot.Ground == ground)
        {
            slot.Building = building;
            return slot;
        }
    throw JsonError("there is no room for the " + NameOf(building));
}

// A task that is already running: `progress` is the share of its time that has passed.
Task Begun(DateTime now, int64_t seconds, double progress)
{
    return Task::From(now.AddSeconds(-double(int64_t(double(seconds) * progress))), seconds);
}

Hero& HeroOf(const std::vector<Holding*>& homes, const Json& heroID)
{
    for (Holding* home : homes)
        for (auto& [id, hero] : home->Heroes)
            if (hero.HeroID == heroID.AsInt())
                return hero;
    throw JsonError("the hero " + heroID.ToText() + " is not in " + homes.front()->NameValue);
}

Hero& HeroOf(Holding& holding, const Json& heroID)
{
    return HeroOf({&holding}, heroID);
}

void Equip(const Seat& seat, Hero& hero, int itemID, int enchant)
{
    const std::vector<HeroRow::ItemSlot>& slots = Get(seat.book.heroes, hero.HeroID).ItemList;
    const auto slot =
        std::ranges::find(slots, RowOf(seat.book.items, "ItemID", itemID).ItemType, &HeroRow::ItemSlot::ItemType);
    if (slot == slots.end())
        throw JsonError("the hero " + std::to_string(hero.HeroID) + " can't wear " + std::to_string(itemID));
    hero.Items.push_back({seat.NewID(), itemID, 1, enchant, ItemStoreType::Equiped, slot->SlotID, true});
}

Post PostOf(const Seat& seat, const std::string& name)
{
    if (const std::optional<PostKind> kind = ValueOf<PostKind>(name))
        return {.Kind = *kind, .Since = seat.now};
    const Slot* slot = seat.holding.SlotOf(ByName<BuildingType>(name));
    if (!slot)
        throw JsonError("there is no " + name + " to be posted in");
    return {PostKind::Building, slot - seat.holding.Slots.data(), seat.now};
}

void AddHero(const Seat& seat, const Json& entry)
{
    const HeroRow& row = RowOf(seat.book.heroes, "HeroID", entry.GetInt("Hero"));
    Hero& hero = Hire(seat, entry.GetInt("Hero"), SectionOf(row), entry["Level"].AsInt());
    hero.Experience = int64_t(entry["Progress"].AsDouble() * double(ExperienceNeeded(row, hero.Level)));
    hero.IsLocked = entry["Locked"].AsBool();
    hero.Units = Counts<int>(entry["Units"]);
    for (const auto& [itemID, enchant] : Counts<int>(entry["Wears"]))
        Equip(seat, hero, itemID, int(enchant));
    for (const auto& [itemID, count] : Counts<int>(entry["Carries"]))
        hero.Items.push_back({seat.NewID(), itemID, int(count), 0, ItemStoreType::Inventory,
                              FreeSlot(hero.Items, ItemStoreType::Inventory), true});
    if (entry.Has("Post"))
        hero.Post = PostOf(seat, entry.GetString("Post"));
    if (seat.holding.GovernorID == NONE)
        seat.holding.GovernorID = hero.ID;
    hero.HitPoints = int(double(ValuesOf(seat, hero).hitPoints) * (1 - entry["Wounds"].AsDouble()));
}

void AddCorps(const Seat& seat, const Json& entry)
{
    Hero& master = HeroOf(seat.holding, entry.GetValue("Master"));
    Corps corps{.ID = seat.NewID(),
                .MasterID = master.ID,
                .Flag = int(seat.holding.Corps.size()),
                .Formation = ByName<HeroFormation>(entry.GetString("Formation")),
                .Assigned = seat.now.AddDays(-1)};
    for (const Json& heroID : entry["Heroes"].Items())
    {
        Hero& member = HeroOf(seat.holding, heroID);
        corps.Positions.emplace(int(corps.Positions.size()), member.ID);
        // The commander leads the units of all members, as in a corps that a player forms.
        AddUnits(master.Units, std::exchange(member.Units, {}));
    }
    seat.holding.Corps[corps.ID] = corps;
}

void StartWorks(const Seat& seat, const Json& entry)
{
    for (const auto& [building, progress] : FromJson<std::map<BuildingType, double>>(entry["Constructing"]))
    {
        Slot& slot = SlotFor(seat.book, seat.holding, building);
        const LevelRow& level = Get(Get(seat.book.buildings, building).Levels, slot.Level + 1);
        slot.Work = Begun(seat.now, ConstructionSeconds(seat, level), progress);
        ++slot.Level;
    }
    for (const auto& [type, progress] : FromJson<std::map<TechnologyType, double>>(entry["Studying"]))
    {
        Art& art = seat.lord.Arts[type];
        art.Work =
            Begun(seat.now, ResearchSeconds(seat, RowOf(seat.book.arts, "TechType", type), art.Level + 1), progress);
        art.HoldingID = seat.holding.ID;
        ++art.Level;
    }
    for (const auto& [type, count] : Counts<int>(entry["Drilling"]))
        seat.holding.Drills[type] = {
            count, Begun(seat.now, DrillSeconds(seat, RowOf(seat.book.units, "ArmUnitType", type), count), 0.25)};
}

// Moves heroes of the lord's other holdings into an army base. The first of them governs it.
void Garrison(const Seat& seat, const Json& heroIDs)
{
    for (const Json& heroID : heroIDs.Items())
    {
        Hero& hero = HeroOf(seat.realm.HoldingsOf(seat.lord), heroID);
        hero.Post = {PostKind::Base, seat.holding.ID, seat.now};
        if (seat.holding.GovernorID == NONE)
            seat.holding.GovernorID = hero.ID;
    }
}

void Furnish(const Seat& seat, const Json& entry)
{
    Holding& holding = seat.holding;
    for (const auto& [building, level] : Counts<BuildingType>(entry["Buildings"]))
        SlotFor(seat.book, holding, building).Level = int(level);
    for (const Json& hero : entry["Heroes"].Items())
        AddHero(seat, hero);
    for (const Json& corps : entry["Corps"].Items())
        AddCorps(seat, corps);
    Garrison(seat, entry["Garrison"]);
    holding.GovernorSince = seat.now;
    holding.Greeting = entry["Greeting"].AsString();
    holding.Units = Counts<int>(entry["Units"]);
    holding.Wounded = Counts<int>(entry["Wounded"]);
    seat.lord.TradeGold += entry["TradeGold"].AsLong();
    if (const int64_t hours = entry["ShieldHours"].AsLong(); hours > 0)
        holding.Shield = Task::From(seat.now, hours * 3600);
    for (const auto& [resource, count] : Counts<Resource>(entry["Stocks"]))
        Grant(seat, resource, double(count));
    for (const auto& [itemID, count] : Counts<int>(entry["Items"]))
        GrantItem(seat, itemID, count);
    for (const auto& [shopItemID, times] : Counts<int>(entry["Boosts"]))
        GrantBoost(seat, shopItemID, times);
    StartWorks(seat, entry);
}
} // namespace

Holding& FoundHolding(const Moment& moment, Lord& lord, KingdomLandType kind, Place place, std::string nameValue)
{
    using enum TerritoryLandType;
    // The ID of an army base is computed from its land. Call `NewID` anyway: otherwise all later IDs would change, and
    // so would the random numbers that the scripts in Tests/Roads rely on.
    const int64_t drawn = moment.NewID();
    const int64_t id = IsOfBases(place.KingdomID) ? BaseID(place) : drawn;
    Holding& holding = moment.realm.Holdings[id] = {.ID = id,
                                                    .OwnerID = lord.ID,
                                                    .Kind = kind,
                                                    .Place = place,
                                                    .NameValue = std::move(nameValue),
                                                    .Occupied = moment.now};
    if (holding.IsTown())
    {
        for (const auto ground : {Grassland, Hill, Forest, Grassland, Grassland, Grassland, Grassland, Grassland,
                                  Grassland, Grassland, Ricefield, Grassland})
            holding.Slots.push_back({ground});
        SlotFor(moment.book, holding, BuildingType::Castle).Level = 1;
        holding.NextReport = moment.now.AddSeconds(moment.book.rules.GetDouble("ReportSeconds"));
    }
    if (holding.IsShrine())
    {
        using enum BuildingType;
        for (const BuildingType hall : {Shrine, HellGate, TaxOffice, Delphi, AngelHoly})
            holding.Slots.push_back({Grassland, hall, 1});
        // These three buildings also exist in towns, where players can raise their levels. In a shrine they can't, so
        // the buildings begin at a higher level.
        for (const BuildingType hall : {Temple, BarracksPrimary, BarracksSecondary})
            holding.Slots.push_back({Grassland, hall, int(moment.book.rules.GetLong("ShrineHallLevel"))});
    }
    if (lord.PrimaryID == NONE)
        lord.PrimaryID = lord.CurrentID = id;
    for (const Resource stock : STOCKS)
        holding.Stocks[stock].Time = moment.now;
    RenewRates(moment.At(holding));
    return holding;
}

void AddHolding(const Moment& moment, Lord& lord, const Json& entry, const Placer& placer)
{
    const auto kind = entry.Has("Kind") ? ByName<KingdomLandType>(entry.GetString("Kind")) : KingdomLandType::Territory;
    const std::optional<Place> place = placer(entry, kind, Find(moment.realm.Holdings, lord.PrimaryID));
    // Another lord, whose base is described by the new lord's file, may have sent the garrison's heroes elsewhere. Then
    // the other lord doesn't get this base.
    const std::vector<Holding*> homes = moment.realm.HoldingsOf(lord);
    const auto isAway = [&](const Json& heroID) { return !HeroOf(homes, heroID).Post.IsAtHome(); };
    if (!place || std::ranges::any_of(entry["Garrison"].Items(), isAway))
        return;
    // A shrine without a name in its entry is named after its kingdom, like a shrine that is conquered.
    const bool isNamed = entry.Has("Name") || kind != KingdomLandType::Shrine;
    const std::string name = isNamed ? Quoted(entry["Name"].AsString()) : KingdomName(moment.book, place->KingdomID);
    Furnish(moment.At(FoundHolding(moment, lord, kind, *place, name)), entry);
}

std::string FreeName(const Json& description, const std::function<bool(const std::string&)>& isTaken)
{
    const std::string name = description.GetString("Name");
    std::string free = name;
    for (const Json& other : description["OtherNames"].Items())
        if (isTaken(free))
            free = other.AsString();
    for (int number = 2; isTaken(free); ++number)
        free = name + std::to_string(number);
    return free;
}

Lord& MakeLord(const Moment& moment, const Json& description, const Placer& placer)
{
    const int64_t id = moment.NewID();
    Lord& lord = moment.realm.Lords[id] = {.ID = id, .IsReal = description["Real"].AsBool(), .LastLogin = moment.now};
    // Requests refer to lords by name, so no two lords may have the same name.
    lord.Name = description["Numbered"].AsBool()
                    ? description.GetString("Name") + std::to_string(id)
                    : FreeName(description, [&](const std::string& name) { return LordNamed(moment, name); });
    ReadJsonInto(description["Symbol"], lord.Symbol);
    lord.Purse = Counts<Resource>(description["Purse"]);
    for (const auto& [type, level] : Counts<TechnologyType>(description["Arts"]))
        lord.Arts[type].Level = int(level);
    for (const Json& heroID : description["Collected"].Items())
        lord.Collection[heroID.AsInt()] = 1;

    for (const Json& entry : description.GetList("Holdings"))
    {
        AddHolding(moment, lord, entry, placer);
        if (lord.PrimaryID == NONE)
            throw BadRequest("the realm has no room for " + lord.Name);
    }
    if (description.Has("Transmission"))
        lord.Transmission.TargetID = HeroOf(moment.At(lord).holding, description["Transmission"].GetValue("To")).ID;
    RenewRates(moment, lord);
    return lord;
}

void SetCountry(const Seat& seat, const std::string& country)
{
    if (country.size() == 2)
        seat.realm.Personas[seat.lord.ID].Country = Text::ToUpper(country);
}

void RemoveLord(const Seat& seat)
{
    const int64_t id = seat.lord.ID;
    ForgetLord(seat);
    std::erase_if(seat.realm.Holdings, [&](const auto& holding) { return holding.second.OwnerID == id; });
    seat.realm.Lords.erase(id);
}

bool IsFitName(const Book& book, const std::string& name, const std::string& kind)
{
    return Text::Length(name) >= book.manage.GetInt("MinChar" + kind) &&
           Text::Length(name) <= book.manage.GetInt("MaxChar" + kind) && IsQuotable(name);
}

bool IsFitSymbol(const Book& book, const Symbol& symbol)
{
    const auto has = [&](const std::string& what, int id, UserSymbolType part)
    {
        return std::ranges::any_of(book.manage.GetList("User" + what + "List"), [&](const Json& row)
                                   { return row.GetInt(what + "ID") == id && row.GetInt("SymbolType") == int(part); });
    };
    return has("Symbol", symbol.MarkID, UserSymbolType::Mark) && has("Symbol", symbol.FlagID, UserSymbolType::Flag) &&
           has("SymbolColor", symbol.MarkColorID, UserSymbolType::Mark) &&
           has("SymbolColor", symbol.FlagColorID, UserSymbolType::Flag);
}

Json DescriptionOf(const std::string& start)
{
    const bool isName = std::ranges::all_of(start, [](unsigned char letter) { return std::isalnum(letter) != 0; });
    const std::optional<Json> own = isName ? FindData("Data/Lords/" + start + ".json") : std::nullopt;
    if (!own)
        throw std::invalid_argument(start + " is no starting point of LocalServer/Data/Lords");
    Json description = own->Has("Like") ? DescriptionOf(own->GetString("Like")) : Json::Object();
    description.Merge(*own);
    return description;
}
} // namespace LocalServer
