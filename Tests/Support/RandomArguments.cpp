#include "Tests/Support/RandomArguments.h"

#include "LocalServer/Acts/Story.h"
#include "LocalServer/Formulas/Society.h"
#include "LocalServer/Formulas/Travel.h"
#include "LocalServer/Realm/Map.h"
#include "LocalServer/Rules/Shop/Goods.h"

namespace LocalServer
{
namespace
{
constexpr auto IS_UNDER_WAY = [](const auto& record) { return record.Work.IsRunning; };

// Chooses the records that the arguments of one request refer to. Most are the lord's own.
struct Subject
{
    Subject(const Seat& seat, Dice& dice) : seat(seat), dice(dice), guild(GuildOf(seat))
    {
        Realm& realm = seat.realm;
        holding = dice.OneIn(2)   ? &seat.holding
                  : dice.OneIn(2) ? &dice.Of(realm.Holdings).second
                                  : dice.Of(realm.HoldingsOf(seat.lord));
        ChooseLord();
        place = dice.OneIn(8)   ? dice.Of(BaseRows(seat.book)).first
                : dice.OneIn(4) ? Get(realm.Holdings, other->PrimaryID).Place
                : dice.OneIn(2) ? holding->Place
                                : Place{seat.holding.Place.KingdomID, dice.Below(LANDS_IN_A_KINGDOM)};
        ChooseHeroes(dice.OneIn(5) ? *holding : seat.holding);
        const Hero* hero = realm.FindHero(heroes.front());
        const std::vector<Item>& items = hero && dice.OneIn(2) ? hero->Items : seat.holding.Items;
        item = items.empty() ? Item() : dice.Of(items);
        const QuestLog* log = Find(realm.QuestLogs, guild && dice.OneIn(4) ? guild->ID : seat.lord.ID);
        const auto isOpen = [&](const Mission& mission)
        { return mission.Progress == QuestProgressType::Ordered || NextEventScene(seat.book, *log, mission); };
        if (log && !log->Missions.empty())
            mission = log->Missions.at(dice.KeyOf(log->Missions, isOpen));
    }

    // Chooses a corps, or some heroes of `home`, mostly idle ones. Chooses at least one ID, though that may be NONE.
    void ChooseHeroes(const Holding& home)
    {
        const Corps corps = dice.OneIn(2) && !home.Corps.empty() ? dice.Of(home.Corps).second : Corps();
        for (const auto& [position, id] : corps.Positions)
            heroes.push_back(id);
        for (const auto& [id, hero] : home.Heroes)
            if (corps.ID == NONE && dice.OneIn(3) && (hero.Post.Kind == PostKind::Idle || dice.OneIn(4)))
                heroes.push_back(id);
        // `home.Heroes` lacks the heroes who are posted here from other holdings.
        for (const Hero* hero : HeroesAt(seat, dice.Of({PostKind::Base, PostKind::Guest}), home.ID))
            if (dice.OneIn(2))
                heroes.push_back(hero->ID);
        if (corps.ID != NONE || heroes.empty())
            heroes.insert(heroes.begin(), corps.ID != NONE ? corps.MasterID : dice.KeyOf(home.Heroes));
    }

    // Chooses any lord, but often one from the family or guild of the lord who sends the request.
    void ChooseLord()
    {
        const auto isPlayer = [&](const Lord& lord)
        { return lord.ID != seat.lord.ID && !PersonaOf(seat, lord.ID).IsLocal(); };
        std::vector<int64_t> known = {dice.KeyOf(seat.realm.Lords), dice.KeyOf(seat.realm.Lords, isPlayer)};
        for (const auto& [id, tie] : seat.realm.FamilyTies)
            if (tie.FromID == seat.lord.ID || tie.ToID == seat.lord.ID)
                known.push_back(tie.FromID + tie.ToID - seat.lord.ID);
        if (guild)
            for (const int64_t id : {dice.KeyOf(guild->Members), dice.KeyOf(guild->Candidates)})
                known.push_back(id);
        other = Find(seat.realm.Lords, dice.Of(known));
        if (!other)
            other = &seat.lord;
    }

    const Seat& seat;
    Dice& dice;
    const Guild* guild;
    const Holding* holding = nullptr;
    Place place;
    std::vector<int64_t> heroes;
    const Lord* other = nullptr;
    Item item;
    Mission mission;
};

Json LandArguments(const Subject& about)
{
    Dice& dice = about.dice;
    const Holding& here = about.seat.holding;
    const auto busy = std::ranges::find_if(here.Slots, IS_UNDER_WAY);
    const int slot =
        busy != here.Slots.end() && dice.OneIn(2) ? int(busy - here.Slots.begin()) : dice.Below(here.Slots.size());
    const int building = dice.OneIn(2) && !here.Slots.empty() ? int(here.Slots[size_t(slot)].Building) : dice.Below(17);
    std::vector<int64_t> unitTypes = {dice.KeyOf(about.seat.book.units)};
    for (const int64_t type : {dice.KeyOf(here.Drills, IS_UNDER_WAY), dice.KeyOf(here.Units), dice.KeyOf(here.Wounded)})
        if (type != NONE)
            unitTypes.push_back(type);
    const int64_t unitType = dice.Of(unitTypes);
    const auto unitCount = [&] { return 1 + dice.Below(20); };
    return Json::Object(
        {{"KingdomID", about.place.KingdomID},
         {"KingdomLandID", about.place.LandID},
         {"TargetKingdomID", about.place.KingdomID},
         {"TargetKingdomLandID", about.place.LandID},
         {"KingdomAddress", AddressOf(about.place.KingdomID)},
         {"WorldID", dice.Below(WORLD_COUNT)},
         {"WorldAddress", dice.Below(WORLD_COUNT)},
         {"TerritoryID", dice.OneIn(3) ? NONE : about.holding->ID},
         {"TaxTerritoryID", about.holding->ID},
         {"RTerritoryID", about.other->PrimaryID},
         {"TerritoryName", "Sand Fort"},
         {"LandID", slot},
         {"LandIDList", std::vector{slot, about.place.LandID}},
         {"BuildingType", building},
         {"BuildingCount", 1 + dice.Below(2)},
         {"TechType",
          dice.OneIn(2) ? dice.KeyOf(about.seat.lord.Arts, IS_UNDER_WAY) : dice.KeyOf(about.seat.book.arts)},
         {"UnitType", unitType},
         {"UnitCount", unitCount()},
         {"DrillCount", unitCount()},
         {"HealingCount", unitCount()},
         {"ArmUnitList", Json::List({Json::Object({{"UnitType", unitType}, {"UnitCount", unitCount()}})})},
         {"NotifyType", dice.Below(5)},
         {"TaxRate", 0.01 * dice.Below(12)},
         {"RequestType", dice.Below(2)},
         {"Notice", "The south road opens today"},
         {"Message", "Settle where you like, and trade with all"}});
}

Json MarchArguments(const Subject& about)
{
    using enum KingdomActionType;
    Dice& dice = about.dice;
    Realm& realm = about.seat.realm;
    const auto load = [&] { return dice.OneIn(3) ? dice.Below(300) : 0; };
    const int64_t marchID =
        dice.KeyOf(realm.Marches, [&](const March& march) { return march.LordID == about.seat.lord.ID; });
    const auto comesHere = [&](const March& march)
    { return march.Type == Attack && !march.IsReturning && march.To == about.seat.holding.Place; };
    const int64_t attackID = dice.KeyOf(realm.Marches, comesHere);
    const KingdomActionType type =
        attackID != NONE && comesHere(realm.Marches.at(attackID)) && dice.OneIn(2)
            ? Intercept
            : dice.Of({Attack, Scouting, Convoy, Moving, Settlement, Dispatch, DispatchBack, Attack, TotalExploration,
                       BaseAttack, BaseScouting, BaseConvoy, BaseMoving});
    const int64_t armyID = dice.KeyOf(realm.HellArmies);
    const int64_t partyID = dice.KeyOf(realm.Explorations,
                                       [&](const auto& party) {
                                           return party.ShrineID == about.seat.holding.ID ||
                                                  std::ranges::count(party.InvitedIDs, about.seat.lord.ID);
                                       });
    return Json::Object({{"ActionType", int(type)},
                         {"ActionID", marchID},
                         {"Value", type == Intercept ? std::to_string(attackID) : "New Hope"},
                         {"GoldCount", load()},
                         {"FoodCount", load()},
                         {"WoodCount", load()},
                         {"IronCount", load()},
                         {"FuncType", dice.Below(6)},
                         {"FuncValues", Json::Object({{"ActionID", armyID}})},
                         {"ExplorationID", partyID},
                         {"HeroMasterFlag", dice.OneIn(2)},
                         {"ApproveFlag", !dice.OneIn(4)},
                         {"InviteUserIDList", std::vector{about.other->ID}}});
}

Json HeroArguments(const Subject& about)
{
    Dice& dice = about.dice;
    const Holding& here = about.seat.holding;
    const int64_t heroID =
        dice.OneIn(2) && !here.TempleOffers.empty() ? dice.Of(here.TempleOffers) : dice.KeyOf(about.seat.book.heroes);
    const auto isUnique = [](const Hero& hero) { return hero.Section == HeroSectionType::Unique; };
    const int64_t target = dice.KeyOf(here.Heroes, isUnique);
    const int64_t giver =
        dice.KeyOf(here.Heroes, [&](const Hero& hero)
                   { return !isUnique(hero) && hero.Post.Kind == PostKind::Idle && !here.CorpsOf(hero.ID); });
    Json positions = Json::List();
    for (size_t rank = 1; rank < std::min<size_t>(about.heroes.size(), 5); ++rank)
        positions.Add(Json::Object({{"PositionID", rank}, {"HiredID", about.heroes[rank]}}));
    return Json::Object({{"HiredID", about.heroes.front()},
                         {"HeroHiredIDList", about.heroes},
                         {"HiredIDList", about.heroes},
                         {"LordHeroHiredID", about.heroes.back()},
                         {"NewLordHeroHiredID", about.heroes.back()},
                         {"MasterHiredID", dice.OneIn(5) ? NONE : about.heroes.front()},
                         {"TransHiredID", giver},
                         {"TargetHiredID", target},
                         {"UnionHiredIDList", std::vector{giver}},
                         {"TransSlotID", dice.Below(8) - 1},
                         {"TargetSlotID", dice.Below(8) - 1},
                         {"HeroID", heroID},
                         {"TempleHero", heroID},
                         {"HireType", dice.Below(2)},
                         {"HealingType", dice.Below(2)},
                         {"UpdateType", dice.Below(2)},
                         {"HeroHealingID", dice.KeyOf(here.Healings)},
                         {"HeroDrillCount", 1 + dice.Below(2)},
                         {"PaymentType", dice.Below(2)},
                         {"LockType", dice.Below(2)},
                         {"SkillNotifyIDList", std::vector{dice.KeyOf(here.SkillNotices)}},
                         {"LordHeroGreeting", "Mind the geese."},
                         {"CorpsID", dice.OneIn(2) ? NONE : dice.KeyOf(here.Corps)},
                         {"CorpsFlagID", dice.Below(4)},
                         {"FormationID", dice.Below(4) - 1},
                         {"PositionList", positions},
                         {"DeployFlag", int(!dice.OneIn(4))}});
}

Json ItemArguments(const Subject& about)
{
    Dice& dice = about.dice;
    const Item& item = about.item;
    const int store = int(item.Store);
    const Json stack = Json::Object({{"ItemGainedID", item.ID}, {"ItemCount", 1 + dice.Below(size_t(item.Count))}});
    // The items in each store. About one item in eight is listed in a random store.
    std::map<ItemStoreType, Json> stores = {{ItemStoreType::Storage, Json::List()},
                                            {ItemStoreType::Equiped, Json::List()},
                                            {ItemStoreType::Inventory, Json::List()}};
    std::vector<Item> all = about.seat.holding.Items;
    if (const Hero* hero = about.seat.realm.FindHero(about.heroes.front()))
        all.insert(all.end(), hero->Items.begin(), hero->Items.end());
    for (const Item& one : all)
        stores[dice.OneIn(8) ? dice.Of(stores).first : one.Store].Add(
            Json::Object({{"ItemGainedID", one.ID},
                          {"SlotID", dice.OneIn(8) ? dice.Below(12) : one.Slot},
                          {"ItemCount", one.Count}}));
    return Json::Object({{"ItemGainedID", item.ID},
                         {"ItemGainedIDList", std::vector{item.ID}},
                         {"ItemCount", 1},
                         {"DeleteItemList", Json::List({stack})},
                         {"ConsumeType", store},
                         {"BreakType", store},
                         {"DeleteType", store},
                         {"EnchantType", dice.Below(2)},
                         {"ItemStorageList", stores[ItemStoreType::Storage]},
                         {"ItemList", stores[ItemStoreType::Equiped]},
                         {"InvenList", stores[ItemStoreType::Inventory]}});
}

Json SocialArguments(const Subject& about)
{
    Dice& dice = about.dice;
    Realm& realm = about.seat.realm;
    const Mailbox* box = Find(realm.Mailboxes, about.seat.lord.ID);
    const int64_t mailID = box ? dice.KeyOf(box->Mails) : NONE;
    const std::string channel = dice.Of({"K_" + std::to_string(about.place.KingdomID),
                                         "G_" + std::to_string(about.guild ? about.guild->ID : 0), std::string("C_0")});
    return Json::Object(
        {{"NickName", about.other->Name},
         {"TargetNickName", about.other->Name},
         {"TargetValue", about.other->Name},
         {"TargetType", dice.Below(3)},
         {"TargetUserID", about.other->ID},
         {"MemberUserID", about.other->ID},
         {"InviteeUserID", about.other->ID},
         {"BlockUserID", about.other->ID},
         {"RUserID", about.other->ID},
         {"RUserIDList", std::vector{about.other->ID}},
         {"CommentID", dice.KeyOf(realm.Comments)},
         {"MessageID", mailID},
         {"LogID", mailID},
         {"MessageIDList", std::vector{mailID}},
         {"MessageGroupType", dice.Below(3)},
         {"MessageType", dice.Below(3)},
         {"MessageTitle", "To the lord of the ford"},
         {"MessageContents", "Are the geese well?"},
         {"Contents", "Are the geese well?"},
         {"Country", "CN"},
         {"Email", "liu@shu.cn"},
         {"ChattingChannel", channel},
         {"ChattingReqList", Json::List({Json::Object({{"ChattingChannel", channel}, {"LastMessageID", 0}})})},
         {"LastMessageID", 0},
         {"PageIndex", dice.Below(3) - 1},
         {"CountPerPage", 10},
         {"RankType", dice.Below(10)}});
}

Json GuildArguments(const Subject& about)
{
    Dice& dice = about.dice;
    const Realm& realm = about.seat.realm;
    const auto knowsHim = [&](const Guild& guild) { return guild.Candidates.contains(about.seat.lord.ID); };
    const auto guildID = [&]
    { return about.guild && dice.OneIn(4) ? about.guild->ID : dice.KeyOf(realm.Guilds, knowsHim); };
    return Json::Object(
        {{"GuildID", guildID()},
         {"RGuildID", guildID()},
         {"SGuildID", guildID()},
         {"DGuildID", guildID()},
         {"TaxGuildID", guildID()},
         {"TargetGuildID", about.guild ? about.guild->ID : NONE},
         {"GuildName", "Oath " + std::to_string(dice.Below(9))},
         {"Description", "Traders and farmers"},
         {"MarkID", 1 + dice.Below(60)},
         {"AuthorityID", 1 + dice.Below(15)},
         {"AuthorityName", "Envoy"},
         {"JoinFlag", dice.Below(2)},
         {"DiplomacyType", dice.Below(8)},
         {"AllianceFlag", dice.Below(3)},
         {"ResetType", dice.Below(2)},
         {"UsingPeriod", 1 + dice.Below(9)},
         {"ResourceList",
          Json::List({Json::Object({{"ResourceType", dice.Below(7)}, {"ResourceCount", 1 + dice.Below(30)}})})}});
}

Json QuestArguments(const Subject& about)
{
    Dice& dice = about.dice;
    const QuestLog* log = Find(about.seat.realm.QuestLogs, about.seat.lord.ID);
    const SceneRow* scene = nullptr;
    if (log && log->Missions.contains(about.mission.ID))
        scene = NextEventScene(about.seat.book, *log, about.mission);
    return Json::Object({{"OrderedID", about.mission.ID},
                         {"QuestID", about.mission.QuestID},
                         {"ProgressType", dice.Below(5)},
                         {"SceneID", scene ? scene->SceneID : 0},
                         {"BranchNodeID", scene && !scene->BL.empty() ? dice.Of(scene->BL).ID : -1},
                         {"VisualNovelID", scene ? scene->SceneID / 100 : 1},
                         {"Type", dice.Below(4)},
                         {"Step", dice.Below(4)},
                         {"FBBoastID", dice.Below(10)}});
}

Json ShopArguments(const Subject& about)
{
    Dice& dice = about.dice;
    const ShopBook& shop = about.seat.book.Chapter<ShopBook>();
    const std::string name = "Liu " + std::to_string(dice.Below(99));
    const std::string symbol =
        Json::Object({{"MarkID", 2}, {"MarkColorID", 1}, {"FlagID", 102}, {"FlagColorID", 103}}).ToText();
    const auto exchange = [&]
    {
        return dice.KeyOf(shop.offers,
                          [](const OfferRow& offer) { return offer.ItemCategory == ShopItemCategory::Resource; });
    };
    const int64_t here = about.seat.holding.ID;
    const int64_t tradeID = dice.KeyOf(about.seat.realm.Caravans, [&](const Caravan& caravan)
                                       { return caravan.FromID == here || caravan.ToID == here; });
    return Json::Object({{"ShopItemID", dice.OneIn(5) ? dice.KeyOf(shop.products) : dice.KeyOf(shop.offers)},
                         {"ShopItemIDList", std::vector{exchange(), exchange()}},
                         {"StringValue", dice.OneIn(3) ? symbol : name},
                         {"ExtensionCount", dice.OneIn(3) ? 1 + dice.Below(7) : -1},
                         {"ProductID", dice.Of(shop.products).second.MarketItemID},
                         {"OrderID", "order " + std::to_string(dice.Below(100'000))},
                         {"TradeID", tradeID},
                         {"TradeGoldCount", std::max<int64_t>(1, about.seat.lord.TradeGold)}});
}

Json AccountArguments(const Subject& about)
{
    Dice& dice = about.dice;
    const std::string name = dice.Of<std::string>({"first", "second", "third"});
    // Most logins are a guest's, since checking a password is slow.
    return Json::Object({{"LangType", dice.Below(3)},
                         {"LoginType", dice.OneIn(20) ? dice.Below(7) : 0},
                         {"LoginID", name},
                         {"GameID", name},
                         {"AccessToken", "token"},
                         {"Password", "secret12"},
                         {"ServerType", 1}});
}

// If the lord has prepared the transfer of a property between two heroes, usually returns the arguments that complete
// this transfer.
Json TransmissionArguments(const Subject& about)
{
    const Transmission& pending = about.seat.lord.Transmission;
    return pending.GiverID == NONE || about.dice.OneIn(4) ? Json::Object()
                                                          : Json::Object({{"TargetHiredID", pending.TargetID},
                                                                          {"TargetSlotID", pending.TargetSlot},
                                                                          {"TransHiredID", pending.GiverID},
                                                                          {"TransSlotID", pending.GiverSlot}});
}

} // namespace

Json ArgumentsOf(const Seat& seat, Dice& dice)
{
    const Subject about(seat, dice);
    Json arguments = Json::Object();
    for (const auto topic : {LandArguments, MarchArguments, HeroArguments, TransmissionArguments, ItemArguments,
                             SocialArguments, GuildArguments, QuestArguments, ShopArguments, AccountArguments})
        arguments.Merge(topic(about));
    return arguments;
}

void Spoil(Json& arguments, Dice& dice)
{
    static const Json nonsense = Json::Parse(R"([null, -1, 0, 1, 999999, 9223372036854775807, -9223372036854775808, 0.5,
        -1.5e300, true, "", "x", "\"", "-1", [], {}, [-1, -1], [null, "x"], [{}], [[[]]]])")
                                     .value();
    const Json before = arguments;
    for (const Json::Member& member : before.Members())
        if (member.name != "LoginType" && dice.OneIn(4))
            arguments[member.name] = dice.Of(nonsense.Items());
}
} // namespace LocalServer
