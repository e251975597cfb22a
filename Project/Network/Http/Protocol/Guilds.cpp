#include "Project/Network/Http/Protocol/Guilds.h"

#include "Project/Network/Http/Protocol/GuildSteps.h"

namespace
{
int64_t JoinedGuildID()
{
    return Guilds().HasJoinedGuild() ? Guilds().MyGuild()->m_GuildID : GuildBaseData::NO_GUILD;
}

// Removes an invitation from the list. `isAnswered` is false if the invitation no longer existed.
void EndInvitation(int64_t guildID, bool isAnswered)
{
    EditGuilds().RemoveGuildInviteData(guildID);
    if (isAnswered)
        EditUser().EndMailedRequest(GLEnum::MessageReqType::InviteGuild, guildID);
}
} // namespace

// ---- Lists and details of guilds

void HttpNetworkManager::GuildList(int64_t pageIndex, NetCallBack callBack)
{
    Send(HeaderIDs::GUILD_LIST, {{"PageIndex", pageIndex}}, callBack,
         [](const Json& reply, GuildListCBData& result)
         {
             result.CountPerPage = reply.GetInt("CountPerPage");
             result.GuildCount = reply.GetLong("GuildCount");
             EditGuilds().ExtractGuildListData(reply);
         },
         {.role = Role::Aside});
}

void HttpNetworkManager::MyGuildInfo(NetCallBack callBack)
{
    Send(HeaderIDs::MY_GUILD_INFO, {}, callBack,
         [before = JoinedGuildID()](const Json& reply, MyGuildInfoCBData& result)
         {
             EditGuilds().ExtractMyGuildInfo(reply);
             result.GuildIDChange = JoinedGuildID() != before;
         },
         {.role = Role::News});
}

void HttpNetworkManager::GuildSearchList(const std::string& guildName, NetCallBack callBack)
{
    Send(HeaderIDs::GUILD_SEARCH_LIST, {{"GuildName", guildName}}, callBack,
         [](const Json& reply, CommonCBData&) { EditGuilds().ExtractGuildSearchData(reply); }, {.role = Role::Aside});
}

void HttpNetworkManager::GuildMemberList(int64_t pageIndex, NetCallBack callBack)
{
    Send(HeaderIDs::GUILD_MEMBER_LIST, {{"PageIndex", pageIndex}}, callBack,
         [](const Json& reply, GuildMemberListCBData& result)
         {
             result.CountPerPage = reply.GetInt("CountPerPage");
             result.MemberCount = reply.GetInt("MemberCount");
             EditGuilds().ExtractGuildMemberData(reply);
         },
         {.role = Role::Aside});
}

void HttpNetworkManager::GuildMemberMgrList(int64_t pageIndex, NetCallBack callBack)
{
    Send(HeaderIDs::GUILD_MEMBERMGR_LIST, {{"PageIndex", pageIndex}}, callBack,
         [](const Json& reply, GuildMemberMgrListCBData& result)
         {
             result.CountPerPage = reply.GetInt("CountPerPage");
             result.MemberCount = reply.GetInt("MemberCount");
             EditGuilds().ExtractGuildMemberMgrData(reply);
         },
         {.role = Role::Load});
}

void HttpNetworkManager::GuildRequestList(int64_t pageIndex, NetCallBack callBack)
{
    Send(HeaderIDs::GUILD_REQUEST_LIST, {{"PageIndex", pageIndex}}, callBack,
         [](const Json& reply, GuildRequestListCBData& result)
         {
             result.CountPerPage = reply.GetInt("CountPerPage");
             result.GuildRequestCount = reply.GetLong("GuildRequestCount");
             EditGuilds().ExtractGuildRequestData(reply);
         },
         {.role = Role::Load});
}

void HttpNetworkManager::GuildInvitationList(int64_t pageIndex, NetCallBack callBack)
{
    Send(HeaderIDs::GUILD_INVITE_LIST, {{"PageIndex", pageIndex}}, callBack,
         [](const Json& reply, GuildInvitationListCBData& result)
         {
             result.CountPerPage = reply.GetInt("CountPerPage");
             result.GuildInvitationCount = reply.GetLong("GuildInvitationCount");
             EditGuilds().ExtractGuildInviteData(reply);
         },
         {.role = Role::Aside});
}

void HttpNetworkManager::GuildInfo(int64_t guildID, NetCallBack callBack)
{
    Send(HeaderIDs::GUILD_INFO, {{"GuildID", guildID}}, callBack,
         [](const Json& reply, CommonCBData&) { EditGuilds().ExtractGuildInfoData(reply); }, {.role = Role::Aside});
}

void HttpNetworkManager::GuildBuildingList(NetCallBack callBack)
{
    Send(HeaderIDs::GUILD_BUILDING_LIST, {}, callBack,
         [](const Json& reply, CommonCBData&) { EditGuilds().ExtractGuildBuildingData(reply); }, {.role = Role::News});
}

// ---- Founding, joining and leaving guilds
// After founding a guild or accepting an invitation, the caller loads the player's guild.

void HttpNetworkManager::CreateGuild(const std::string& guildName, const std::string& description, int markID,
                                     NetCallBack callBack)
{
    Send(HeaderIDs::GUILD_CREATE, {{"GuildName", guildName}, {"Description", description}, {"MarkID", markID}},
         callBack,
         [](const Json& reply, CreateGuildCBData& result)
         {
             result.CreateResCode = reply.GetInt("CreateResCode");
             EditUser().ExtractDiaCount(reply);
         });
}

void HttpNetworkManager::GuildRequestJoin(int64_t guildID, NetCallBack callBack)
{
    Send(HeaderIDs::GUILD_JOIN_REQUEST, {{"GuildID", guildID}}, callBack,
         OWN_CODE(GuildRequestJoinCBData, JoinResCode, [] { EditGuilds().m_IsJoinReq = true; }));
}

void HttpNetworkManager::GuildCancelJoin(NetCallBack callBack)
{
    Send(HeaderIDs::GUILD_JOIN_CANCEL, {}, callBack,
         OWN_CODE(GuildCancelJoinCBData, CancelResCode,
                  []
                  {
                      if (Guilds().MyGuild())
                          EditGuilds().RemoveGuildInviteData(Guilds().MyGuild()->m_GuildID);
                      EditGuilds().ClearMyGuildInfo();
                  }));
}

void HttpNetworkManager::GuildInviteApprove(int64_t guildID, NetCallBack callBack)
{
    Send(HeaderIDs::GUILD_INVITE_APPROVE, {{"GuildID", guildID}}, callBack,
         [=](const Json& reply, GuildInviteApproveCBData& result)
         {
             WithNewYield(reply, [&] { result.ApproveResCode = reply.GetInt("ApproveResCode"); });
             if (result.ApproveResCode == 0 || result.ApproveResCode == result.APPROVE_FAIL_INVALIDUSER)
                 EndInvitation(guildID, result.ApproveResCode == 0);
         });
}

void HttpNetworkManager::GuildInviteRefuse(int64_t guildID, NetCallBack callBack)
{
    Send(HeaderIDs::GUILD_INVITE_REFUSE, {{"GuildID", guildID}}, callBack,
         [=](const Json& reply, GuildInviteRefuseCBData& result)
         {
             result.RefuseResCode = reply.GetInt("RefuseResCode");
             if (result.RefuseResCode == 0 || result.RefuseResCode == result.REFUSE_FAIL_INVITE)
                 EndInvitation(guildID, result.RefuseResCode == 0);
         });
}

void HttpNetworkManager::GuildLeave(NetCallBack callBack)
{
    Send(HeaderIDs::GUILD_LEAVE, {}, callBack,
         [](const Json& reply, GuildLeaveCBData& result)
         {
             result.LeaveResCode = reply.GetInt("LeaveResCode");
             WithNewYield(reply,
                          [&]
                          {
                              if (result.LeaveResCode == 0)
                                  EditGuilds().ClearMyGuildInfo();
                          });
         });
}

// ---- Admitting, inviting and dismissing members

void HttpNetworkManager::GuildJoinApprove(int64_t memberUserID, NetCallBack callBack)
{
    const auto admit = [=](MyGuildData& guild)
    {
        ++guild.m_MemberCount;
        --guild.m_RequestMemberCount;
        if (const Ptr<RequestData> lord = Guilds().GetGuildRequestData(memberUserID))
            guild.m_RankingPoint += lord->m_RankingPoint;
        std::erase(guild.m_GuildBlockUserIDList, memberUserID);
    };
    Send(HeaderIDs::GUILD_JOIN_APPROVE, {{"MemberUserID", memberUserID}}, callBack,
         OWN_CODE(GuildJoinApproveCBData, ApproveResCode, [admit] { ChangeMyGuild(admit); }));
}

void HttpNetworkManager::GuildJoinRefuse(int64_t memberUserID, NetCallBack callBack)
{
    Send(HeaderIDs::GUILD_JOIN_REFUSE, {{"MemberUserID", memberUserID}}, callBack,
         OWN_CODE(GuildJoinRefuseCBData, RefuseResCode,
                  [] { ChangeMyGuild([](MyGuildData& guild) { --guild.m_RequestMemberCount; }); }));
}

void HttpNetworkManager::GuildForceLeave(int64_t memberUserID, NetCallBack callBack)
{
    Send(HeaderIDs::GUILD_FORCE_LEAVE, {{"MemberUserID", memberUserID}}, callBack,
         OWN_CODE(GuildForceLeaveCBData, ForceResCode,
                  [=]
                  {
                      EditGuilds().RemoveGuildMemberMgrData(memberUserID);
                      Guilds().MyGuildDataUpdateCallBack.Raise();
                  }));
}

void HttpNetworkManager::GuildInviteMember(const std::string& nickName, NetCallBack callBack)
{
    Send(HeaderIDs::GUILD_INVITE_MEMBER, {{"NickName", nickName}}, callBack,
         OWN_CODE(GuildInviteMemberCBData, InviteResCode, [] { Guilds().MyGuildDataUpdateCallBack.Raise(); }));
}

void HttpNetworkManager::GuildInviteCancel(int64_t memberUserID, NetCallBack callBack)
{
    Send(HeaderIDs::GUILD_INVITE_CANCEL, {{"InviteeUserID", memberUserID}}, callBack,
         OWN_CODE(GuildInviteCancelCBData, CancelResCode, [] { Guilds().MyGuildDataUpdateCallBack.Raise(); }));
}
