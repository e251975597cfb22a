// Adapts older save files to what the server stores now, and to tables that have changed since.

#include "LocalServer/Acts/Lords.h"

#include "LocalServer/Acts/Quests.h"
#include "LocalServer/Acts/Wealth.h"
#include "LocalServer/Realm/Map.h"
#include "LocalServer/Wire/Values.h"

#include <algorithm>

namespace LocalServer
{
namespace
{
// Removes the records whose keys no longer have a row in the table.
void KeepKnown(auto& records, const auto& rows)
{
    std::erase_if(records, [&](const auto& record) { return !rows.contains(record.first); });
}

void DropVanished(Holding& holding, const Book& book)
{
    const auto isUnknown = [&](const Item& item) { return !book.items.contains(item.ItemID); };
    for (Slot& slot : holding.Slots)
        if (!book.buildings.contains(slot.Building))
            slot = {slot.Ground};
    std::erase_if(holding.Heroes, [&](const auto& hero) { return !book.heroes.contains(hero.second.HeroID); });
    for (auto& [id, hero] : holding.Heroes)
    {
        KeepKnown(hero.Units, book.units);
        std::erase_if(hero.Items, isUnknown);
        std::erase_if(hero.Skills, [&](const Skill& skill) { return !book.skills.contains(skill.SkillID); });
    }
    std::erase_if(holding.Corps, [&](const auto& corps)
                  { return corps.second.MasterID != NONE && !holding.Heroes.contains(corps.second.MasterID); });
    for (auto& [id, corps] : holding.Corps)
        std::erase_if(corps.Positions, [&](const auto& position) { return !holding.Heroes.contains(position.second); });
    KeepKnown(holding.Units, book.units);
    KeepKnown(holding.Wounded, book.units);
    KeepKnown(holding.Drills, book.units);
    std::erase_if(holding.Items, isUnknown);
    std::erase_if(holding.TempleOffers, [&](int heroID) { return !book.heroes.contains(heroID); });
    std::erase_if(holding.Boosts, [&](const auto& boost) { return !book.shop.contains(boost.second.ShopItemID); });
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
        if (const QuestRow* quest = Find(book.Chapter<QuestBook>().quests, mission.QuestID);
            quest && ComesWeekly(quest->QuestType) && mission.CreatedTime.DayOfWeek() == MONDAY)
            mission.CreatedTime = mission.CreatedTime.AddDays(1);
}
} // namespace

void BringUpToDate(Realm& realm, const Book& book)
{
    for (auto& [id, holding] : realm.Holdings)
    {
        DropVanished(holding, book);
        if (Lord* owner = Find(realm.Lords, holding.OwnerID))
            PutRight(realm, holding, *owner, book);
    }
    for (auto& [id, lord] : realm.Lords)
    {
        KeepKnown(lord.Arts, book.arts);
        KeepKnown(lord.Collection, book.heroes);
        std::erase_if(lord.Boosts, [&](const auto& boost) { return !book.shop.contains(boost.second.ShopItemID); });
        const Transmission& pending = lord.Transmission;
        if (pending.IsPaid() && (!realm.HomeOf(pending.TargetID) || !realm.HomeOf(pending.GiverID)))
            lord.Transmission = {};
    }
    for (auto& [id, log] : realm.QuestLogs)
        MoveWeek(log, book);
    ForgetAddressees(realm);
}
} // namespace LocalServer
