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
#include "Project/Network/Http/Protocol/GuildAdmin.h"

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

GuildChangeDescCBData::Code Describe(const Turn& turn)
{
    using Result = GuildChangeDescCBData;
    Guild* guild = GovernedBy(turn, GuildAuthorityType::Personnel);
    const std::string description = turn.request.GetString("Description");
    if (!guild)
        return Result::CHANGE_FAIL_INVALIDGUILD;
    if (Text::Length(description) > LONGEST_DESCRIPTION)
        return Result::CHANGE_FAIL_INVALIDDATA;
    guild->Description = description;
    return Result::CHANGE_SUCCESS;
}

void SwitchRecruiting(Turn& turn)
{
    using Result = GuildChangeJoinCBData;
    Guild* guild = GovernedBy(turn, GuildAuthorityType::Personnel);
    if (guild)
        guild->IsOpen = turn.request.GetInt("JoinFlag") == 0;
    turn.reply["ChangeResCode"] = guild ? Result::CHANGE_SUCCESS : Result::CHANGE_FAIL_INVALIDGUILD;
}

GuildChangeNameCBData::Code Rename(const Turn& turn)
{
    using Result = GuildChangeNameCBData;
    Guild* guild = GovernedBy(turn);
    const Json& rules = GuildRules(turn.book);
    const std::string name = Text::Trim(turn.request.GetString("GuildName"));
    if (!guild)
        return Result::CHANGE_FAIL_INVALIDGUILD;
    if (!IsFitGuildName(turn.book, name))
        return Result::CHANGE_FAIL_INVALIDDATA;
    if (const Guild* namesake = GuildNamed(turn, name); namesake && namesake != guild)
        return Result::CHANGE_FAIL_ALREADYGUILD;
    // The guild has this name already. The reply to the change may have been lost, so don't take the price again.
    if (guild->Name == name)
        return Result::CHANGE_SUCCESS;
    if (!PayFromStock(*guild, rules.GetLong("GuildNameChangeDiaCount")))
        return Result::CHANGE_FAIL_GUILDDIA;
    guild->Name = name;
    return Result::CHANGE_SUCCESS;
}

GuildBuyMarkCBData::Code BuyMark(const Turn& turn)
{
    using Result = GuildBuyMarkCBData;
    Guild* guild = GovernedBy(turn);
    const int markID = turn.request.GetInt("MarkID");
    const Json* mark = RowOf(turn.book, "GuildMarkDataList", "MarkID", markID);
    const Json* price =
        mark ? RowOf(turn.book, "GuildMarkPaymentDataList", "MarkCategory", mark->GetInt("MarkCategory")) : nullptr;
    if (!guild)
        return Result::BUY_FAIL_INVALIDGUILD;
    if (!price)
        return Result::BUY_FAIL_INVALIDMARK;
    if (std::ranges::count(guild->BoughtMarkIDs, markID))
        return Result::BUY_FAIL_ALREADYMARK;
    if (!PayFromStock(*guild, price->GetLong("MarkDiaCount")))
        return Result::BUY_FAIL_GUILDDIA;
    guild->BoughtMarkIDs.push_back(markID);
    guild->MarkID = markID;
    return Result::BUY_SUCCESS;
}

GuildChangeMarkCBData::Code ChangeMark(const Turn& turn)
{
    using Result = GuildChangeMarkCBData;
    Guild* guild = GovernedBy(turn);
    const int markID = turn.request.GetInt("MarkID");
    if (!guild)
        return Result::CHANGE_FAIL_INVALIDGUILD;
    if (markID == guild->MarkID || !std::ranges::count(guild->BoughtMarkIDs, markID))
        return Result::CHANGE_FAIL_UNABLEMARK;
    if (!PayFromStock(*guild, GuildRules(turn.book).GetLong("GuildMarkChangeDiaCount")))
        return Result::CHANGE_FAIL_GUILDDIA;
    guild->MarkID = markID;
    return Result::CHANGE_SUCCESS;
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

GuildResourceDonationCBData::Code Give(const Turn& turn, Guild& guild, Member& member)
{
    using Result = GuildResourceDonationCBData;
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
            return Result::DONATION_FAIL_INVALIDRES;
        if (count > (limit - today) / row->GetInt("DonationCount"))
            return Result::DONATION_FAIL_OVER;
        today += count * row->GetInt("DonationCount");
        price[kind->resource] += count;
    }
    if (price.empty())
        return Result::DONATION_FAIL_INVALIDRES;
    const int64_t diamonds = CountOf(price, Resource::Diamond);
    if (diamonds > 0 && turn.lord.DonatedDiamonds + diamonds > CountOf(turn.lord.Purse, Resource::VIPPoint))
        return Result::DONATION_FAIL_OVER;
    if (!Pay(turn, price))
        return Result::DONATION_FAIL_RESOURCE;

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
    return Result::DONATION_SUCCESS;
}

void Donate(Turn& turn)
{
    using Result = GuildResourceDonationCBData;
    turn.reply["DonationResCode"] = Result::DONATION_FAIL_INVALIDDATA;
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

GuildBankruptcyCBData::Code DeclareBankruptcy(const Turn& turn)
{
    using Result = GuildBankruptcyCBData;
    Guild* guild = GuildOf(turn);
    const Json& rules = GuildRules(turn.book);
    if (!guild || guild->MasterID != turn.lord.ID)
        return Result::BANKRUPTCY_FAIL_INVALIDGUILD;
    if (IsBankrupt(turn, *guild))
        return Result::BANKRUPTCY_FAIL_ALREADY;
    if (turn.now <
        std::max(guild->CreatedTime, guild->BankruptcyTime).AddSeconds(rules.GetDouble("BankruptcyReqInterval")))
        return Result::BANKRUPTCY_FAIL_TERM;
    if (!PayFromStock(*guild, rules.GetLong("BankruptcyDiaCount")))
        return Result::BANKRUPTCY_FAIL_GUILDDIA;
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
    return Result::BANKRUPTCY_SUCCESS;
}

GuildDeleteCBData::Code Disband(const Turn& turn)
{
    using Result = GuildDeleteCBData;
    Guild* guild = GuildOf(turn);
    if (!guild || guild->MasterID != turn.lord.ID)
        return Result::DELETE_FAIL_INVALIDGUILD;
    if (guild->Members.size() > 1)
        return Result::DELETE_FAIL_MEMBER;
    LeaveGuild(turn, *guild, turn.lord.ID);
    return Result::DELETE_SUCCESS;
}

const Rules RULES = {
    {GUILD_CHANGE_DESC, [](Turn& turn) { turn.reply["ChangeResCode"] = Describe(turn); }},
    {GUILD_RESOURCE_DONATION, Donate, {"DonationResCode", GuildResourceDonationCBData::DONATION_FAIL_INVALIDDATA}},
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
