#include "LocalServer/Wire/Lands.h"

#include "LocalServer/Formulas/Economy.h"
#include "LocalServer/Formulas/Society.h"
#include "LocalServer/Formulas/Travel.h"
#include "LocalServer/Wire/Pages.h"

namespace LocalServer
{
namespace
{
const Lord* OwnerOf(const Moment& moment, const Land& land)
{
    return land.holding ? &Get(moment.realm.Lords, land.holding->OwnerID) : nullptr;
}

// Writes the land where a march starts or ends. Each key begins with `prefix`, and some keys have other names than in
// `LandRow`.
void WriteEnd(Json& reply, const Seat& seat, const std::string& prefix, Place place)
{
    static const std::map<std::string, std::string> names = {{"LandID", "KingdomLandID"},
                                                             {"LandType", "KingdomLandType"},
                                                             {"LandNameValue", "KingdomLandNameValue"},
                                                             {"UserMarkID", "MarkID"},
                                                             {"UserMarkColorID", "MarkColorID"},
                                                             {"UserFlagID", "FlagID"},
                                                             {"UserFlagColorID", "FlagColorID"}};
    const Json land = LandRow(seat, LandAt(seat, place));
    for (const Json::Member& key : land.Members())
    {
        const std::string* name = Find(names, key.name);
        reply[prefix + (name ? *name : key.name)] = key.value;
    }
}

// To the client, a hell army is an attack that belongs to no lord.
Json HellArmyRow(const Seat& seat, const HellArmy& army)
{
    Json row;
    WriteMarch(row, seat,
               {.ID = army.ID,
                .Type = KingdomActionType::Attack,
                .From = {army.To.KingdomID, HELL_LAND},
                .To = army.To,
                .IsInactive = army.IsInactive,
                .Leg = army.Leg});
    row["Value"] = std::to_string(army.Scouts);
    row["HeroMasterID"] = seat.book.manage.GetInt("ShrineCorpsCallHeroID");
    return row;
}

bool Concerns(const Caravan& caravan, const Holding& holding)
{
    return caravan.FromID == holding.ID || caravan.ToID == holding.ID;
}

// A row for each hero of the realm who has a post of this kind and for whom `write` returns true.
template <class Write>
Json RowsOfPosts(const Moment& moment, PostKind kind, Write write)
{
    Json rows = Json::List();
    for (auto& [holdingID, home] : moment.realm.Holdings)
        for (const auto& [id, hero] : home.Heroes)
            if (Json row; hero.Post.Kind == kind && write(row, home, hero))
                rows.Add(std::move(row));
    return rows;
}
} // namespace

void WriteKingdomHeader(Json& reply, const Book& book, int64_t kingdomID)
{
    reply["WorldID"] = WorldOf(kingdomID);
    reply["WorldAddress"] = WorldOf(kingdomID);
    reply["KingdomID"] = kingdomID;
    reply["KingdomAddress"] = AddressOf(kingdomID);
    reply["KingdomNameValue"] = KingdomName(book, kingdomID);
}

void WritePlace(Json& reply, const Seat& seat)
{
    const Place place = seat.holding.Place;
    const Kingdom& kingdom = DecreesOf(seat, place.KingdomID);
    const Position position = PositionOf(seat.book, place);
    WriteKingdomHeader(reply, seat.book, place.KingdomID);
    reply["KingdomTaxRate"] = kingdom.TaxRate;
    reply["KingdomNotice"] = kingdom.Notice;
    reply["KingdomTaxRateUpdateTime"] = TimeText(kingdom.TaxRateTime);
    reply["ArmyBaseTaxRateUpdateTime"] = TimeText(DecreesOf(seat, BasesOf(WorldOf(place.KingdomID))).TaxRateTime);
    reply["KingdomLandID"] = place.LandID;
    reply["KingdomLandAddrX"] = position.x;
    reply["KingdomLandAddrY"] = position.y;
}

void WriteLand(Json& reply, const Seat& seat, const Land& land)
{
    const Holding* holding = land.holding;
    const Lord* owner = OwnerOf(seat, land);
    const Guild* guild = owner ? GuildOf(seat, owner->ID) : nullptr;
    const Hero* governor = holding ? seat.realm.FindHero(holding->GovernorID) : nullptr;
    const Symbol symbol = owner ? owner->Symbol : Symbol{-1, -1, -1, -1};
    const Position position = PositionOf(seat.book, land.place);
    WriteKingdomHeader(reply, seat.book, land.place.KingdomID);
    WriteGuildBadge(reply, seat, guild);
    WriteRenown(reply, seat.book, owner ? *owner : Lord());
    reply["LandID"] = land.place.LandID;
    reply["LandType"] = int(land.type);
    reply["LandNameValue"] = LandName(seat.book, land);
    reply["AddrX"] = position.x;
    reply["AddrY"] = position.y;
    const Task& state = land.lifetime.IsRunning ? land.lifetime : land.closed;
    reply["LandState"] = int(state.IsRunning ? KingdomLandState::Abnormal : KingdomLandState::Normal);
    reply["StateStartTime"] = TimeText(state.Start);
    reply["StateDurationTime"] = state.Seconds;
    reply["Value1"] = land.attacksLeft;
    reply["TerritoryID"] = holding ? holding->ID : land.IsArmyBase() ? BaseID(land.place) : NONE;
    reply["TerritoryNameValue"] = KnownName(seat.book, land);
    reply["OccupyStartTime"] = TimeText(holding ? holding->Occupied : DateTime());
    reply["LordHeroID"] = governor ? governor->HeroID : -1;
    reply["UserID"] = owner ? owner->ID : NONE;
    reply["UserNickName"] = owner ? owner->Name : "";
    reply["UserMarkID"] = symbol.MarkID;
    reply["UserMarkColorID"] = symbol.MarkColorID;
    reply["UserFlagID"] = symbol.FlagID;
    reply["UserFlagColorID"] = symbol.FlagColorID;
    reply["FamilyState"] = int(owner ? FamilyStateOf(seat, seat.lord.ID, owner->ID) : FamilyState::None);
    reply["GuildBuildingType"] = guild ? StatueOf(*guild) : -1;
}

Json LandRow(const Seat& seat, const Land& land)
{
    Json row;
    WriteLand(row, seat, land);
    return row;
}

void WriteGuildBadge(Json& reply, const Moment& moment, const Guild* guild)
{
    reply["GuildID"] = guild ? guild->ID : NONE;
    reply["GuildName"] = guild ? guild->Name : "";
    reply["GuildMarkID"] = guild ? guild->MarkID : -1;
    reply["GuildBankruptcyState"] = int(guild && IsBankrupt(moment, *guild));
}

void WriteRenown(Json& reply, const Book& book, const Lord& lord)
{
    reply["VIPPoint"] = CountOf(lord.Purse, Resource::VIPPoint);
    reply["ReputationValue"] = CountOf(lord.Purse, Resource::Reputation);
    reply["ReputationNameFmID"] = ReputationTitle(book, lord);
}

void WriteBaseLand(Json& reply, const Seat& seat, const Land& land, const Ranking& guilds)
{
    WriteLand(reply, seat, land);
    const Lord* owner = OwnerOf(seat, land);
    const Guild* guild = owner ? GuildOf(seat, owner->ID) : nullptr;
    for (const std::string key : {"MarkID", "MarkColorID", "FlagID", "FlagColorID"})
        reply["Lord" + key] = reply.GetInt("User" + key);
    reply["LordUserNickName"] = owner ? owner->Name : "";
    reply["GuildRanking"] = guild ? guilds.PlaceOf(guild->ID) : 0;
    reply["GuildPositionFmID"] = OfficeOf(guild, owner ? owner->ID : NONE);
    reply["OccupiedPct"] = owner ? 100 : 0;

    // Only those who may enter the army base know its strength.
    const bool isOurs = owner && MayEnter(seat, seat.lord.ID, *land.holding);
    int64_t units = isOurs ? TotalOf(land.holding->Units) : 0;
    int corpsFlag = -1;
    bool hasOwnHero = false;
    std::set<int64_t> corpsIDs;
    for (const Hero* hero : isOurs ? HeroesAt(seat, PostKind::Base, land.holding->ID) : std::vector<Hero*>())
    {
        const Holding& home = *seat.realm.HomeOf(hero->ID);
        units += TotalOf(hero->Units);
        hasOwnHero |= home.OwnerID == seat.lord.ID;
        if (const Corps* corps = home.CorpsOf(hero->ID))
        {
            corpsIDs.insert(corps->ID);
            corpsFlag = hero->ID == land.holding->GovernorID ? corps->Flag : corpsFlag;
        }
    }
    reply["UnitCount"] = units;
    reply["CorpsCount"] = corpsIDs.size();
    reply["LordCorpsFlagID"] = corpsFlag;
    reply["FoodCount"] = isOurs ? AmountOf(seat.At(*land.holding), Resource::Food) : 0.0;
    reply["HeroInBaseFlag"] = int(hasOwnHero);
}

void WriteCapitals(Json& reply, const Moment& moment)
{
    Json capitals = Json::Object();
    for (const auto& [world, region] : moment.realm.Regions)
        capitals[std::to_string(world)] = Json::Object({{"Prosperity", region.Prosperity}});
    reply["AllCapitalProsperity"] = std::move(capitals);
}

void WriteMarches(Json& reply, const Seat& seat)
{
    const std::set<Place> ownPlaces = OwnPlaces(seat);
    for (const char* key : {"ActionIDList", "ActionList", "EnemyActionIDList", "ActionEnemyList"})
        reply[key] = Json::List();
    for (const auto& [id, march] : seat.realm.Marches)
    {
        const bool isOwn = march.LordID == seat.lord.ID;
        if (!isOwn && (march.IsReturning || !ownPlaces.contains(march.To)))
            continue;
        Json row;
        WriteMarch(row, seat, march);
        reply[isOwn ? "ActionIDList" : "EnemyActionIDList"].Add(id);
        reply[isOwn ? "ActionList" : "ActionEnemyList"].Add(std::move(row));
    }
    for (const auto& [id, army] : seat.realm.HellArmies)
        if (ownPlaces.contains(army.To) && !LandAt(seat, army.To).holding->WasTakenAfter(army.Leg.Start))
        {
            reply["EnemyActionIDList"].Add(id);
            reply["ActionEnemyList"].Add(HellArmyRow(seat, army));
        }
}

void WriteMarch(Json& reply, const Seat& seat, const March& march)
{
    const bool isOwn = march.LordID == seat.lord.ID;
    const std::vector<Hero*> heroes = HeroesOf(seat, march);
    const Holding* home = Find(seat.realm.Holdings, march.HomeID);
    const Corps* corps = home ? home->CorpsOf(march.LeaderID) : nullptr;
    reply["ActionID"] = march.ID;
    reply["ActionType"] = int(march.Type);
    reply["ActionFlag"] = int(march.IsReturning ? KingdomActionFlag::Incoming : KingdomActionFlag::Outgoing);
    reply["SubActionID"] = march.OpponentID;
    reply["InactiveFlag"] = int(march.IsInactive);
    reply["StartTime"] = TimeText(march.Leg.Start);
    reply["ReqTime"] = march.Leg.Seconds;
    reply["RemainingReqTime"] = march.SecondsBeyond;
    reply["Value"] = "0";
    reply["HeroMasterID"] = heroes.empty() ? -1 : heroes.front()->HeroID;
    reply["CorpsFlagID"] = corps ? corps->Flag : -1;
    // The player can't see the load of another lord's march, nor its heroes except the leader.
    reply["CorpsHeroList"] = isOwn ? ListOf(heroes, [](const Hero* hero) { return hero->ID; }) : Json::List();
    for (const Resource resource : CARGO)
        reply[NameOf(resource) + "Count"] = isOwn ? CountOf(march.Load, resource) : 0;
    WriteEnd(reply, seat, "S_", march.From);
    WriteEnd(reply, seat, "T_", march.To);
}

void WriteTrades(Json& reply, const Seat& seat)
{
    Json rows = Json::List();
    for (const auto& [id, caravan] : seat.realm.Caravans)
        if (Concerns(caravan, seat.holding))
            rows.Add(Json::Object({{"TradeID", id},
                                   {"STerritoryID", caravan.FromID},
                                   {"RTerritoryID", caravan.ToID},
                                   {"TradeStatus", int(caravan.IsAccepted)},
                                   {"TradeStartTime", TimeText(caravan.Term.Start)},
                                   {"TradeDurationTime", caravan.Term.Seconds}}));
    reply["TradeList"] = std::move(rows);
}

std::vector<Caravan*> WaitingCaravans(const Seat& seat)
{
    std::vector<Caravan*> waiting;
    for (auto& [id, caravan] : seat.realm.Caravans)
        if (caravan.ToID == seat.holding.ID && !caravan.IsAccepted)
            waiting.push_back(&caravan);
    return waiting;
}

int OpenTradeCount(const Seat& seat)
{
    if (!seat.holding.IsTown() || !seat.lord.IsReal)
        return 0;
    return int(std::ranges::count_if(NeighborsOf(seat), [&](const Holding* town)
                                     { return !CaravanBetween(seat, seat.holding.ID, town->ID); }));
}

void WriteGuests(Json& reply, const Seat& seat)
{
    reply["HeroDispatchList"] =
        RowsOfPosts(seat, PostKind::Guest,
                    [&](Json& row, Holding& home, const Hero& hero)
                    {
                        const bool isFromHere = home.ID == seat.holding.ID;
                        if (!isFromHere && hero.Post.Target != seat.holding.ID)
                            return false;
                        // For a hero from here, write the holding where the hero is a guest. For a guest from
                        // elsewhere, write the guest's home.
                        WriteLand(row, seat, LandOf(isFromHere ? Get(seat.realm.Holdings, hero.Post.Target) : home));
                        const Corps* corps = home.CorpsOf(hero.ID);
                        row["DispatchID"] = hero.ID;
                        row["HiredID"] = hero.ID;
                        row["TargetTerritoryID"] = hero.Post.Target;
                        row["DispatchTime"] = TimeText(hero.Post.Since);
                        row["CorpsID"] = corps ? corps->ID : NONE;
                        row["CorpsFlagID"] = corps ? corps->Flag : -1;
                        row["CorpsMasterFlag"] = int(corps && corps->MasterID == hero.ID);
                        return true;
                    });
}

void WriteExplorers(Json& reply, const Seat& seat)
{
    reply["HeroShrineExpList"] =
        RowsOfPosts(seat, PostKind::Exploration,
                    [&](Json& row, const Holding& home, const Hero& hero)
                    {
                        const Exploration* party = Find(seat.realm.Explorations, hero.Post.Target);
                        if (!party || home.OwnerID != seat.lord.ID)
                            return false;
                        WriteLand(row, seat, LandOf(Get(seat.realm.Holdings, party->ShrineID)));
                        row["ExplorationID"] = party->ID;
                        row["HeroHiredID"] = hero.ID;
                        row["EndTime"] = TimeText(party->StartTime.IsNone() ? DateTime() : party->EndTime);
                        row["ExplorationStatus"] = int(party->Status);
                        return true;
                    });
}

Json HeroesInBases(const Seat& seat)
{
    return RowsOfPosts(seat, PostKind::Base,
                       [&](Json& row, const Holding& home, const Hero& hero)
                       {
                           if (home.OwnerID != seat.lord.ID)
                               return false;
                           const Land base = LandOf(Get(seat.realm.Holdings, hero.Post.Target));
                           WriteKingdomHeader(row, seat.book, base.place.KingdomID);
                           row["HeroHiredID"] = hero.ID;
                           row["TerritoryID"] = base.holding->ID;
                           row["LandID"] = base.place.LandID;
                           row["LandType"] = int(base.type);
                           row["LandNameFmID"] = LandName(seat.book, base);
                           row["ArmyBaseCapitalNameFmID"] = KingdomName(seat.book, base.place.KingdomID);
                           return true;
                       });
}
} // namespace LocalServer
