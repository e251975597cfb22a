// The requests for the maps of a kingdom, of a world, and of a world's army bases.

#include "Project/Network/Http/Protocol/Maps.h"
#include "LocalServer/Formulas/Society.h"
#include "LocalServer/Formulas/Travel.h"
#include "LocalServer/Realm/Marching.h"
#include "LocalServer/Realm/Regions.h"
#include "LocalServer/Rules.h"
#include "LocalServer/Wire/Holdings.h"
#include "LocalServer/Wire/Lands.h"
#include "LocalServer/Wire/Pages.h"
#include "Project/Network/Http/Protocol/ArmyBases.h"

namespace LocalServer
{
namespace
{
void WriteDecrees(Json& reply, const Moment& moment, int64_t kingdomID)
{
    const Kingdom& kingdom = DecreesOf(moment, kingdomID);
    WriteKingdomHeader(reply, moment.book, kingdomID);
    reply["KingdomTaxRate"] = kingdom.TaxRate;
    reply["KingdomNotice"] = kingdom.Notice;
    reply["KingdomMessage"] = kingdom.MessageTerm.IsRunning ? kingdom.Message : "";
}

void WriteKingdom(Turn& turn, int64_t kingdomID)
{
    const Holding* shrine = LandAt(turn, {kingdomID, SHRINE_LAND}).holding;
    const Slot* gate = shrine ? shrine->SlotOf(BuildingType::HellGate) : nullptr;
    WriteDecrees(turn.reply, turn, kingdomID);
    turn.reply["HellgateBuildingLevel"] = gate ? gate->Level : 0;
    turn.reply["CapitalProsperity"] = RegionOf(turn, WorldOf(kingdomID)).Prosperity;
    for (int land = 0; land < LANDS_IN_A_KINGDOM; ++land)
        turn.reply["LandList"].Add(LandRow(turn, LandAt(turn, {kingdomID, land})));
    WriteMarches(turn.reply, turn);
}

void KingdomByID(Turn& turn)
{
    const int64_t kingdomID = turn.request.GetLong("KingdomID");
    // The ID may stand for army bases instead of a kingdom. Then reply with the kingdom of the lord's primary town.
    if (IsOfBases(kingdomID))
        return WriteKingdom(turn, AtHome(turn, turn.lord).holding.Place.KingdomID);
    if (!IsKingdom(kingdomID))
        throw BadRequest("no such kingdom");
    WriteKingdom(turn, kingdomID);
}

void KingdomByAddress(Turn& turn)
{
    using Result = KingdomAddrInfoCBData;
    const int64_t world = turn.request.GetLong("WorldAddress");
    const int64_t address = turn.request.GetLong("KingdomAddress");
    const bool exists = IsWorld(world) && address >= 0 && address < KINGDOMS_IN_A_WORLD;
    turn.reply["AddressResCode"] = exists ? Result::ADDRRES_SUCCESS : Result::ADDRRES_NOADDR;
    if (exists)
        WriteKingdom(turn, KingdomID(int(world), address));
}

void SomeLands(Turn& turn)
{
    const int64_t kingdomID = turn.request.GetLong("KingdomID");
    std::set<int> lands;
    for (const Json& land : turn.request.GetList("LandIDList"))
        if (IsLand(kingdomID, land.AsLong()))
            lands.insert(land.AsInt());
    turn.reply["LandList"] = ListOf(lands, [&](int land) { return LandRow(turn, LandAt(turn, {kingdomID, land})); });
}

void VillageInfo(Turn& turn)
{
    using Result = KingdomLandVilInfoCBData;
    const int64_t kingdomID = turn.request.GetLong("KingdomID");
    const int64_t landID = turn.request.GetLong("KingdomLandID");
    if (!IsLand(kingdomID, landID))
        throw BadRequest("no such land");
    const Land land = LandAt(turn, {kingdomID, int(landID)});
    const bool isOwn = land.holding && land.holding->OwnerID == turn.lord.ID;
    WriteLand(turn.reply, turn, land);
    turn.reply["InfoResCode"] = isOwn ? Result::VILINFO_MINE : Result::VILINFO_OTHERS;
    turn.reply["ArmUnitList"] = UnitList(isOwn ? land.holding->Units : Units());
}

// Copies values from a land's row to a summary that has other names for them.
void Rename(Json& summary, const Json& land, std::initializer_list<std::pair<const char*, const char*>> names)
{
    for (const auto& [to, from] : names)
        summary[to] = land[from];
}

Json KingdomRow(const Seat& seat, int64_t kingdomID)
{
    Json row = Json::Object({{"KingdomType", int(KingdomType::Real)}});
    WriteDecrees(row, seat, kingdomID);
    Rename(row, LandRow(seat, LandAt(seat, {kingdomID, SHRINE_LAND})),
           {{"ShrineNickName", "UserNickName"},
            {"ShrineMarkID", "UserMarkID"},
            {"ShrineMarkColorID", "UserMarkColorID"},
            {"ShrineFlagID", "UserFlagID"},
            {"ShrineFlagColorID", "UserFlagColorID"},
            {"ShrineGuildName", "GuildName"},
            {"ShrineGuildID", "GuildID"},
            {"ShrineGuildMarkID", "GuildMarkID"},
            {"ShrineGuildBankruptcyState", "GuildBankruptcyState"},
            {"ShrineLordHeroID", "LordHeroID"}});
    std::map<KingdomLandType, int> open;
    for (int index = 0; index < LANDS_IN_A_KINGDOM; ++index)
        if (const Land land = WildLandAt(seat, {kingdomID, index}); !land.closed.IsRunning)
            ++open[land.type];
    row["CrackCount"] = open[KingdomLandType::Crack];
    row["BigCrackCount"] = open[KingdomLandType::BigCrack];
    row["AbanTerrCount"] = open[KingdomLandType::AbandonTerritory];
    return row;
}

Json CapitalInfo(const Seat& seat, int world)
{
    const Kingdom& decrees = DecreesOf(seat, BasesOf(world));
    const Region region = RegionOf(seat, world);
    Json info = Json::Object({{"ArmyBaseTaxRate", decrees.TaxRate},
                              {"BaseNotice", decrees.Notice},
                              {"PeopleMind", region.PeopleMind},
                              {"PublicSecurity", region.PublicSecurity},
                              {"Prosperity", region.Prosperity}});
    Json land;
    WriteBaseLand(land, seat, LandAt(seat, CapitalOf(seat.book, world)), Ranking(seat, RankingType::Guild));
    Rename(info, land,
           {{"CapitalNameFmID", "LandNameValue"},
            {"LordUserHeroID", "LordHeroID"},
            {"LordUserPosition", "GuildPositionFmID"}});
    for (const char* key : {"LordMarkID", "LordMarkColorID", "LordFlagID", "LordFlagColorID", "GuildID", "GuildName",
                            "GuildMarkID", "LordUserNickName", "OccupiedPct"})
        info[key] = land[key];
    return info;
}

void WriteWorld(Turn& turn, int world)
{
    std::vector<int64_t> kingdoms;
    for (int address = 0; address < KINGDOMS_IN_A_WORLD; ++address)
        kingdoms.push_back(KingdomID(world, address));
    turn.reply["WorldID"] = world;
    turn.reply["WorldAddress"] = world;
    turn.reply["WorldName"] = "";
    turn.reply["TotalKingdomCount"] = KINGDOMS_IN_A_WORLD;
    turn.reply["KingdomList"] =
        ListOf(PageOf(kingdoms, turn.request.GetLong("PageIndex"), turn.request.GetLong("CountPerPage")),
               [&](int64_t id) { return KingdomRow(turn, id); });
    turn.reply["CapitalInfo"] = CapitalInfo(turn, world);
    WriteMarches(turn.reply, turn);
}

void WorldByID(Turn& turn)
{
    const int64_t world = turn.request.GetLong("WorldID");
    if (!IsWorld(world))
        throw BadRequest("no such world");
    WriteWorld(turn, int(world));
}

void WorldByAddress(Turn& turn)
{
    using Result = WorldAddrKingdomListCBData;
    const int64_t world = turn.request.GetLong("WorldAddress");
    turn.reply["AddressResCode"] = IsWorld(world) ? Result::ADDRRES_SUCCESS : Result::ADDRRES_NOADDR;
    if (IsWorld(world))
        WriteWorld(turn, int(world));
}

void ArmyBases(Turn& turn)
{
    using Result = ArmyBaseAddrInfoCBData;
    const int64_t world = turn.request.GetLong("WorldID");
    const bool isOne = turn.request.Has("TerritoryID");
    std::optional<Land> one;
    for (const auto& [place, row] : BaseRows(turn.book))
        if (isOne && BaseID(place) == turn.request.GetLong("TerritoryID"))
            one = LandAt(turn, place);
    const bool exists = IsWorld(world) && (!isOne || one);
    turn.reply["ArmyBaseInfoResCode"] = exists ? Result::ADDRRES_SUCCESS : Result::ADDRRES_FAIL;
    if (!exists)
        return;
    const Kingdom& decrees = DecreesOf(turn, BasesOf(int(world)));
    turn.reply["KingdomNotice"] = decrees.Notice;
    turn.reply["ArmyBaseTaxRate"] = decrees.TaxRate;
    turn.reply["ResourceDecrease"] = RoadLoss(turn, int(world));
    turn.reply["PublicSecurity"] = RegionOf(turn, int(world)).PublicSecurity;
    const Ranking guilds(turn, RankingType::Guild);
    if (one)
        return WriteBaseLand(turn.reply, turn, *one, guilds);
    for (const auto& [place, row] : BaseRows(turn.book))
        if (row.WorldID == world)
            WriteBaseLand(turn.reply["ArmyBaseList"].Add(Json::Object()), turn, LandAt(turn, place), guilds);
}

void OwnHeroesInBases(Turn& turn)
{
    turn.reply["BaseHeroResCode"] = ArmyBaseHeroInfoListCBData::INFO_SUCCESS;
    turn.reply["ArmyBaseHeroInfoList"] = HeroesInBases(turn);
}

void CurrentBase(Turn& turn)
{
    // Throw an error instead of replying with a result code, which the client may ignore.
    if (!turn.holding.IsArmyBase())
        throw BadRequest("he is at no army base");
    turn.reply["ArmyBaseInfoResCode"] = ArmyBaseInfoCBData::INFO_SUCCESS;
    WriteHolding(turn.reply, turn);
    WriteMarches(turn.reply, turn);
}

void OthersInBase(Turn& turn)
{
    using Result = ArmyBaseOtherUserCBData;
    const bool isBase = turn.holding.IsArmyBase();
    turn.reply["BaseOtherUserResCode"] = isBase ? Result::OTHERINFO_SUCCESS : Result::OTHERINFO_FAIL;
    turn.reply["LordHeroHiredID"] = isBase ? turn.holding.GovernorID : NONE;
    turn.reply["ArmyBaseOtherUserInfoList"] = Json::List();
    for (const Hero* hero : HeroesAt(turn, PostKind::Base, turn.holding.ID))
    {
        const Seat home = turn.At(*turn.realm.HomeOf(hero->ID));
        const Corps* corps = home.holding.CorpsOf(hero->ID);
        if (home.lord.ID != turn.lord.ID && MayCommand(turn, *hero))
            turn.reply["ArmyBaseOtherUserInfoList"].Add(Json::Object({{"HeroID", hero->HeroID},
                                                                      {"HeroLevel", hero->Level},
                                                                      {"HeroHiredID", hero->ID},
                                                                      {"UserNickName", home.lord.Name},
                                                                      {"CorpsID", corps ? corps->ID : NONE},
                                                                      {"CorpsFlagID", corps ? corps->Flag : -1},
                                                                      {"ArmUnitCount", TotalOf(hero->Units)},
                                                                      {"IsActionFlag", 0}}));
    }
}

const Rules RULES = {
    {KINGDOM_INFO, KingdomByID},           {KINGDOM_LAND_LIST, SomeLands},
    {KINGDOM_ADDR_INFO, KingdomByAddress}, {KINGDOM_LANDVIL_INFO, VillageInfo},
    {WORLD_KINGDOM_LIST, WorldByID},       {WORLD_ADDR_KINGDOM_LIST, WorldByAddress},
    {ARMY_BASE_ADDR_INFO, ArmyBases},      {ARMY_BASE_HERO_INFO_LIST, OwnHeroesInBases},
    {ARMY_BASE_INFO, CurrentBase},         {ARMY_BASE_OTHERUSER, OthersInBase},
};
} // namespace
} // namespace LocalServer
