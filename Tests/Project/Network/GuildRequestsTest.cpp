#include "Project/Data/Edit.h"
#include "Project/Data/Guild/GuildQuestData.h"
#include "Project/Network/Http/Protocol/GuildAdmin.h"
#include "Project/Network/Http/Protocol/GuildWorks.h"
#include "Project/Network/Http/Protocol/Guilds.h"
#include "Tests/Project/Data/GuildTest.h"

using namespace GLEnum;
using namespace HeaderIDs;
using testing::ElementsAre;
using testing::IsEmpty;
using Status = GuildDiplomacyStatus;
using Move = GuildDiplomacyReqType;

namespace
{
struct GuildRequestsTest : GuildTest
{
    static int64_t Gold() { return Guild().GetGuildResCount(GuildResourceType::Gold); }
    static GuildQuestProgressType ProgressOf(int64_t id) { return Guild().GetUserGuildQuestData(id)->m_ProgressType; }
};

constexpr auto QUESTS = R"({"GuildQuestList": [{"OrderedID": 3, "QuestID": 50, "MissionID": 1},
                                               {"OrderedID": 4, "QuestID": 50, "MissionID": 2}]})";
} // namespace

// clang-format off
TEST_F(GuildRequestsTest, ListsFillTheStore)
{
    ExpectRequests({
        {GUILD_LIST, CALL(GuildList(2, callBack)), R"({"PageIndex": 2})",
         R"({"CountPerPage": 10, "GuildCount": 31, "GuildList": [{"GuildID": 8, "Name": "Pine"}]})",
         RESULT(GuildListCBData, EXPECT_EQ(result.CountPerPage, 10); EXPECT_EQ(result.GuildCount, 31);
                EXPECT_EQ(Guilds().GetGuildListDataList().at(0)->m_GuildName, "Pine"))},
        {GUILD_SEARCH_LIST, CALL(GuildSearchList("Oa", callBack)), R"({"GuildName": "Oa"})",
         R"({"GuildList": [{"GuildID": 7, "MemberCount": 4}]})",
         RESULT(CommonCBData, EXPECT_EQ(Guilds().GetGuildSearchDataList().at(0)->m_MemberCount, 4))},
        {GUILD_MEMBER_LIST, CALL(GuildMemberList(0, callBack)), R"({"PageIndex": 0})",
         R"({"MemberCount": 5, "MemberList": [{"MemberUserID": 9, "FamilyState": 1}]})",
         RESULT(GuildMemberListCBData, EXPECT_EQ(result.MemberCount, 5);
                EXPECT_EQ(Guilds().GetGuildMemberData(9)->m_FamilyState, FamilyState::Family))},
        {GUILD_MEMBERMGR_LIST, CALL(GuildMemberMgrList(1, callBack)), R"({"PageIndex": 1})",
         R"({"MemberCount": 6, "MemberList": [{"MemberUserID": 9, "NickName": "Mei"}]})",
         RESULT(GuildMemberMgrListCBData, EXPECT_EQ(result.MemberCount, 6);
                EXPECT_EQ(Guilds().GetGuildMemberMgrMemberName(9), "Mei"))},
        {GUILD_REQUEST_LIST, CALL(GuildRequestList(1, callBack)), R"({"PageIndex": 1})",
         R"({"GuildRequestCount": 7, "GuildRequestList": [{"UserID": 9, "VIPPoint": 3}]})",
         RESULT(GuildRequestListCBData, EXPECT_EQ(result.GuildRequestCount, 7);
                EXPECT_EQ(Guilds().GetGuildRequestDataList().at(0)->m_VIPPoint, 3))},
        {GUILD_INVITE_LIST, CALL(GuildInvitationList(1, callBack)), R"({"PageIndex": 1})",
         R"({"GuildInvitationCount": 8, "GuildInvitationList": [{"GuildID": 8, "ReqGuildFlag": 0}]})",
         RESULT(GuildInvitationListCBData, EXPECT_EQ(result.GuildInvitationCount, 8);
                EXPECT_TRUE(Guilds().GetGuildInviteDataList().at(0)->m_ReqGuildFlag))},
        {GUILD_INFO, CALL(GuildInfo(8, callBack)), R"({"GuildID": 8})", R"({"GuildID": 8, "MasterGuildID": 3})",
         RESULT(CommonCBData, EXPECT_EQ(Guilds().GuildInfo()->m_MasterGuildID, 3))},
        {GUILD_INFO, CALL(GuildInfo(9, callBack)), R"({"GuildID": 9})", R"({"GuildID": -1})",
         RESULT(CommonCBData, EXPECT_FALSE(Guilds().GuildInfo()))},
        {GUILD_BUILDING_LIST, CALL(GuildBuildingList(callBack))},
        {GUILD_BLOCK_USER_LIST, CALL(GuildBlockUserList(callBack)), "{}", R"({"GuildID": -1})",
         RESULT(GuildBlockUserListCBData, EXPECT_FALSE(result.BlockUserList))},
        {GUILD_BLOCK_USER_LIST, CALL(GuildBlockUserList(callBack)), "{}",
         R"({"GuildID": 7, "GuildBlcokUserList": [{"MemberNickName": "Mei"}]})",
         RESULT(GuildBlockUserListCBData, EXPECT_EQ(result.BlockUserList.value().at(0)->m_MemberNickName, "Mei"))},
        {GUILD_DIPLOMACY_LIST, CALL(GuildDiplomacyList(7, true, callBack)), R"({"GuildID": 7, "SlaveFlag": 1})",
         R"({"DiplomacyList": [{"GuildID": 8, "DiplomacyType": 3}],
             "HistoryList": [{"HistoryID": 2}, {"HistoryID": 1, "Contents": "Founded"}]})",
         RESULT(CommonCBData, EXPECT_EQ(Guilds().GetDiplomacyStateDataList(Status::Master).size(), 1);
                EXPECT_EQ(Guilds().GetDiplomacyHistoryDataList().at(0)->Contents(), "Founded"))},
        {GUILD_DIPLOMACY_REQ_LIST, CALL(GuildDiplomacyReqList(callBack)), "{}",
         R"({"DiplomacyReqList": [{"GuildID": 8}, {"GuildID": 9, "NickName": "Mei"}]})",
         RESULT(CommonCBData, EXPECT_EQ(Guilds().GetDiplomacyReqDataList().at(0)->m_NickName, "Mei"))},
        {GUILD_ALLIANCE_INFO, CALL(GuildAllianceInfo(8, 9, callBack)), R"({"SGuildID": 8, "DGuildID": 9})",
         R"({"SGuildID": 8, "DGuildID": 9, "DName": "Pine", "DAllianceList": [{"GuildID": 3}]})",
         RESULT(CommonCBData, EXPECT_EQ(Guilds().AllianceInfo()->m_DGuildData->m_GuildName, "Pine");
                EXPECT_EQ(Guilds().AllianceInfo()->m_DAllianceList.at(0)->m_GuildID, 3))},
        {GUILD_TRADETAX_LIST, CALL(GuildTradeTaxList(callBack)), "{}",
         R"({"GuildTradeTaxList": [{"GuildID": 8, "TaxGoldCount": 70}]})",
         RESULT(CommonCBData, EXPECT_EQ(Guilds().GetDependencyDataList().at(0)->m_TaxGoldCount, 70))},
    });
}

TEST_F(GuildRequestsTest, TheWayInAndOut)
{
    const auto changes = [&](const char* reply)
    { return Play(MY_GUILD_INFO, CALL(MyGuildInfo(callBack)), reply).As<MyGuildInfoCBData>().GuildIDChange; };
    EXPECT_FALSE(changes(R"({"GuildID": 7, "JoinState": 0})"));
    EXPECT_TRUE(changes(R"({"GuildID": 7, "JoinState": 1})"));
    EXPECT_FALSE(changes(R"({"GuildID": 7, "JoinState": 1})"));
    EXPECT_TRUE(changes(R"({"GuildID": -1})"));

    ExpectRequests({
        {GUILD_CREATE, CALL(CreateGuild("Oath", "Peach", 1, callBack)),
         R"({"GuildName": "Oath", "Description": "Peach", "MarkID": 1})", R"({"CreateResCode": 7, "DiamondCount": 4})",
         RESULT(CreateGuildCBData, EXPECT_EQ(result.CreateResCode, 7); EXPECT_EQ(User().m_DiamondCount, 4))},
        {GUILD_JOIN_REQUEST, CALL(GuildRequestJoin(7, callBack)), R"({"GuildID": 7})", R"({"JoinResCode": 2})",
         RESULT(GuildRequestJoinCBData, EXPECT_EQ(result.JoinResCode, 2); EXPECT_TRUE(Guilds().CanJoinGuild()))},
        {GUILD_JOIN_REQUEST, CALL(GuildRequestJoin(7, callBack)), R"({"GuildID": 7})", "{}",
         RESULT(CommonCBData, EXPECT_FALSE(Guilds().CanJoinGuild()))},
        {GUILD_JOIN_CANCEL, CALL(GuildCancelJoin(callBack)), "{}", "{}",
         RESULT(GuildCancelJoinCBData, EXPECT_TRUE(Guilds().CanJoinGuild()); EXPECT_EQ(Heard(), "left"))},
        {GUILD_INVITE_REFUSE, CALL(GuildInviteRefuse(8, callBack)), R"({"GuildID": 8})"},
        {GUILD_INVITE_APPROVE, CALL(GuildInviteApprove(7, callBack)), R"({"GuildID": 7})", R"({"GoldCount": 5})",
         RESULT(GuildInviteApproveCBData, EXPECT_EQ(Holding().Count(Stock::Gold), 5);
                Join(R"({"RequestMemberCount": 2, "GuildBlockUserIDList": [5, 9]})"))},
        {GUILD_JOIN_APPROVE, CALL(GuildJoinApprove(9, callBack)), R"({"MemberUserID": 9})", "{}",
         RESULT(GuildJoinApproveCBData, EXPECT_EQ(Guild().m_MemberCount, 4); EXPECT_EQ(Heard(), "update");
                EXPECT_THAT(Guild().m_GuildBlockUserIDList, ElementsAre(5)))},
        {GUILD_JOIN_REFUSE, CALL(GuildJoinRefuse(8, callBack)), R"({"MemberUserID": 8})", "{}",
         RESULT(GuildJoinRefuseCBData, EXPECT_EQ(Guild().m_RequestMemberCount, 0); EXPECT_EQ(Heard(), "update");
                EditGuilds().ExtractGuildMemberMgrData(Parsed(R"({"MemberList": [{"MemberUserID": 9}]})")))},
        {GUILD_FORCE_LEAVE, CALL(GuildForceLeave(9, callBack)), R"({"MemberUserID": 9})", "{}",
         RESULT(GuildForceLeaveCBData, EXPECT_EQ(Guild().m_MemberCount, 3); EXPECT_EQ(Heard(), "update"))},
        {GUILD_INVITE_MEMBER, CALL(GuildInviteMember("Mei", callBack)), R"({"NickName": "Mei"})"},
        {GUILD_INVITE_CANCEL, CALL(GuildInviteCancel(9, callBack)), R"({"InviteeUserID": 9})", "{}",
         RESULT(GuildInviteCancelCBData, EXPECT_EQ(Heard(), "update update"))},
        {GUILD_LEAVE, CALL(GuildLeave(callBack)), "{}", R"({"LeaveResCode": 1, "GoldCount": 6})",
         RESULT(GuildLeaveCBData, EXPECT_TRUE(Guilds().HasJoinedGuild()); EXPECT_EQ(Holding().Count(Stock::Gold), 6))},
        {GUILD_LEAVE, CALL(GuildLeave(callBack)), "{}", "{}",
         RESULT(GuildLeaveCBData, EXPECT_FALSE(Guilds().MyGuild()); EXPECT_EQ(Heard(), "left"); Join())},
        {GUILD_DELETE, CALL(GuildDelete(callBack)), "{}", R"({"GoldCount": 7})",
         RESULT(GuildDeleteCBData, EXPECT_EQ(Heard(), "left"); EXPECT_EQ(Holding().Count(Stock::Gold), 7))},
        {GUILD_JOIN_APPROVE, CALL(GuildJoinApprove(9, callBack)), R"({"MemberUserID": 9})"},
    });
}

TEST_F(GuildRequestsTest, OfficersRunTheGuild)
{
    Join(R"({"AuthorityID": 15, "AuthorityNameValue": "1"})");
    EditGuilds().ExtractGuildMemberData(Parsed(R"({"MemberList": [{"MemberUserID": 9, "NickName": "Mei"}]})"));
    const MemberData& mei = *Guilds().GetGuildMemberData(9);
    ExpectRequests({
        {GUILD_MESSAGE_SEND, CALL(GuildMessageSend(8, "Hail", "Come", callBack)),
         R"({"TargetGuildID": 8, "MessageTitle": "Hail", "MessageContents": "Come"})",
         R"({"SendResCode": 3, "MessageEndTime": "2026-01-02 12:00:00"})",
         RESULT(GuildMessageSendCBData, EXPECT_EQ(result.SendResCode, 3); EXPECT_FALSE(User().CanMessage()))},
        {GUILD_MESSAGE_SEND, CALL(GuildMessageSend(8, "Hail", "Come", callBack)),
         R"({"TargetGuildID": 8, "MessageTitle": "Hail", "MessageContents": "Come"})", R"({"SendResCode": 2})",
         RESULT(GuildMessageSendCBData, EXPECT_FALSE(User().CanMessage()) << "the block stays")},
        {GUILD_CHANGE_DESC, CALL(GuildChangeDesc("Peach", callBack)), R"({"Description": "Peach"})", "{}",
         RESULT(GuildChangeDescCBData, EXPECT_EQ(result.Description, "Peach"); EXPECT_EQ(Guild().m_Description, "Peach"))},
        {GUILD_CHANGE_JOIN, CALL(GuildChangeJoin(false, callBack)), R"({"JoinFlag": 1})", "{}",
         RESULT(GuildChangeJoinCBData, EXPECT_FALSE(Guild().m_JoinFlag))},
        {GUILD_CHANGE_NOTICE, CALL(GuildChangeNotice("War", callBack)), R"({"Notice": "War"})", "{}",
         RESULT(GuildChangeNoticeCBData, EXPECT_EQ(Guild().m_Notice, "War"); EXPECT_EQ(Heard(), "notice"))},
        {GUILD_CHANGE_NAME, CALL(GuildChangeName("Pine", callBack)), R"({"GuildName": "Pine"})", R"({"ChangeResCode": 3})",
         RESULT(GuildChangeNameCBData, EXPECT_EQ(Guild().m_GuildName, "Oath"); EXPECT_EQ(Guild().GetGuildDiaCount(), 50))},
        {GUILD_CHANGE_NAME, CALL(GuildChangeName("Plum", callBack)), R"({"GuildName": "Plum"})", R"({"GuildDiaCount": 40})",
         RESULT(GuildChangeNameCBData, EXPECT_EQ(m_Land->m_UserGuildName, "Plum"); EXPECT_EQ(Guild().GetGuildDiaCount(), 40))},
        {GUILD_BUY_MARK, CALL(GuildBuyMark(3, callBack)), R"({"MarkID": 3})", "{}",
         RESULT(GuildBuyMarkCBData, EXPECT_TRUE(Guild().IsBuyedGuildMark(3)); EXPECT_EQ(m_Land->m_UserGuildMarkID, 3))},
        {GUILD_CHANGE_MARK, CALL(GuildChangeMark(1, callBack)), R"({"MarkID": 1})", "{}",
         RESULT(GuildChangeMarkCBData, EXPECT_EQ(Guild().m_GuildMarkID, 1))},
        {GUILD_BLOCK_USER, CALL(GuildBlockUser("Cao", callBack)), R"({"NickName": "Cao"})", R"({"BlockUserID": 5})",
         RESULT(GuildBlockUserCBData, EXPECT_EQ(result.BlockNickName, "Cao"))},
        {GUILD_DELETE_BLOCK_USER, CALL(GuildDeleteBlockUser(5, callBack)), R"({"BlockUserID": 5})", R"({"DeleteResCode": 2})",
         RESULT(GuildDeleteBlockUserCBData, EXPECT_EQ(result.DeleteUserID, 5);
                EXPECT_THAT(Guild().m_GuildBlockUserIDList, ElementsAre(5)))},
        {GUILD_DELETE_BLOCK_USER, CALL(GuildDeleteBlockUser(5, callBack)), R"({"BlockUserID": 5})", "{}",
         RESULT(CommonCBData, EXPECT_EQ(Guild().GetBlockUserCount(), 0))},
        {GUILD_AUTHORITY_APPOINT, CALL(GuildAuthorityAppoint(9, 4, "12", callBack)),
         R"({"MemberUserID": 9, "AuthorityID": 4, "AuthorityName": "12"})", "{}",
         RESULT(GuildAuthorityAppointCBData, EXPECT_EQ(mei.m_AuthorityID, 4); EXPECT_EQ(mei.AuthorityName(), "12"))},
        {GUILD_AUTHORITY_DISMISS, CALL(GuildAuthorityDismiss(9, callBack)), R"({"MemberUserID": 9})", "{}",
         RESULT(GuildAuthorityDismissCBData, EXPECT_FALSE(mei.IsAuthority()); Heard())},
        {GUILD_MASTER_DELEGATE, CALL(GuildMasterDelegate(9, callBack)), R"({"MemberUserID": 9})", "{}",
         RESULT(GuildMasterDelegateCBData, EXPECT_EQ(Guild().m_MasterNickName, "Mei"); EXPECT_FALSE(Guild().IsAuthority());
                EXPECT_EQ(Heard(), "update office"))},
        {GUILD_AUTHORITY_RESIGN, CALL(GuildAuthorityResign(callBack)), "{}", "{}",
         RESULT(GuildAuthorityResignCBData, EXPECT_EQ(Heard(), "update office"))},
    });
}

TEST_F(GuildRequestsTest, ADonationMovesBothPurses)
{
    Join();
    const std::vector<Ptr<GuildResourceData>> gifts = {
        MakePtr<GuildResourceData>(GuildResourceData{GuildResourceType::Gold, 100}),
        MakePtr<GuildResourceData>(GuildResourceData{GuildResourceType::Diamond, 5})};
    constexpr auto SENT = R"({"ResourceList": [{"ResourceType": 1, "ResourceCount": 100},
                                               {"ResourceType": 0, "ResourceCount": 5}]})";
    ExpectRequests({
        {GUILD_RESOURCE_DONATION, CALL(GuildResourceDonation(gifts, callBack)), SENT,
         R"({"DonationResCode": 1, "DailyDonationCount": 2, "GuildResourceList": []})",
         RESULT(GuildResourceDonationCBData, EXPECT_EQ(Gold(), 100); EXPECT_EQ(Guild().m_UsableContribution, 40);
                EXPECT_EQ(Guild().m_DailyDonationCount, 2); EXPECT_EQ(Heard(), ""))},
        {GUILD_RESOURCE_DONATION, CALL(GuildResourceDonation(gifts, callBack)), SENT,
         R"({"Contribution": 150, "GoldCount": 1, "DiamondCount": 2, "WindCount": 3,
             "GuildResourceList": [{"ResourceType": 1, "ResourceCount": 200}]})",
         RESULT(GuildResourceDonationCBData, EXPECT_EQ(Gold(), 200); EXPECT_EQ(Guild().m_UsableContribution, 90);
                EXPECT_EQ(Holding().Count(Stock::Gold), 1); EXPECT_EQ(User().m_DiamondCount, 2);
                EXPECT_EQ(User().m_WindCount, 3); EXPECT_EQ(User().m_TotalDiaDonationCount, 5); EXPECT_EQ(Heard(), "update"))},
    });
}

TEST_F(GuildRequestsTest, ABankruptcyLastsItsTimeFromWhenItIsDeclared)
{
    Join();
    Play(GUILD_BANKRUPTCY, CALL(GuildBankruptcy(callBack)), R"({"BankruptcyResCode": 1, "GuildDiaCount": 0})");
    EXPECT_EQ(Guild().GetGuildDiaCount(), 50);
    EXPECT_EQ(Play(GUILD_BANKRUPTCY, CALL(GuildBankruptcy(callBack)), R"({"GuildDiaCount": 20})").sent, Json::Object());
    EditGuilds().MyGuildUpdate();
    EXPECT_TRUE(Guilds().IsMyGuildBankruptcy());
    EXPECT_EQ(Guild().GetGuildDiaCount(), 20);
    SetClock(600);
    EditGuilds().MyGuildUpdate();
    EditGuilds().MyGuildUpdate();
    EXPECT_FALSE(Guilds().IsMyGuildBankruptcy());
    EXPECT_EQ(Heard(), "update update");
}

TEST_F(GuildRequestsTest, DiplomacyChangesWhatNeedsNoAnswer)
{
    Join();
    EditGuilds().ExtractGuildListData(Parsed(R"({"GuildList": [{"GuildID": 8, "DiplomacyType": -1, "DiplomacyFlag": 1},
                                                                 {"GuildID": 9, "DiplomacyType": 2}]})"));
    EditGuilds().ExtractGuildSearchData(Parsed(R"({"GuildList": [{"GuildID": 8, "DiplomacyType": -1, "DiplomacyFlag": 1}]})"));
    EditGuilds().ExtractDiplomacyListData(Parsed(R"({"DiplomacyList": [{"GuildID": 8, "DiplomacyType": 1},
                                                                   {"GuildID": 3, "DiplomacyType": 2}]})"), false);
    Guild().SetGuildDiplomacy(3, Status::War);
    const GuildListData& listed = *Guilds().GetGuildListDataList().at(0);
    const GuildListData& found = *Guilds().GetGuildSearchDataList().at(0);
    ExpectRequests({
        {GUILD_DIPLOMACY_REQ, CALL(GuildDiplomacyRequest(8, Move::DeclarationWar, callBack)),
         R"({"RGuildID": 8, "DiplomacyType": 2})", R"({"RequestResCode": 2})",
         RESULT(GuildDiplomacyRequestCBData, EXPECT_EQ(Heard(), "refused"); EXPECT_EQ(Guild().DiplomacyRemainingSeconds(), 0))},
        {GUILD_DIPLOMACY_REQ, CALL(GuildDiplomacyRequest(8, Move::DeclarationWar, callBack)),
         R"({"RGuildID": 8, "DiplomacyType": 2})", "{}",
         RESULT(CommonCBData, EXPECT_EQ(Guild().GetGuildDiplomacy(8), Status::War); EXPECT_EQ(Heard(), "diplomacy");
                EXPECT_EQ(listed.DiplomacyStatus(), Status::War); EXPECT_FALSE(listed.m_IsDiplomacy);
                EXPECT_EQ(found.DiplomacyStatus(), Status::War); EXPECT_FALSE(found.m_IsDiplomacy);
                EXPECT_GT(Guild().DiplomacyRemainingSeconds(), 3500))},
        {GUILD_DIPLOMACY_APPROVE, CALL(GuildDiplomacyApprove(Status::Peace, 8, false, callBack)),
         R"({"SGuildID": 8, "ApproveFlag": false})", "{}",
         RESULT(GuildDiplomacyApproveCBData, EXPECT_EQ(Guild().GetGuildDiplomacy(8), Status::War))},
        {GUILD_DIPLOMACY_APPROVE, CALL(GuildDiplomacyApprove(Status::Peace, 8, true, callBack)),
         R"({"SGuildID": 8, "ApproveFlag": true})", "{}",
         RESULT(GuildDiplomacyApproveCBData, EXPECT_TRUE(result.ApproveFlag);
                EXPECT_EQ(Guild().GetGuildDiplomacy(8), Status::Peace))},
        {GUILD_DIPLOMACY_DELETE, CALL(GuildDiplomacyDelete(8, Move::CancelPeaceTreaty, callBack)), R"({"RGuildID": 8})", "{}",
         RESULT(GuildDiplomacyDeleteCBData, EXPECT_EQ(Guild().GetGuildDiplomacy(8), Status::None);
                EXPECT_THAT(Guilds().GetDiplomacyStateDataList(Status::Peace), IsEmpty()); Heard())},
        {GUILD_DIPLOMACY_APPROVE, CALL(GuildDiplomacyApprove(Status::Dependency, 8, true, callBack)),
         R"({"SGuildID": 8, "ApproveFlag": true})", R"({"DiplomacyTime": "2026-01-01 12:00:00"})",
         RESULT(CommonCBData, EXPECT_EQ(Guild().GetGuildDiplomacy(8), Status::Master);
                EXPECT_EQ(Guild().m_SlaveDiplomacyTime, NOON); EXPECT_EQ(Heard(), "update"))},
        {GUILD_DIPLOMACY_DELETE, CALL(GuildDiplomacyDelete(8, Move::RequestIndependence, callBack)), R"({"RGuildID": 8})", "{}",
         RESULT(CommonCBData, EXPECT_FALSE(Guilds().IsSlaveGuild()); EXPECT_EQ(Heard(), "update diplomacy");
                EXPECT_EQ(Guilds().GetGuildListDataList().at(1)->DiplomacyStatus(), Status::None) << "its master's foe";
                EXPECT_EQ(Guild().GetGuildDiplomacy(3), Status::None);
                EXPECT_THAT(Guilds().GetDiplomacyStateDataList(Status::War), IsEmpty()))},
        {GUILD_CHOOSE_ALLIANCE, CALL(GuildChooseAlliance(8, 9, WarPosition::Defense, callBack)),
         R"({"SGuildID": 8, "DGuildID": 9, "AllianceFlag": 1})"},
        {GUILD_RECEIVE_TRADETAX, CALL(GuildReceiveTradeTax(9, callBack)), R"({"TaxGuildID": 9})", R"({"TaxGoldCount": 70})",
         RESULT(GuildReceiveTradeTaxCBData, EXPECT_EQ(result.TaxGoldCount, 70); EXPECT_EQ(Gold(), 170))},
    });
}

TEST_F(GuildRequestsTest, BuildingsAreBuiltActivatedAndGivenUp)
{
    Join();
    ExpectRequests({
        {GUILD_START_CONSTRUCTION, CALL(GuildStartConstruction(SHRINE, 2, callBack)), R"({"BuildingType": 5, "BuildingCount": 2})",
         R"({"ConstResCode": 3, "BuildingType": 5, "GuildMemberMaxCount": 30})",
         RESULT(GuildStartConstructionCBData, EXPECT_FALSE(Guild().GetGuildShrineData()); EXPECT_EQ(Gold(), 100);
                EXPECT_EQ(Guild().m_GuildMemberMaxCount, 30); EXPECT_EQ(Heard(), "update"))},
        {GUILD_START_CONSTRUCTION, CALL(GuildStartConstruction(SHRINE, 2, callBack)), R"({"BuildingType": 5, "BuildingCount": 2})",
         R"({"BuildingType": 5, "BuildingLevel": 1, "BuildStartTime": "2026-01-01 12:00:00", "BuildReqTime": 600,
             "GuildResourceList": [{"ResourceType": 0, "ResourceCount": 50}]})",
         RESULT(CommonCBData, EXPECT_EQ(Guild().GetGuildShrineData()->m_BuildingCount, 2);
                EXPECT_FALSE(Guilds().CheckGuildConstructionLineCount()); Heard())},
        {GUILD_IMMEDIATE_CONST, CALL(GuildImmediateConst(SHRINE, callBack)), R"({"BuildingType": 5})",
         R"({"BuildingType": 5, "BuildingLevel": 1, "BuildingStatus": 1, "GuildDiaCount": 9})",
         RESULT(GuildImmediateConstCBData, EXPECT_EQ(Guild().GetActualBuildingLevel(SHRINE), 1);
                EXPECT_TRUE(Guilds().CheckGuildConstructionLineCount()); EXPECT_EQ(Guild().GetGuildDiaCount(), 9);
                EXPECT_EQ(Heard(), "complete update"))},
        {GUILD_BUILDING_ACTIVATE, CALL(GuildBuildingActivate(SCHOOL, callBack)), R"({"BuildingType": 3})",
         R"({"BuildingType": 3, "BuildingLevel": 1, "UsableContribution": 0.5, "GoldCount": 1})",
         RESULT(GuildBuildingActivateCBData, EXPECT_EQ(Guild().ActivatedBuildingLevel(SCHOOL), 1);
                EXPECT_EQ(Guild().m_UsableContribution, 0.5); EXPECT_EQ(Holding().Count(Stock::Gold), 1))},
        {GUILD_ACTIVE_BUILDING_RESET, CALL(GuildActiveBuildingReset(callBack)), "{}", R"({"UsableContribution": 40})",
         RESULT(GuildActiveBuildingResetCBData, EXPECT_FALSE(Guild().IsGuildBuildingdActive());
                EXPECT_EQ(Guild().m_UsableContribution, 40))},
        {GUILD_SHRINE_PERIOD_SET, CALL(GuildShrinePeriodSet(SHRINE, 7, callBack)), R"({"BuildingType": 5, "UsingPeriod": 7})",
         R"({"BuildingUsingList": [{"BuildingType": 5, "UsingStartTime": "2026-01-01 12:00:00", "DurationTime": 600}]})",
         RESULT(GuildShrinePeriodSetCBData, EXPECT_EQ(m_Land->m_UserGuildBuildingType, SHRINE);
                EXPECT_EQ(Guild().GetGuildDiaCount(), 0) << "all is spent")},
        {GUILD_SHRINE_COUNT_CHANGE, CALL(GuildShrineCountChange(SHRINE, 4, callBack)), R"({"BuildingType": 5, "BuildingCount": 4})", "{}",
         RESULT(GuildShrineCountChangeCBData, EXPECT_DOUBLE_EQ(Guilds().GetIncreasingMovingPointEffectValue(), 1.4); Heard())},
        {GUILD_SHRINE_BUILDING_RESET, CALL(GuildShrineBuildingReset(1, callBack)), R"({"ResetType": 1})", "{}",
         RESULT(GuildShrineBuildingResetCBData, EXPECT_TRUE(Guild().GetGuildShrineData());
                EXPECT_EQ(m_Land->m_UserGuildBuildingType, -1); EXPECT_EQ(Heard(), "buildings"))},
        {GUILD_SHRINE_BUILDING_RESET, CALL(GuildShrineBuildingReset(0, callBack)), R"({"ResetType": 0})", "{}",
         RESULT(CommonCBData, EXPECT_FALSE(Guild().GetGuildShrineData()))},
    });
}

TEST_F(GuildRequestsTest, AFinishedMissionPaysTheGuildAndEndsTheOthers)
{
    using enum GuildQuestProgressType;
    Join();
    Edit(Guilds().MyGuild())->m_GuildMemberMaxCount = 30;
    ExpectRequests({
        {GUILD_QUEST_LIST, CALL(GuildQuestList(callBack)), "{}", QUESTS, RESULT(CommonCBData, EXPECT_EQ(Heard(), "quests"))},
        {GUILD_QUEST_PROGRESS_ORDER, CALL(GuildQuestProgressOrder(3, Ordered, callBack)), R"({"OrderedID": 3, "ProgressType": 1})",
         R"({"QuestID": 50, "MissionID": 1, "ProgressType": 1, "MarketURL": "shop"})",
         RESULT(GuildQuestProgressOrderCBData, EXPECT_EQ(result.MarketURL, "shop"); EXPECT_EQ(Heard(), "mission"))},
        {GUILD_QUEST_PROGRESS_ORDER, CALL(GuildQuestProgressOrder(3, Ordered, callBack)), R"({"OrderedID": 3, "ProgressType": 1})",
         R"({"QuestResCode": 1})", RESULT(CommonCBData, EXPECT_EQ(ProgressOf(3), Ordered); Heard())},
        {GUILD_QUEST_PROGRESS_END, CALL(GuildQuestProgressEnd(3, callBack)), R"({"OrderedID": 3})",
         R"({"QuestID": 50, "MissionID": 1, "ProgressType": 3, "Togetherness": 1.5})",
         RESULT(GuildQuestProgressEndCBData, EXPECT_EQ(ProgressOf(3), Finish); EXPECT_EQ(ProgressOf(4), EndMission);
                EXPECT_EQ(Gold(), 130); EXPECT_EQ(Guild().GetGuildDiaCount(), 50); EXPECT_EQ(Guild().m_Togetherness, 1.5f);
                EXPECT_EQ(Guild().m_GuildMemberMaxCount, 30);
                EXPECT_EQ(Heard(), "update mission"))},
        {GUILD_QUEST_RESET, CALL(GuildQuestReset(50, callBack)), R"({"QuestID": 50})", R"({"ResetResCode": 2, "GuildDiaCount": 1})",
         RESULT(GuildQuestResetCBData, EXPECT_EQ(ProgressOf(3), Finish); EXPECT_EQ(Guild().GetGuildDiaCount(), 1); Heard())},
        {GUILD_QUEST_RESET, CALL(GuildQuestReset(50, callBack)), R"({"QuestID": 50})", QUESTS,
         RESULT(CommonCBData, EXPECT_EQ(ProgressOf(3), New); EXPECT_EQ(Heard(), "update quests"))},
    });
}

TEST_F(GuildRequestsTest, ARefusedOrderIsNotCarriedOut)
{
    Join();
    Build(R"({"BuildingLevelList": [{"BuildingType": 5, "BuildingLevel": 1, "BuildingCount": 2}]})");
    Guild().ExtractGuildQuestData(Parsed(QUESTS));
    EditGuilds().ExtractDependencyDataList(Parsed(R"({"GuildTradeTaxList": [{"GuildID": 8, "TaxGoldCount": 70}]})"));
    const auto tax = [] { return Guilds().GetDependencyDataList().at(0)->m_TaxGoldCount; };
    const auto statue = [] { return Guild().GetGuildShrineData(); };
    ExpectDoneOnlyWhenAccepted({
        {GUILD_CHANGE_DESC, CALL(GuildChangeDesc("Peach", callBack)), "ChangeResCode",
         [] { return Guild().m_Description == "Peach"; }},
        {GUILD_BUY_MARK, CALL(GuildBuyMark(3, callBack)), "BuyResCode", [] { return Guild().IsBuyedGuildMark(3); }},
        {GUILD_CHANGE_MARK, CALL(GuildChangeMark(1, callBack)), "ChangeResCode",
         [] { return Guild().m_GuildMarkID == 1; }},
        {GUILD_BLOCK_USER, CALL(GuildBlockUser("Cao", callBack)), "BlockResCode",
         [] { return Guild().GetBlockUserCount() == 1; }},
        {GUILD_DIPLOMACY_APPROVE, CALL(GuildDiplomacyApprove(Status::Peace, 8, true, callBack)), "ApproveResCode",
         [] { return Guild().GetGuildDiplomacy(8) == Status::Peace; }},
        {GUILD_RECEIVE_TRADETAX, CALL(GuildReceiveTradeTax(8, callBack)), "ReceiveResCode", [=] { return tax() == 0; }},
        {GUILD_IMMEDIATE_CONST, CALL(GuildImmediateConst(SCHOOL, callBack)), "ConstResCode",
         [] { return Guild().GetBuildingLevel(SCHOOL) == 1; }},
        {GUILD_BUILDING_ACTIVATE, CALL(GuildBuildingActivate(SCHOOL, callBack)), "ActivateResCode",
         [] { return Guild().ActivatedBuildingLevel(SCHOOL) == 1; }},
        {GUILD_ACTIVE_BUILDING_RESET, CALL(GuildActiveBuildingReset(callBack)), "ResetResCode",
         [] { return Guild().ActivatedBuildingLevel(SCHOOL) == 0; }},
        {GUILD_SHRINE_PERIOD_SET, CALL(GuildShrinePeriodSet(SHRINE, 7, callBack)), "ChangeResCode",
         [&] { return m_Land->m_UserGuildBuildingType == SHRINE; }},
        {GUILD_SHRINE_COUNT_CHANGE, CALL(GuildShrineCountChange(SHRINE, 4, callBack)), "ChangeResCode",
         [=] { return statue()->m_BuildingCount == 4; }},
        {GUILD_SHRINE_BUILDING_RESET, CALL(GuildShrineBuildingReset(0, callBack)), "ResetResCode",
         [=] { return !statue(); }},
        {GUILD_QUEST_PROGRESS_END, CALL(GuildQuestProgressEnd(3, callBack)), "QuestResCode",
         [] { return ProgressOf(3) == GuildQuestProgressType::Finish; }},
        {GUILD_BANKRUPTCY, CALL(GuildBankruptcy(callBack)), "BankruptcyResCode", [] { return Guild().m_IsBankruptcy; }},
        {GUILD_DELETE, CALL(GuildDelete(callBack)), "DeleteResCode", [] { return !Guilds().HasJoinedGuild(); }},
    }, R"({"BlockUserID": 5, "BuildingType": 3, "BuildingLevel": 1,
           "QuestID": 50, "MissionID": 1, "ProgressType": 3})");
}

TEST_F(GuildRequestsTest, AReplyThatBreaksOffChangesNothing)
{
    Join();
    Build(R"({"BuildingLevelList": [{"BuildingType": 1, "BuildingLevel": 1}]})");
    Guild().ExtractGuildQuestData(Parsed(QUESTS));
    EditGuilds().ExtractGuildMemberData(Parsed(R"({"MemberList": [{"MemberUserID": 9}]})"));
    Heard();

    const std::tuple<int, Call, const char*> cases[] = {
        {MY_GUILD_INFO, CALL(MyGuildInfo(callBack)), R"({"GuildID": 8, "GuildBuildingActiveList": [{"BuildingType": "x"}]})"},
        {GUILD_MEMBER_LIST, CALL(GuildMemberList(0, callBack)), R"({"MemberList": [{"MemberUserID": 2}, {"NickName": 3}]})"},
        {GUILD_BUILDING_LIST, CALL(GuildBuildingList(callBack)), R"({"BuildingLevelList": [], "BuildingUsingList": 1})"},
        {GUILD_DIPLOMACY_LIST, CALL(GuildDiplomacyList(7, false, callBack)), R"({"DiplomacyList": [{}], "HistoryList": 1})"},
        {GUILD_LEAVE, CALL(GuildLeave(callBack)), R"({"GoldCount": 5, "TempleHeroList": 1})"},
        {GUILD_BLOCK_USER, CALL(GuildBlockUser("Cao", callBack)), R"({"GuildDiaCount": 1, "BlockUserID": "x"})"},
        {GUILD_RESOURCE_DONATION, CALL(GuildResourceDonation({}, callBack)), R"({"Contribution": 1, "GoldCount": 5, "WindCount": "x"})"},
        {GUILD_RESOURCE_DONATION, CALL(GuildResourceDonation({}, callBack)), R"({"Contribution": 1, "GoldCount": 5, "GuildResourceList": 1})"},
        {GUILD_START_CONSTRUCTION, CALL(GuildStartConstruction(HALL, 1, callBack)), R"({"BuildingType": 1, "BuildingLevel": 2, "GuildResourceList": 1})"},
        {GUILD_BUILDING_ACTIVATE, CALL(GuildBuildingActivate(SCHOOL, callBack)), R"({"UsableContribution": 1, "GoldCount": "x"})"},
        {GUILD_QUEST_PROGRESS_END, CALL(GuildQuestProgressEnd(3, callBack)), R"({"Togetherness": 2, "QuestID": 50, "ProgressType": 3, "EndConditionList": 1})"},
    };
    for (const auto& [id, call, reply] : cases)
    {
        SCOPED_TRACE(reply);
        EXPECT_EQ(Play(id, call, reply).result->ResCode, CommonCBData::FAIL);
        ASSERT_TRUE(Guilds().IsSameGuild(7));
        EXPECT_EQ(std::tuple(Guild().GetGuildDiaCount(), Guild().GetBuildingLevel(HALL), Guild().m_UsableContribution,
                             Guild().m_Togetherness, Holding().Count(Stock::Gold)), std::tuple(50, 1, 40., 1.f, 0.));
        EXPECT_EQ(ProgressOf(3), GuildQuestProgressType::New);
        EXPECT_TRUE(Guilds().GetGuildMemberData(9));
        EXPECT_THAT(Guilds().GetDiplomacyStateDataList(Status::Alliance), IsEmpty());
        EXPECT_EQ(Heard(), "");
    }
}
// clang-format on
