#include "Project/Network/Http/Protocol/GuildAdmin.h"

#include "Project/Data/Territory/TerritoryDataExtractor.h"
#include "Project/Network/Http/Protocol/GuildSteps.h"
#include "Project/Network/Http/Protocol/ReadWhole.h"

namespace
{
void LeaveOffice()
{
    ChangeMyGuild([](MyGuildData& guild) { guild.Dismiss(); });
    Guilds().MyGuildAuthorityUpdateCallBack.Raise();
}

void ReadDonation(const Json& reply, int code, int diamonds)
{
    using Result = GuildResourceDonationCBData;
    const auto readGiver = [&](UserInfoData& user, const TerritoryDataExtractor& holding)
    {
        holding.ExtractResourceData(reply);
        user.ExtractDiaCount(reply);
        user.ExtractSpecialRes(reply);
    };
    Rehearse(readGiver);
    if (const Edit<MyGuildData> guild = Guilds().MyGuild())
    {
        const double contribution = NewValue(reply, "Contribution", guild->m_Contribution);
        const int donationsToday = NewValue(reply, "DailyDonationCount", guild->m_DailyDonationCount);
        if (code != Result::DONATION_FAIL_INVALIDDATA)
            guild->ExtractGuildResource(reply);
        guild->m_UsableContribution += contribution - std::exchange(guild->m_Contribution, contribution);
        guild->m_DailyDonationCount = donationsToday;
    }

    UserInfoData& lord = EditUser();
    readGiver(lord, DM::Inst().TerritoryDataExtractor());
    if (code != Result::DONATION_SUCCESS)
        return;
    lord.m_TotalDiaDonationCount += diamonds;
    Guilds().MyGuildDataUpdateCallBack.Raise();
}
} // namespace

// ---- Sending mail to a guild

void HttpNetworkManager::GuildMessageSend(int64_t targetGuildID, const std::string& title, const std::string& contents,
                                          NetCallBack callBack)
{
    Send(HeaderIDs::GUILD_MESSAGE_SEND,
         {{"TargetGuildID", targetGuildID}, {"MessageTitle", title}, {"MessageContents", contents}}, callBack,
         [](const Json& reply, GuildMessageSendCBData& result)
         {
             result.SendResCode = reply.GetInt("SendResCode");
             if (Tells(reply, "MessageEndTime"))
                 EditUser().ExtractChatMessageBlock(reply);
         });
}

// ---- Changing the guild's name, mark and other details

void HttpNetworkManager::GuildChangeDesc(const std::string& description, NetCallBack callBack)
{
    Send(HeaderIDs::GUILD_CHANGE_DESC, {{"Description", description}}, callBack,
         [=](const Json& reply, GuildChangeDescCBData& result)
         {
             result.ChangeResCode = reply.GetInt("ChangeResCode");
             if (result.ChangeResCode != 0)
                 return;
             result.Description = description;
             if (const Edit<MyGuildData> guild = Guilds().MyGuild())
                 guild->m_Description = description;
         });
}

void HttpNetworkManager::GuildChangeNotice(const std::string& notice, NetCallBack callBack)
{
    Send(HeaderIDs::GUILD_CHANGE_NOTICE, {{"Notice", notice}}, callBack,
         OWN_CODE(GuildChangeNoticeCBData, ChangeResCode,
                  [=]
                  {
                      if (const Edit<MyGuildData> guild = Guilds().MyGuild())
                          guild->m_Notice = notice;
                      Guilds().MyGuildNoticeUpdateCallBack.Raise();
                  }));
}

void HttpNetworkManager::GuildChangeName(const std::string& guildName, NetCallBack callBack)
{
    Send(HeaderIDs::GUILD_CHANGE_NAME, {{"GuildName", guildName}}, callBack,
         [=](const Json& reply, GuildChangeNameCBData& result)
         {
             result.ChangeResCode = reply.GetInt("ChangeResCode");
             ChangeMyGuild(
                 [&](MyGuildData& guild)
                 {
                     guild.ExtraGuildDiaCount(reply);
                     if (result.ChangeResCode == 0)
                         guild.SetGuildName(guildName);
                 });
         });
}

void HttpNetworkManager::GuildBuyMark(int guildMarkID, NetCallBack callBack)
{
    Send(HeaderIDs::GUILD_BUY_MARK, {{"MarkID", guildMarkID}}, callBack,
         [=](const Json& reply, GuildBuyMarkCBData& result)
         {
             result.BuyResCode = reply.GetInt("BuyResCode");
             ChangeMyGuild(
                 [&](MyGuildData& guild)
                 {
                     guild.ExtraGuildDiaCount(reply);
                     if (result.BuyResCode == 0)
                         guild.BuyGuildMark(guildMarkID);
                 });
         });
}

void HttpNetworkManager::GuildChangeMark(int guildMarkID, NetCallBack callBack)
{
    Send(HeaderIDs::GUILD_CHANGE_MARK, {{"MarkID", guildMarkID}}, callBack,
         [=](const Json& reply, GuildChangeMarkCBData& result)
         {
             result.ChangeResCode = reply.GetInt("ChangeResCode");
             ChangeMyGuild(
                 [&](MyGuildData& guild)
                 {
                     guild.ExtraGuildDiaCount(reply);
                     if (result.ChangeResCode == 0)
                         guild.SetGuildMarkID(guildMarkID);
                 });
         });
}

void HttpNetworkManager::GuildChangeJoin(bool isJoin, NetCallBack callBack)
{
    Send(HeaderIDs::GUILD_CHANGE_JOIN, {{"JoinFlag", isJoin ? 0 : 1}}, callBack,
         OWN_CODE(GuildChangeJoinCBData, ChangeResCode,
                  [=]
                  {
                      if (const Edit<MyGuildData> guild = Guilds().MyGuild())
                          guild->m_JoinFlag = isJoin;
                  }));
}

// ---- Changing the guild's master and officers

void HttpNetworkManager::GuildMasterDelegate(int64_t memberUserID, NetCallBack callBack)
{
    Send(HeaderIDs::GUILD_MASTER_DELEGATE, {{"MemberUserID", memberUserID}}, callBack,
         OWN_CODE(GuildMasterDelegateCBData, DelegateResCode,
                  [=]
                  {
                      if (const Edit<MyGuildData> guild = Guilds().MyGuild())
                          guild->SetMasterUserID(memberUserID);
                      LeaveOffice();
                  }));
}

void HttpNetworkManager::GuildAuthorityResign(NetCallBack callBack)
{
    Send(HeaderIDs::GUILD_AUTHORITY_RESIGN, {}, callBack,
         OWN_CODE(GuildAuthorityResignCBData, ResignResCode, LeaveOffice));
}

void HttpNetworkManager::GuildAuthorityAppoint(int64_t memberUserID, int authorityID, const std::string& authorityName,
                                               NetCallBack callBack)
{
    Send(HeaderIDs::GUILD_AUTHORITY_APPOINT,
         {{"MemberUserID", memberUserID}, {"AuthorityID", authorityID}, {"AuthorityName", authorityName}}, callBack,
         OWN_CODE(GuildAuthorityAppointCBData, AppointResCode,
                  [=]
                  {
                      if (const Edit<MemberData> member = Guilds().GetGuildMemberData(memberUserID))
                          member->Appoint(authorityID, authorityName);
                      Guilds().MyGuildDataUpdateCallBack.Raise();
                  }));
}

void HttpNetworkManager::GuildAuthorityDismiss(int64_t memberUserID, NetCallBack callBack)
{
    Send(HeaderIDs::GUILD_AUTHORITY_DISMISS, {{"MemberUserID", memberUserID}}, callBack,
         OWN_CODE(GuildAuthorityDismissCBData, DismissResCode,
                  [=]
                  {
                      if (const Edit<MemberData> member = Guilds().GetGuildMemberData(memberUserID))
                          member->Dismiss();
                      Guilds().MyGuildDataUpdateCallBack.Raise();
                  }));
}

// ---- Players on the guild's hitlist
// Attacks on them cost the guild's members no reputation. The functions call them blocked users.

void HttpNetworkManager::GuildBlockUserList(NetCallBack callBack)
{
    Send(HeaderIDs::GUILD_BLOCK_USER_LIST, {}, callBack,
         [](const Json& reply, GuildBlockUserListCBData& result)
         {
             if (reply.GetLong("GuildID") == GuildBaseData::NO_GUILD)
                 return;
             result.BlockUserList.emplace();
             for (const Json& row : reply.GetList("GuildBlcokUserList"))
                 result.BlockUserList->push_back(MakePtr<BlockUserData>(row));
         });
}

void HttpNetworkManager::GuildBlockUser(const std::string& nickName, NetCallBack callBack)
{
    Send(HeaderIDs::GUILD_BLOCK_USER, {{"NickName", nickName}}, callBack,
         [=](const Json& reply, GuildBlockUserCBData& result)
         {
             result.BlockNickName = nickName;
             result.BlockResCode = reply.GetInt("BlockResCode");
             ChangeMyGuild(
                 [&](MyGuildData& guild)
                 {
                     guild.ExtraGuildDiaCount(reply);
                     if (result.BlockResCode == 0)
                         guild.AddGuildBlockUserID(reply.GetLong("BlockUserID"));
                 });
         });
}

void HttpNetworkManager::GuildDeleteBlockUser(int64_t blockUserID, NetCallBack callBack)
{
    Send(HeaderIDs::GUILD_DELETE_BLOCK_USER, {{"BlockUserID", blockUserID}}, callBack,
         [=](const Json& reply, GuildDeleteBlockUserCBData& result)
         {
             result.DeleteUserID = blockUserID;
             result.DeleteResCode = reply.GetInt("DeleteResCode");
             if (result.DeleteResCode == 0 && Guilds().MyGuild())
                 Edit(Guilds().MyGuild())->RemoveGuildBlockUserID(blockUserID);
         });
}

// ---- Donations to the guild

void HttpNetworkManager::GuildResourceDonation(const std::vector<Ptr<GuildResourceData>>& guildResourceList,
                                               NetCallBack callBack)
{
    Json gifts = Json::List();
    int diamonds = 0;
    for (const Ptr<GuildResourceData>& gift : guildResourceList)
    {
        gifts.Add(
            Json::Object({{"ResourceType", int(gift->m_GuildResourceType)}, {"ResourceCount", gift->m_ResourceCount}}));
        if (gift->m_GuildResourceType == GLEnum::GuildResourceType::Diamond)
            diamonds = int(gift->m_ResourceCount);
    }
    Send(HeaderIDs::GUILD_RESOURCE_DONATION, {{"ResourceList", gifts}}, callBack,
         [=](const Json& reply, GuildResourceDonationCBData& result)
         {
             result.DonationResCode = reply.GetInt("DonationResCode");
             ReadDonation(reply, result.DonationResCode, diamonds);
         });
}

// ---- Bankruptcy and deletion of the guild

void HttpNetworkManager::GuildBankruptcy(NetCallBack callBack)
{
    Send(HeaderIDs::GUILD_BANKRUPTCY, {}, callBack,
         [](const Json& reply, GuildBankruptcyCBData& result)
         {
             result.BankruptcyResCode = reply.GetInt("BankruptcyResCode");
             if (result.BankruptcyResCode == GuildBankruptcyCBData::BANKRUPTCY_FAIL_INVALIDGUILD)
                 return;
             ChangeMyGuild(
                 [&](MyGuildData& guild)
                 {
                     guild.ExtraGuildDiaCount(reply);
                     if (result.BankruptcyResCode != 0)
                         return;
                     guild.m_IsBankruptcy = true;
                     guild.SetBankruptcyStateStartTime(TimeMgr().ServerTime());
                 });
         });
}

void HttpNetworkManager::GuildDelete(NetCallBack callBack)
{
    Send(HeaderIDs::GUILD_DELETE, {}, callBack,
         [](const Json& reply, GuildDeleteCBData& result)
         {
             result.DeleteResCode = reply.GetInt("DeleteResCode");
             WithNewYield(reply,
                          [&]
                          {
                              if (result.DeleteResCode == 0)
                                  EditGuilds().ClearMyGuildInfo();
                          });
         });
}
