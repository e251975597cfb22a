// Adapts older save files to what the server stores now, and to tables that have changed since.

#include "LocalServer/Acts/Lords.h"

#include "Engine/Core/Format.h"
#include "LocalServer/Acts/Quests.h"
#include "LocalServer/Acts/Wealth.h"
#include "LocalServer/Realm/Map.h"
#include "LocalServer/Wire/Values.h"

#include <algorithm>

namespace LocalServer
{
namespace
{
// The ID of the table row that a saved record belongs to. For units and technologies, it is the key of the saved map.
auto RowIDOf(const auto& record)
{
    if constexpr (requires { record.ItemID; })
        return record.ItemID;
    else if constexpr (requires { record.SkillID; })
        return record.SkillID;
    else if constexpr (requires { record.second.HeroID; })
        return record.second.HeroID;
    else if constexpr (requires { record.second.ShopItemID; })
        return record.second.ShopItemID;
    else if constexpr (requires { record.first; })
        return record.first;
    else
        return record;
}

// Removes from the corps the heroes that the holding no longer has.
void DropGoneHeroes(Holding& holding)
{
    std::erase_if(holding.Corps, [&](const auto& corps)
                  { return corps.second.MasterID != NONE && !holding.Heroes.contains(corps.second.MasterID); });
    for (auto& [id, corps] : holding.Corps)
        std::erase_if(corps.Positions, [&](const auto& position) { return !holding.Heroes.contains(position.second); });
}

// Removes what no longer has a row in the tables. Returns the missing rows.
std::set<std::string> DropVanished(Realm& realm, const Book& book)
{
    std::set<std::string> missing;
    const auto notIn = [&missing](const auto& rows, const char* key)
    {
        return [&missing, &rows = rows, key](const auto& record)
        {
            const bool isMissing = !rows.contains(RowIDOf(record));
            if (isMissing)
                missing.insert(Format("{0} {1}", key, RowIDOf(record)));
            return isMissing;
        };
    };
    const auto isNoBuilding = notIn(book.buildings, "BuildingType");
    const auto isNoArt = notIn(book.arts, "TechType");
    const auto isNoUnit = notIn(book.units, "ArmUnitType");
    const auto isNoHero = notIn(book.heroes, "HeroID");
    const auto isNoSkill = notIn(book.skills, "SkillID");
    const auto isNoItem = notIn(book.items, "ItemID");
    const auto isNoBoost = notIn(book.shop, "ShopItemID");
    const auto isNoMission = [&](const auto& entry)
    {
        const Mission& mission = entry.second;
        const bool isMissing = !book.Chapter<QuestBook>().FindRow(mission);
        if (isMissing)
            missing.insert(Format("MissionID {0} of QuestID {1}", mission.MissionID, mission.QuestID));
        return isMissing;
    };

    for (auto& [id, holding] : realm.Holdings)
    {
        for (Slot& slot : holding.Slots)
            if (slot.Building != BuildingType::None && isNoBuilding(slot.Building))
                slot = {slot.Ground};
        std::erase_if(holding.Heroes, isNoHero);
        DropGoneHeroes(holding);
        for (auto& [hiredID, hero] : holding.Heroes)
        {
            std::erase_if(hero.Units, isNoUnit);
            std::erase_if(hero.Items, isNoItem);
            std::erase_if(hero.Skills, isNoSkill);
        }
        std::erase_if(holding.Units, isNoUnit);
        std::erase_if(holding.Wounded, isNoUnit);
        std::erase_if(holding.Drills, isNoUnit);
        std::erase_if(holding.Items, isNoItem);
        std::erase_if(holding.TempleOffers, isNoHero);
        std::erase_if(holding.Boosts, isNoBoost);
    }
    for (auto& [id, lord] : realm.Lords)
    {
        std::erase_if(lord.Arts, isNoArt);
        std::erase_if(lord.Collection, isNoHero);
        std::erase_if(lord.Boosts, isNoBoost);
    }
    for (auto& [id, army] : realm.HellArmies)
        std::erase_if(army.Units, isNoUnit);
    for (auto& [id, log] : realm.QuestLogs)
        std::erase_if(log.Missions, isNoMission);
    return missing;
}

// Moves boosts from `holding` to `owner`, except those that count only for this holding. Some boosts that now count in
// all of the lord's holdings used to count only in one.
void MoveBoosts(Holding& holding, Lord& owner, const Book& book)
{
    for (const auto& [id, boost] : std::map(holding.Boosts))
    {
        if (book.shop.at(boost.ShopItemID).ItemRange == ShopItemRangeType::CurrTerritory)
            continue;
        holding.Boosts.erase(id);
        const auto own = std::ranges::find(owner.Boosts, boost.ShopItemID,
                                           [](const auto& entry) { return entry.second.ShopItemID; });
        if (own == owner.Boosts.end())
            owner.Boosts.emplace(id, boost);
        else if (boost.Term.IsRunning)
            own->second.Term.Seconds += boost.Term.Seconds;
        else
            own->second.Count += boost.Count;
    }
}

// In older save files a village may contain soldiers, who have no way to leave it. Moves them to the holding `home`.
// Mercenaries stay in the village.
void CallBackSoldiers(Holding& village, Holding& home, const Book& book)
{
    for (Units Holding::*units : {&Holding::Units, &Holding::Wounded})
        for (const auto& [type, count] : std::exchange(village.*units, {}))
            AddUnits((book.units.at(type).ArmCategory == ArmCategoryType::Mercenary ? village : home).*units, type,
                     count);
}

// Adapts one holding from an older save file to what the server stores now.
void PutRight(Realm& realm, Holding& holding, Lord& owner, const Book& book)
{
    const Persona* persona = Find(realm.Personas, owner.ID);
    const bool isLocals = persona && persona->IsLocal();
    // Older save files may still list the shield item as in use although the holding has given up its shield.
    if (!holding.Shield.IsRunning)
        DropShieldItem(holding, book);
    MoveBoosts(holding, owner, book);
    owner.TradeGold += std::exchange(holding.TradeGold, 0);
    if (holding.VisitorsLeave.IsNone() && !holding.TempleOffers.empty())
        holding.VisitorsLeave = owner.TempleRenewal;
    if (holding.IsVillage() && !isLocals)
        CallBackSoldiers(holding, Get(realm.Holdings, owner.PrimaryID), book);
    // In older save files all shrines of locals (lords whom the server plays) have the same name.
    if (holding.IsShrine() && isLocals)
        holding.NameValue = KingdomName(book, holding.Place.KingdomID);
}

// A letter to a whole guild or family has no `Addressee`. Older save files contain the name of the guild or the writer
// there, and this removes it.
void ForgetAddressees(Realm& realm)
{
    std::set<std::string> guilds;
    for (const auto& [id, guild] : realm.Guilds)
        guilds.insert(guild.Name);
    for (const auto& [id, lord] : realm.Lords)
        guilds.erase(lord.Name);
    for (auto& [id, box] : realm.Mailboxes)
        for (auto& [mailID, mail] : box.Mails)
            // `Sended` marks the writer's own copy of a letter. There, `Sender` says whom the letter was sent to.
            if (mail.Type == MessageType::Sended &&
                (guilds.contains(mail.Addressee) || mail.Sender != Quoted(mail.Addressee)))
                mail.Addressee.clear();
}

// Weeks used to begin on Mondays; now they begin on Tuesdays. The quests of a week that began on a Monday move to the
// next day.
void MoveWeek(QuestLog& log, const Book& book)
{
    constexpr int MONDAY = 1;
    for (auto& [id, mission] : log.Missions)
        if (ComesWeekly(QuestOf(book, mission).QuestType) && mission.CreatedTime.DayOfWeek() == MONDAY)
            mission.CreatedTime = mission.CreatedTime.AddDays(1);
}
} // namespace

std::set<std::string> BringUpToDate(Realm& realm, const Book& book)
{
    std::set<std::string> missing = DropVanished(realm, book);
    for (auto& [id, holding] : realm.Holdings)
        if (Lord* owner = Find(realm.Lords, holding.OwnerID))
            PutRight(realm, holding, *owner, book);
    for (auto& [id, lord] : realm.Lords)
    {
        const Transmission& pending = lord.Transmission;
        if (pending.IsPaid() && (!realm.HomeOf(pending.TargetID) || !realm.HomeOf(pending.GiverID)))
            lord.Transmission = {};
    }
    for (auto& [id, log] : realm.QuestLogs)
        MoveWeek(log, book);
    ForgetAddressees(realm);
    return missing;
}
} // namespace LocalServer
