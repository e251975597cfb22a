#include "Tests/Support/WorldFaults.h"

namespace LocalServer
{
namespace
{
class Inspection
{
public:
    explicit Inspection(Realm& realm) : m_Realm(realm)
    {
        for (const auto& [id, holding] : realm.Holdings)
            for (const auto& [heroID, hero] : holding.Heroes)
                Expect(m_Homes.emplace(heroID, id).second, "a champion with two homes", heroID);
    }

    std::vector<std::string> Faults()
    {
        InspectAll(m_Realm.Lords);
        InspectAll(m_Realm.Holdings);
        InspectAll(m_Realm.Marches);
        InspectAll(m_Realm.HellArmies);
        InspectAll(m_Realm.Caravans);
        InspectAll(m_Realm.Explorations);
        InspectAll(m_Realm.Guilds);
        InspectAll(m_Realm.Treaties);
        InspectAll(m_Realm.FamilyTies);
        InspectAll(m_Realm.Comments);
        InspectAll(m_Realm.Errands);
        for (const auto& [id, kingdom] : m_Realm.Kingdoms)
            for (const auto& [townID, gold] : kingdom.Taxes)
                Expect(gold >= 0 && m_Realm.Holdings.contains(townID), "the taxes of the town", townID);
        for (const auto& [key, channel] : m_Realm.Channels)
        {
            const int64_t number = key / int(ChattingChannel::Count);
            const auto letter = ChattingChannel(key % int(ChattingChannel::Count));
            Expect(letter != ChattingChannel::P || m_Realm.Lords.contains(number), "the channel of the lord", number);
            Expect(letter != ChattingChannel::G || m_Realm.Guilds.contains(number), "the channel of the guild", number);
            for (const ChatLine& line : channel.Lines)
                ExpectIn(m_Realm.Lords, line.LordID, "the speaker of the line", line.ID);
        }
        for (const auto& [id, persona] : m_Realm.Personas)
        {
            Expect(m_Realm.Lords.contains(id), "the persona", id);
            for (const auto& [otherID, acquaintance] : persona.Acquaintances)
                Expect(m_Realm.Lords.contains(otherID), "an acquaintance of", id);
        }
        for (const auto& [id, box] : m_Realm.Mailboxes)
        {
            Expect(m_Realm.Lords.contains(id), "the mailbox", id);
            for (const auto& [mailID, mail] : box.Mails)
                Inspect(mail);
        }
        for (const auto& [id, log] : m_Realm.QuestLogs)
            Expect(m_Realm.Lords.contains(id) || m_Realm.Guilds.contains(id), "the quest log", id);
        return std::move(m_Faults);
    }

private:
    void Expect(bool isSound, const char* what, int64_t id)
    {
        if (!isSound)
            m_Faults.push_back(std::string(what) + " " + std::to_string(id));
    }

    template <class Map>
    void ExpectIn(const Map& records, int64_t id, const char* what, int64_t whose)
    {
        Expect(id == NONE || records.contains(id), what, whose);
    }

    template <class Record>
    void InspectAll(const std::map<int64_t, Record>& records)
    {
        for (const auto& [id, record] : records)
        {
            Expect(id == record.ID, "the key of", id);
            Inspect(record);
        }
    }

    void Inspect(const Lord& lord)
    {
        const Holding* primary = Find(m_Realm.Holdings, lord.PrimaryID);
        Expect(primary && primary->IsTown() && primary->OwnerID == lord.ID, "the main town of", lord.ID);
        Expect(m_Realm.Holdings.contains(lord.CurrentID), "where he is:", lord.ID);
        for (const auto& [resource, count] : lord.Purse)
            Expect(count >= 0 || resource == Resource::Reputation, "the purse of", lord.ID);
        Expect(lord.TradeGold >= 0, "the trade posts of", lord.ID);
        for (const auto& [type, art] : lord.Arts)
        {
            Expect(art.Level >= 0, "an art of", lord.ID);
            ExpectIn(m_Realm.Holdings, art.HoldingID, "where he studies:", lord.ID);
        }
        Inspect(lord.Boosts, lord.ID);
        for (const int64_t heroID : {lord.Transmission.TargetID, lord.Transmission.GiverID})
        {
            const Holding* home = Find(m_Realm.Holdings, HomeOf(heroID));
            Expect(heroID == NONE || (home && home->OwnerID == lord.ID), "the transmission of", lord.ID);
        }
    }

    void Inspect(const std::map<int64_t, Boost>& boosts, int64_t whose)
    {
        for (const auto& [id, boost] : boosts)
            Expect(boost.Count >= 0 && boost.Term.Seconds >= 0, "a boost of", whose);
    }

    void Inspect(const Units& units, int64_t whose)
    {
        for (const auto& [type, count] : units)
            Expect(count > 0, "the units of", whose);
    }

    void Inspect(const std::vector<Item>& items, int64_t whose)
    {
        for (const Item& item : items)
            Expect(item.Count > 0 && item.Slot >= 0 && m_Items.insert(item.ID).second, "an item of", whose);
    }

    void Inspect(const Holding& holding)
    {
        const int64_t id = holding.ID;
        Expect(m_Places.insert(holding.Place).second, "a second holding in one place:", id);
        Expect(m_Realm.Lords.contains(holding.OwnerID), "the owner of", id);
        Expect(holding.IsArmyBase() ? IsCommanded(holding)
                                    : holding.GovernorID == NONE || HomeOf(holding.GovernorID) == id,
               "the governor of", id);
        for (const auto& [resource, stock] : holding.Stocks)
            Expect(stock.Count >= 0 && stock.Rate >= 0 && stock.Capacity >= 0, "the stocks of", id);
        for (const Slot& slot : holding.Slots)
            Expect(slot.Level >= 0 && (slot.Level > 0 || slot.Building == BuildingType::None), "a slot of", id);
        for (const auto& [type, drill] : holding.Drills)
            Expect(drill.Count >= 0, "a drill of", id);
        Inspect(holding.Boosts, id);
        Inspect(holding.Units, id);
        Inspect(holding.Wounded, id);
        Inspect(holding.Items, id);
        for (const auto& [corpsID, corps] : holding.Corps)
        {
            ExpectIn(holding.Heroes, corps.MasterID, "the master of the corps", corpsID);
            for (const auto& [position, heroID] : corps.Positions)
                Expect(holding.Heroes.contains(heroID), "a member of the corps", corpsID);
        }
        for (const auto& [heroID, hero] : holding.Heroes)
            Inspect(hero, holding);
    }

    void Inspect(const Hero& hero, const Holding& home)
    {
        Expect(hero.HitPoints >= 0 && hero.Level > 0 && hero.Experience >= 0, "the champion", hero.ID);
        Inspect(hero.Units, hero.ID);
        Inspect(hero.Items, hero.ID);
        const int64_t target = hero.Post.Target;
        const auto stands = [&](const auto& records) { return records.contains(target); };
        const bool isThere = hero.Post.Kind == PostKind::Building      ? target >= 0 && target < std::ssize(home.Slots)
                             : hero.Post.Kind == PostKind::March       ? stands(m_Realm.Marches)
                             : hero.Post.Kind == PostKind::Exploration ? stands(m_Realm.Explorations)
                             : hero.Post.IsAtHome()                    ? target == NONE
                                                                       : stands(m_Realm.Holdings);
        Expect(isThere, "the post of the champion", hero.ID);
        if (hero.Post.Kind == PostKind::Base && isThere)
            Expect(AreMates(home.OwnerID, m_Realm.Holdings.at(target).OwnerID), "the hosts of the champion", hero.ID);
    }

    void Inspect(const March& march)
    {
        const Holding* home = Find(m_Realm.Holdings, march.HomeID);
        Expect(m_Realm.Lords.contains(march.LordID) && home && home->OwnerID == march.LordID, "the home of the march",
               march.ID);
        Expect(HomeOf(march.LeaderID) == march.HomeID, "the leader of the march", march.ID);
        Expect(march.GovernorID == NONE || m_Homes.contains(march.GovernorID), "the pioneer of the march", march.ID);
        const March* opponent = Find(m_Realm.Marches, march.OpponentID);
        Expect(march.OpponentID == NONE || (opponent && opponent->OpponentID == march.ID), "the opponent of the march",
               march.ID);
        for (const auto& [resource, count] : march.Load)
            Expect(count >= 0, "the load of the march", march.ID);
    }

    void Inspect(const HellArmy& army)
    {
        ExpectIn(m_Realm.Lords, army.CallerID, "the caller of the army", army.ID);
        Inspect(army.Units, army.ID);
    }

    void Inspect(const Caravan& caravan)
    {
        Expect(m_Realm.Holdings.contains(caravan.FromID) && m_Realm.Holdings.contains(caravan.ToID), "the caravan",
               caravan.ID);
    }

    void Inspect(const Exploration& party)
    {
        Expect(m_Realm.Holdings.contains(party.ShrineID), "the palace of the party", party.ID);
        ExpectIn(m_Homes, party.LeaderID, "the leader of the party", party.ID);
        for (const auto* heroIDs : {&party.ChosenIDs, &party.AbsentIDs})
            for (const int64_t heroID : *heroIDs)
                Expect(m_Homes.contains(heroID), "a member of the party", party.ID);
        for (const auto* lordIDs : {&party.InvitedIDs, &party.UntoldIDs})
            for (const int64_t lordID : *lordIDs)
                Expect(m_Realm.Lords.contains(lordID), "a guest of the party", party.ID);
    }

    void Inspect(const Guild& guild)
    {
        Expect(guild.Members.contains(guild.MasterID), "the master of the guild", guild.ID);
        const auto knows = [&](const auto& lords)
        {
            for (const auto& [id, record] : lords)
                Expect(m_Realm.Lords.contains(id), "one whom the guild knows:", guild.ID);
        };
        knows(guild.Members);
        knows(guild.Candidates);
        knows(guild.Grudges);
        for (const auto& [id, member] : guild.Members)
            Expect(member.UsableContribution >= 0 && m_Members.insert(id).second, "the member", id);
        for (const auto& [type, count] : guild.Stock)
            Expect(count >= 0, "the stock of the guild", guild.ID);
    }

    void Inspect(const Treaty& treaty)
    {
        Expect(m_Realm.Guilds.contains(treaty.FromID) && m_Realm.Guilds.contains(treaty.ToID) && treaty.Tax >= 0,
               "the treaty", treaty.ID);
    }

    void Inspect(const FamilyTie& tie)
    {
        Expect(m_Realm.Lords.contains(tie.FromID) && m_Realm.Lords.contains(tie.ToID), "the family tie", tie.ID);
    }

    void Inspect(const Comment& comment)
    {
        Expect(m_Realm.Lords.contains(comment.LordID), "the writer of the comment", comment.ID);
        for (const auto* lordIDs : {&comment.LikerIDs, &comment.ReporterIDs})
            for (const int64_t id : *lordIDs)
                Expect(m_Realm.Lords.contains(id), "a reader of the comment", comment.ID);
    }

    // Only the lord is checked, since the errand's holding may be lost before the errand is due.
    void Inspect(const Errand& errand)
    {
        Expect(m_Realm.Lords.contains(errand.LordID), "the lord of the errand", errand.ID);
    }

    void Inspect(const Mail& mail)
    {
        ExpectIn(m_Realm.Lords, mail.SenderID, "the sender of the mail", mail.ID);
        const bool isOfLord = mail.Request == MessageReqType::ReqFamily;
        Expect(mail.RequestID == NONE ||
                   (mail.Request == MessageReqType::ShrineExplore ? m_Realm.Explorations.contains(mail.RequestID)
                    : isOfLord                                    ? m_Realm.Lords.contains(mail.RequestID)
                                                                  : m_Realm.Guilds.contains(mail.RequestID)),
               "the request in the mail", mail.ID);
    }

    // Whether the governor of the army base is in the base, and is a hero of its owner.
    bool IsCommanded(const Holding& base) const
    {
        const Hero* commander = m_Realm.FindHero(base.GovernorID);
        return commander && commander->Post.IsIn(base.ID) &&
               m_Realm.Holdings.at(HomeOf(commander->ID)).OwnerID == base.OwnerID;
    }

    bool AreMates(int64_t lordID, int64_t otherID) const
    {
        return std::ranges::any_of(
            m_Realm.Guilds, [&](const auto& entry)
            { return entry.second.Members.contains(lordID) && entry.second.Members.contains(otherID); });
    }

    int64_t HomeOf(int64_t heroID) const
    {
        const int64_t* home = Find(m_Homes, heroID);
        return home ? *home : NONE;
    }

    Realm& m_Realm;
    std::map<int64_t, int64_t> m_Homes;
    std::set<Place> m_Places;
    std::set<int64_t> m_Items, m_Members;
    std::vector<std::string> m_Faults;
};
} // namespace

std::vector<std::string> FaultsOf(World& world)
{
    std::vector<std::string> faults;
    for (auto& [id, realm] : world.Realms)
        for (std::string& fault : Inspection(realm).Faults())
            faults.push_back(std::move(fault));
    for (const Account& account : world.Accounts)
        for (const auto& [realmID, lordID] : account.LordIDs)
            if (!world.Realms.contains(realmID) || !world.Realms.at(realmID).Lords.contains(lordID))
                faults.push_back("the lord of the account " + std::to_string(account.ID));
    return faults;
}
} // namespace LocalServer
