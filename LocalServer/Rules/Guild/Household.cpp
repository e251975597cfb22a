// What members do with their guild: rename it, describe it, choose its mark, donate to it, declare it bankrupt or
// disband it.

#include "Engine/Core/Text.h"
#include "LocalServer/Acts/Tidings.h"
#include "LocalServer/Acts/Treaties.h"
#include "LocalServer/Acts/Wealth.h"
#include "LocalServer/Realm/Marching.h"
#include "LocalServer/Realm/Taxes.h"
#include "LocalServer/Rules.h"
#include "LocalServer/Wire/Guilds.h"
#include "LocalServer/Wire/Holdings.h"

namespace LocalServer
{
namespace
{
constexpr int LONGEST_DESCRIPTION = 2000;

const Json* RowOf(const Book& book, const char* list, const char* key, int value)
{
    for (const Json& row : GuildRules(book).GetList(list))
        if (row.GetInt(key) == value)
            return &row;
    return nullptr;
}

int Describe(const Turn& turn)
{
    enum
    {
        DONE,
        NO_RIGHT,
        UNFIT
    };
    Guild* guild = GovernedBy(turn, GuildAuthorityType::Personnel);
    const std::string description = turn.request.GetString("Description");
    if (!guild)
        return NO_RIGHT;
    if (Text::Length(description) > LONGEST_DESCRIPTION)
        return UNFIT;
    guild->Description = description;
    return DONE;
}

void SwitchRecruiting(Turn& turn)
{
    Guild* guild = GovernedBy(turn, GuildAuthorityType::Personnel);
    if (guild)
        guild->IsOpen = turn.request.GetInt("JoinFlag") == 0;
    turn.reply["ChangeResCode"] = guild ? 0 : 1;
}

int Rename(const Turn& turn)
{
    enum
    {
        DONE,
        NO_RIGHT,
        UNFIT,
        TAKEN,
        TOO_POOR
    };
    Guild* guild = GovernedBy(turn);
    const Json& rules = GuildRules(turn.book);
    const std::string name = Text::Trim(turn.request.GetString("GuildName"));
    if (!guild)
        return NO_RIGHT;
    if (!IsFitGuildName(turn.book, name))
        return UNFIT;
    if (const Guild* namesake = GuildNamed(turn, name); namesake && namesake != guild)
        return TAKEN;
    // The guild has this name already. The reply to the change may have been lost, so don't take the price again.
    if (guild->Name == name)
        return DONE;
    if (!PayFromStock(*guild, rules.GetLong("GuildNameChangeDiaCount")))
        return TOO_POOR;
    guild->Name = name;
    return DONE;
}

int BuyMark(const Turn& turn)
{
    enum
    {
        DONE,
        NO_SUCH_MARK,
        NO_RIGHT,
        ALREADY,
        TOO_POOR
    };
    Guild* guild = GovernedBy(turn);
    const int markID = turn.request.GetInt("MarkID");
    const Json* mark = RowOf(turn.book, "GuildMarkDataList", "MarkID", markID);
    const Json* price =
        mark ? RowOf(turn.book, "GuildMarkPaymentDataList", "MarkCategory", mark->GetInt("MarkCategory")) : nullptr;
    if (!guild)
        return NO_RIGHT;
    if (!price)
        return NO_SUCH_MARK;
    if (std::ranges::count(guild->BoughtMarkIDs, markID))
        return ALREADY;
    if (!PayFromStock(*guild, price->GetLong("MarkDiaCount")))
        return TOO_POOR;
    guild->BoughtMarkIDs.push_back(markID);
    guild->MarkID = markID;
    return DONE;
}

int ChangeMark(const Turn& turn)
{
    enum
    {
        DONE,
        NO_RIGHT,
        NOT_BOUGHT,
        TOO_POOR
    };
    Guild* guild = GovernedBy(turn);
    const int markID = turn.request.GetInt("MarkID");
    if (!guild)
        return NO_RIGHT;
    if (markID == guild->MarkID || !std::ranges::count(guild->BoughtMarkIDs, markID))
        return NOT_BOUGHT;
    if (!PayFromStock(*guild, GuildRules(turn.book).GetLong("GuildMarkChangeDiaCount")))
        return TOO_POOR;
    guild->MarkID = markID;
    return DONE;
}

struct Giveable
{
    Resource resource;
    const char* contributionKey;
};

const std::map<GuildResourceType, Giveable> GIVEABLE = {
    {GuildResourceType::Diamond, {Resource::Diamond, "ContributionPerDiamond"}},
    {GuildResourceType::Gold, {Resource::Gold, "ContributionPerGold"}},
    {GuildResourceType::Water, {Resource::Water, "ContributionPerSpecialResource"}},
    {GuildResourceType::Fire, {Resource::Fire, "ContributionPerSpecialResource"}},
    {GuildResourceType::Light, {Resource::Light, "ContributionPerSpecialResource"}},
    {GuildResourceType::Wind, {Resource::Wind, "ContributionPerSpecialResource"}},
    {GuildResourceType::Earth, {Resource::Earth, "ContributionPerSpecialResource"}},
};

int Give(const Turn& turn, Guild& guild, Member& member)
{
    enum
    {
        DONE,
        OVER_THE_LIMIT = 2,
        TOO_POOR,
        NOT_WANTED
    };
    const int limit = DonationLimit(turn, guild);
    int64_t today = member.DonationTime.IsSameDay(turn.now) ? member.Donations : 0;
    Price price;
    for (const Json& gift : turn.request.GetList("ResourceList"))
    {
        const int type = gift.GetInt("ResourceType");
        const int64_t count = gift.GetLong("ResourceCount");
        const Json* row = RowOf(turn.book, "GuildDonationResourceList", "ResourceType", type);
        const Giveable* kind = Find(GIVEABLE, GuildResourceType(type));
        if (!row || !kind || row->GetInt("DonationCount") <= 0 || count <= 0)
            return NOT_WANTED;
        if (count > (limit - today) / row->GetInt("DonationCount"))
            return OVER_THE_LIMIT;
        today += count * row->GetInt("DonationCount");
        price[kind->resource] += count;
    }
    if (price.empty())
        return NOT_WANTED;
    const int64_t diamonds = CountOf(price, Resource::Diamond);
    if (diamonds > 0 && turn.lord.DonatedDiamonds + diamonds > CountOf(turn.lord.Purse, Resource::VIPPoint))
        return OVER_THE_LIMIT;
    if (!Pay(turn, price))
        return TOO_POOR;

    for (const auto& [type, kind] : GIVEABLE)
    {
        const int64_t count = CountOf(price, kind.resource);
        const double contribution = double(count) * GuildRules(turn.book).GetDouble(kind.contributionKey);
        guild.Stock[type] += count;
        member.Contribution += contribution;
        member.UsableContribution += contribution;
    }
    member.Donations = int(today);
    member.DonationTime = turn.now;
    turn.lord.DonatedDiamonds += diamonds;
    if (diamonds > 0)
        Chronicle(turn, guild, GuildDiplomacyReqType::Donate,
                  Say(Says::Treaty + int(GuildDiplomacyReqType::Donate), {Quoted(turn.lord.Name), Figure(diamonds)}));
    return DONE;
}

void Donate(Turn& turn)
{
    turn.reply["DonationResCode"] = 1;
    if (Guild* guild = GuildOf(turn))
    {
        Member& member = guild->Members.at(turn.lord.ID);
        AnswerWithStock(turn, "DonationResCode", Give(turn, *guild, member));
        turn.reply["Contribution"] = member.Contribution;
        turn.reply["DailyDonationCount"] = member.DonationTime.IsSameDay(turn.now) ? member.Donations : 0;
    }
    WriteResources(turn.reply, turn);
    WriteDiamonds(turn.reply, turn);
    WriteElements(turn.reply, turn);
}

// Sends home the members' heroes who support other lords, and the heroes who support a member. The members also give up
// their army bases.
void CallOffSupport(const Moment& moment, const Guild& guild)
{
    std::map<std::pair<int64_t, int64_t>, std::vector<Hero*>> parties;
    for (auto& [homeID, home] : moment.realm.Holdings)
        for (auto& [id, hero] : home.Heroes)
            if (hero.Post.Kind == PostKind::Guest &&
                (guild.Members.contains(home.OwnerID) ||
                 guild.Members.contains(Get(moment.realm.Holdings, hero.Post.Target).OwnerID)))
                parties[{homeID, hero.Post.Target}].push_back(&hero);
    for (const auto& [ends, guests] : parties)
        SendHome(moment, guests);
    LeaveAllBases(moment, guild);
}

int DeclareBankruptcy(const Turn& turn)
{
    enum
    {
        DONE,
        NO_RIGHT,
        TOO_SOON,
        ALREADY,
        TOO_POOR
    };
    Guild* guild = GuildOf(turn);
    const Json& rules = GuildRules(turn.book);
    if (!guild || guild->MasterID != turn.lord.ID)
        return NO_RIGHT;
    if (IsBankrupt(turn, *guild))
        return ALREADY;
    if (turn.now <
        std::max(guild->CreatedTime, guild->BankruptcyTime).AddSeconds(rules.GetDouble("BankruptcyReqInterval")))
        return TOO_SOON;
    if (!PayFromStock(*guild, rules.GetLong("BankruptcyDiaCount")))
        return TOO_POOR;
    guild->BankruptcyTime = turn.now;
    for (const auto& [id, member] : guild->Members)
        Get(turn.realm.Lords, id).GuildBankruptcy = turn.now;
    for (Holding* holding : HoldingsOf(turn, *guild))
        if (holding->IsShrine())
            Levy(turn.At(*holding)).TaxRate = 0;
    CallOffSupport(turn, *guild);
    // Nobody can join a bankrupt guild.
    while (!guild->Candidates.empty())
        DropCandidate(turn, *guild, guild->Candidates.begin()->first);
    EndTreatiesOf(turn, guild->ID);
    Chronicle(turn, *guild, GuildDiplomacyReqType::Bankruptcy,
              Say(Says::Treaty + int(GuildDiplomacyReqType::Bankruptcy), {Quoted(guild->Name)}));
    return DONE;
}

int Disband(const Turn& turn)
{
    enum
    {
        DONE,
        NO_RIGHT,
        NOT_ALONE
    };
    Guild* guild = GuildOf(turn);
    if (!guild || guild->MasterID != turn.lord.ID)
        return NO_RIGHT;
    if (guild->Members.size() > 1)
        return NOT_ALONE;
    LeaveGuild(turn, *guild, turn.lord.ID);
    return DONE;
}

const Rules RULES = {
    {GUILD_CHANGE_DESC, [](Turn& turn) { turn.reply["ChangeResCode"] = Describe(turn); }},
    {GUILD_RESOURCE_DONATION, Donate, {"DonationResCode", 1}},
    {GUILD_BUY_MARK, [](Turn& turn) { AnswerWithStock(turn, "BuyResCode", BuyMark(turn)); }},
    {GUILD_CHANGE_MARK, [](Turn& turn) { AnswerWithStock(turn, "ChangeResCode", ChangeMark(turn)); }},
    {GUILD_CHANGE_NAME, [](Turn& turn) { AnswerWithStock(turn, "ChangeResCode", Rename(turn)); }},
    {GUILD_DELETE,
     [](Turn& turn)
     {
         turn.reply["DeleteResCode"] = Disband(turn);
         // Don't use `turn.holding` here. If it was an army base, it may no longer exist.
         const Seat seat = turn.At(turn.lord);
         WriteResources(turn.reply, seat);
         WriteTemple(turn.reply, seat);
     }},
    {GUILD_CHANGE_JOIN, SwitchRecruiting},
    {GUILD_BANKRUPTCY, [](Turn& turn) { AnswerWithStock(turn, "BankruptcyResCode", DeclareBankruptcy(turn)); }},
};
} // namespace
} // namespace LocalServer
