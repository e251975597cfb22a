#include "LocalServer/Wire/Holdings.h"
#include "LocalServer/Acts/Wealth.h"
#include "LocalServer/Formulas/Economy.h"
#include "LocalServer/Formulas/Effects.h"
#include "LocalServer/Formulas/Travel.h"

namespace LocalServer
{
namespace
{
// Visits all of the lord's heroes, this holding's guests, and its governor, who may be another guild member's hero.
template <class Visit>
void ForKnownHeroes(const Seat& seat, Visit visit)
{
    for (const auto& [homeID, home] : seat.realm.Holdings)
        for (const auto& [id, hero] : home.Heroes)
        {
            const bool isGuest = hero.Post.Kind == PostKind::Guest && hero.Post.Target == seat.holding.ID;
            if (home.OwnerID == seat.lord.ID || isGuest || id == seat.holding.GovernorID)
                visit(home, hero);
        }
}

// The client expects an ID of the list entry under `entryKey`, and the ID of the item under "ItemGainedID". This server
// uses the item's ID for both.
Json ItemList(const std::vector<Item>& items, ItemStoreType store, const char* entryKey)
{
    Json rows = Json::List();
    for (const Item& item : items)
        if (item.Store == store)
            rows.Add(Json::Object(
                {{entryKey, item.ID}, {"ItemGainedID", item.ID}, {"SlotID", item.Slot}, {"ItemCount", item.Count}}));
    return rows;
}

Json CorpsRow(const Corps& corps)
{
    Json positions = Json::List();
    for (const auto& [position, hiredID] : corps.Positions)
        positions.Add(Json::Object({{"PositionID", position}, {"HiredID", hiredID}}));
    return Json::Object({{"CorpsID", corps.ID},
                         {"MasterHiredID", corps.MasterID},
                         {"CorpsFlagID", corps.Flag},
                         {"FormationID", int(corps.Formation)},
                         {"CreatedTime", TimeText(corps.Assigned)},
                         {"PositionList", positions}});
}

void WritePost(Json& reply, const std::string& prefix, const Hero* hero)
{
    reply[prefix + "HiredID"] = hero ? hero->ID : NONE;
    reply[prefix + "DeployTime"] = TimeText(hero ? hero->Post.Since : DateTime());
}
} // namespace

void WriteHero(Json& reply, const Holding& home, const Hero& hero)
{
    Json skills = Json::List();
    for (const Skill& skill : hero.Skills)
        skills.Add(Json::Object({{"HeroSkillID", skill.ID},
                                 {"SkillID", skill.SkillID},
                                 {"SlotID", skill.Slot},
                                 {"HeroLevel", skill.OpensAtLevel},
                                 {"SkillStartTime", TimeText(skill.Learned)}}));
    Write(reply, {{"HeroID", hero.HeroID},
                  {"HiredID", hero.ID},
                  {"UserID", home.OwnerID},
                  {"TerritoryID", home.ID},
                  {"HiredSection", int(hero.Section)},
                  {"HiredTime", TimeText(hero.Hired)},
                  {"ExpLockFlag", int(hero.IsExperienceLocked)},
                  {"DeleteLockFlag", int(hero.IsLocked)},
                  {"AllowEvolveFlag", int(hero.MayEvolve)},
                  {"SkillList", skills},
                  {"ArmUnitList", UnitList(hero.Units)}});
    WriteHeroStats(reply, hero);
    WriteHeroItems(reply, hero);
}

void WriteHeroStats(Json& reply, const Hero& hero)
{
    Write(reply, {{"Level", hero.Level}, {"ExpPoint", hero.Experience}, {"HitPoint", hero.HitPoints}});
    for (int stat = 0; stat < STAT_COUNT; ++stat)
        reply[NameOf(Stat(stat)) + "Plus"] = hero.Plus[stat];
}

void WriteHeroItems(Json& reply, const Hero& hero)
{
    reply["ItemList"] = ItemList(hero.Items, ItemStoreType::Equiped, "HeroItemID");
    reply["InvenList"] = ItemList(hero.Items, ItemStoreType::Inventory, "HeroInvenID");
}

void WriteHeroes(Json& reply, const Seat& seat)
{
    Json rows = Json::List();
    ForKnownHeroes(seat,
                   [&](const Holding& home, const Hero& hero)
                   {
                       Json& row = rows.Add(Json::Object());
                       WriteHero(row, home, hero);
                       // To the client, a hero at an army base belongs to the base, not to the home holding.
                       if (const Holding* base = BaseOf(seat, hero); base && home.OwnerID == seat.lord.ID)
                           row["TerritoryID"] = base->ID;
                   });
    reply["HeroList"] = std::move(rows);
}

void WriteItems(Json& reply, const Seat& seat)
{
    FillFreeSlots(seat);
    Json rows = Json::List();
    std::set<int64_t> told; // the IDs already in `rows`, since the parts of a split stack have the same ID
    const auto add = [&](const std::vector<Item>& items)
    {
        for (const Item& item : items)
            if (told.insert(item.ID).second)
                rows.Add(Json::Object({{"ItemGainedID", item.ID},
                                       {"ItemID", item.ItemID},
                                       {"EnchantValue", item.Enchant},
                                       {"ItemState", int(item.IsSeen)}}));
    };
    add(seat.holding.Items);
    ForKnownHeroes(seat, [&](const Holding&, const Hero& hero) { add(hero.Items); });
    reply["ItemGainedList"] = std::move(rows);
    reply["ItemStorageList"] = ItemList(seat.holding.Items, ItemStoreType::Storage, "ItemStorageID");
}

void WriteCorps(Json& reply, const Seat& seat)
{
    Json rows = Json::List();
    for (const auto& [id, corps] : seat.holding.Corps)
        rows.Add(CorpsRow(corps));
    // An army base has no corps of its own. List all of the lord's corps that are away from home instead.
    if (seat.holding.IsArmyBase())
        for (const Holding* home : seat.realm.HoldingsOf(seat.lord))
            for (const auto& [id, corps] : home->Corps)
                if (const Hero* master = Find(home->Heroes, corps.MasterID); master && !master->Post.IsAtHome())
                    rows.Add(CorpsRow(corps));
    reply["HeroCorpsList"] = std::move(rows);
}

void WriteGovernor(Json& reply, const Seat& seat)
{
    const Holding& holding = seat.holding;
    Write(reply, {{"LordHeroHiredID", holding.GovernorID},
                  {"LordHeroGreeting", holding.Greeting},
                  {"LordHeroUpdateTime", TimeText(holding.GovernorLockedUntil)},
                  {"DeployTime", TimeText(holding.GovernorSince)}});
}

void WriteHiringLines(Json& reply, const Seat& seat)
{
    reply["HiringHeroLineCount"] = HiringLines(seat);
}

void WritePosts(Json& reply, const Seat& seat)
{
    Json patrol = Json::List();
    for (const auto& [id, hero] : seat.holding.Heroes)
        if (hero.Post.Kind == PostKind::Patrol)
            WritePost(patrol.Add(Json::Object()), "", &hero);
    reply["PatrolList"] = std::move(patrol);
    WritePost(reply, "PatrolMaster", seat.holding.HeroAt(PostKind::PatrolMaster));
    WritePost(reply, "Training", seat.holding.HeroAt(PostKind::Training));
}

void WriteHealings(Json& reply, const Seat& seat)
{
    Json rows = Json::List();
    for (const auto& [id, healing] : seat.holding.Healings)
        rows.Add(Json::Object({{"HeroHealingID", id},
                               {"HeroID", healing.HeroID},
                               {"HealingStatus", StatusOf(healing.Work)},
                               {"HealingStartTime", TimeText(healing.Work.Start)},
                               {"HealingReqTime", healing.Work.Seconds}}));
    reply["HeroHealingList"] = std::move(rows);
}

void WriteTemple(Json& reply, const Seat& seat)
{
    Write(reply, {{"TempleHeroList", seat.holding.TempleOffers},
                  {"TempleHeroUpdateTime", TimeText(seat.holding.VisitorsLeave)},
                  {"TempleHeroUpdateCount", int(BoostCount(seat, ShopItemType::TempleHeroFreeUpdate))}});
}
} // namespace LocalServer
