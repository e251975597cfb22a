// Worlds that an earlier version saved, or whose tables have changed since.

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
// Drops the entries whose keys have no row.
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

// What once was bought for one town, and is now sold for all.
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

// Once a lord could move soldiers into his villages, but not out again.
void CallBackSoldiers(Holding& village, Holding& home, const Book& book)
{
    for (Units Holding::*units : {&Holding::Units, &Holding::Wounded})
        for (const auto& [type, count] : std::exchange(village.*units, {}))
            AddUnits((book.units.at(type).ArmCategory == ArmCategoryType::Mercenary ? village : home).*units, type,
                     count);
}

// What older worlds kept otherwise.
void PutRight(Realm& realm, Holding& holding, Lord& owner, const Book& book)
{
    const Persona* persona = Find(realm.Personas, owner.ID);
    const bool isLocals = persona && persona->IsLocal();
    // The item outlasted a shield that was given up.
    if (!holding.Shield.IsRunning)
        DropShieldItem(holding, book);
    MoveBoosts(holding, owner, book);
    owner.TradeGold += std::exchange(holding.TradeGold, 0);
    if (holding.VisitorsLeave.IsNone() && !holding.TempleOffers.empty())
        holding.VisitorsLeave = owner.TempleRenewal;
    if (holding.IsVillage() && !isLocals)
        CallBackSoldiers(holding, Get(realm.Holdings, owner.PrimaryID), book);
    // All the locals' shrines had one name.
    if (holding.IsShrine() && isLocals)
        holding.NameValue = KingdomName(book, holding.Place.KingdomID);
}

// The writer's copy of a letter to a whole guild once named the guild as the lord to answer, and that of one to a
// family the writer. A copy that names neither stays as it is: its lord may have another name by now.
void ForgetAddressees(Realm& realm)
{
    std::set<std::string> guilds;
    for (const auto& [id, guild] : realm.Guilds)
        guilds.insert(guild.Name);
    for (const auto& [id, lord] : realm.Lords)
        guilds.erase(lord.Name);
    for (auto& [id, box] : realm.Mailboxes)
        for (auto& [mailID, mail] : box.Mails)
            if (mail.Type == MessageType::Sended &&
                (guilds.contains(mail.Addressee) || mail.Sender != Quoted(mail.Addressee)))
                mail.Addressee.clear();
}

// Weeks once began on Mondays, and none does now. The quests of such a week pass to the one that begins the day after.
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
