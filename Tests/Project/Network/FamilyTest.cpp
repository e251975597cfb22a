#include "Project/Data/Edit.h"
#include "Project/Data/Family/FamilyData.h"
#include "Project/Data/Territory/NeighborData.h"
#include "Project/Network/Http/Protocol/Kin.h"
#include "Tests/Project/Data/GuildTest.h"

using namespace GLEnum;
using namespace HeaderIDs;
using testing::ElementsAre;
using FamilyTest = GuildTest;

TEST_F(FamilyTest, MembersAndRequestsAreReadApartAndSorted)
{
    FamilyData& family = *Edit(User().m_FamilyData);
    family.ExtractFamilyMgrList(Parsed(R"({"IncResRate": 2.5,
        "SignalLightCountList": [{"SignalLightType": 2, "FamilyCount": 4}], "FamilyMgrList": [
        {"UserID": 1, "Contribution": 9, "LastLoginTime": "2026-01-01 11:59:00"},
        {"UserID": 2, "LastLoginTime": "2026-01-01 11:59:59"}, {"UserID": 3, "LastLoginTime": "2026-01-01 11:59:01"},
        {"UserID": 4, "VIPPoint": 1, "LastLoginTime": "2026-01-01 11:59:01"},
        {"UserID": 5, "Contribution": 1, "LastLoginTime": "2026-01-01 11:59:01"}, {"UserID": 6}, {"UserID": 1}]})"));
    family.ExtractFamilyMgrReqList(Parsed(R"({"MyFamilyRequestCount": 3, "FamilyMgrReqList": [
        {"UserID": 1, "CreatedTime": "2026-01-01 11:00:00"}, {"UserID": 2, "CreatedTime": "2026-01-01 10:00:00"},
        {"UserID": 3, "VIPPoint": 1, "ReqFamilyFlag": 1, "CreatedTime": "2026-01-01 12:00:00"}]})"));
    EXPECT_THROW(family.ExtractFamilyMgrList(Parsed(R"({"IncResRate": 9, "FamilyMgrList": [{"UserID": ""}]})")),
                 JsonError);

    auto members = family.GetFamilyMgrDataList();
    members.insert(members.begin(), {MakePtr<FamilyMgrData>(2), MakePtr<FamilyMgrData>(1)});
    members = Sorted(members);
    EXPECT_THAT(Each(members, &FamilyCommon::m_UserID), ElementsAre(6, 5, 4, 2, 3, 1, -1, -2));
    EXPECT_THAT(Each(members, &FamilyMgrData::m_SignalLightType), ElementsAre(-1, 0, 0, 0, 0, 1, 0, 0));
    EXPECT_EQ(family.IncResRate(), 2.5f);
    EXPECT_EQ(family.GetSignalLightData(SignalLightType::Red), 4);

    const auto requests = Sorted(family.GetFamilyMgrReqDataList());
    EXPECT_THAT(Each(requests, &FamilyCommon::m_UserID), ElementsAre(3, 2, 1));
    EXPECT_THAT(Each(requests, &FamilyCommon::m_IsReqFamily), ElementsAre(0, 1, 1));
    EXPECT_EQ(User().m_CurrFamilyReqCount, 3);
}

// clang-format off
TEST_F(FamilyTest, RequestsKeepTheCountAndTheMarksOnTheMap)
{
    using enum FamilyState;
    const auto tie = [&] { return std::pair(m_Land->m_FamilyState, User().m_CurrFamilyReqCount); };
    int64_t redrawn = 0;
    User().FamilyListUpdateCallBack.Add({Body(), [&](int64_t id) { redrawn = id; }});
    constexpr auto BY_NAME = R"({"NickName": "Mei"})", BY_ID = R"({"RUserID": 9})";
    ExpectRequests({
        {FAMILY_LIST, CALL(FamilyList(10, 2, callBack)), R"({"PageIndex": 2})", R"({"FamilyCount": 11, "FamilyList": [{"UserID": 9}]})",
         RESULT(FamilyListCBData, EXPECT_EQ(result.FamilyCount, 11); EXPECT_EQ(User().GetFamilyLandDataList().at(0)->m_ItemNo, 10))},
        {FAMILY_MGR_LIST, CALL(FamilyMgrList(1, callBack)), R"({"PageIndex": 1})", R"({"CountPerPage": 5, "IncResRate": 2})",
         RESULT(FamilyMgrListCBData, EXPECT_EQ(result.CountPerPage, 5); EXPECT_EQ(User().m_FamilyData->IncResRate(), 2))},
        {FAMILY_MGR_REQ_LIST, CALL(FamilyMgrReqList(0, callBack)), R"({"PageIndex": 0})",
         R"({"FamilyRequestCount": 4, "MyFamilyRequestCount": 1})",
         RESULT(FamilyMgrReqListCBData, EXPECT_EQ(result.FamilyRequestCount, 4))},
        {FAMILY_REQUEST, CALL(FamilyRequest("Mei", callBack)), BY_NAME, R"({"RequestResCode": 2})",
         RESULT(FamilyRequestCBData, EXPECT_EQ(tie(), std::pair(None, 1)))},
        {FAMILY_REQUEST, CALL(FamilyRequest("Mei", callBack)), BY_NAME, "{}", RESULT(CommonCBData, EXPECT_EQ(tie(), std::pair(Wait, 2)))},
        {FAMILY_REQUEST_CANCEL, CALL(FamilyRequestCancel(9, callBack)), BY_ID, "{}",
         RESULT(FamilyRequestCancelCBData, EXPECT_EQ(tie(), std::pair(None, 1)))},
        {FAMILY_REQUEST, CALL(FamilyRequest("Mei", callBack)), BY_NAME, R"({"RequestResCode": 4})",
         RESULT(CommonCBData, EXPECT_EQ(tie(), std::pair(Wait, 1)))},
        {FAMILY_REQUEST, CALL(FamilyRequest("Mei", callBack)), BY_NAME, R"({"RequestResCode": 3})",
         RESULT(CommonCBData, EXPECT_EQ(tie(), std::pair(Family, 1)))},
        {FAMILY_DELETE, CALL(FamilyDelete({9, 8}, callBack)), R"({"RUserIDList": [9, 8]})", "{}",
         RESULT(FamilyDeleteCBData, EXPECT_EQ(tie(), std::pair(None, 1)); EXPECT_TRUE(User().GetFamilyLandDataList().empty()))},
        {FAMILY_APPROVE, CALL(FamilyApprove(9, callBack)), BY_ID, R"({"ApproveResCode": 1})",
         RESULT(FamilyApproveCBData, EXPECT_EQ(result.ApproveResCode, 1); EXPECT_EQ(tie(), std::pair(None, 1)))},
        {FAMILY_APPROVE, CALL(FamilyApprove(9, callBack)), BY_ID, "{}",
         RESULT(FamilyApproveCBData, EXPECT_EQ(tie(), std::pair(Family, 1)))},
        {FAMILY_REFUSE, CALL(FamilyRefuse(9, callBack)), BY_ID},
        {FAMILY_DIA_RECEIVE, CALL(FamilyBonusDiaReceive(9, callBack)), BY_ID, R"({"BonusDiaCount": 2, "DiamondCount": 12})",
         RESULT(FamilyBonusDiaReceiveCBData, EXPECT_EQ(result.BonusDiaCount, 2); EXPECT_EQ(User().m_DiamondCount, 12);
                EXPECT_EQ(redrawn, 9))},
        {FAMILY_MSG_SEND, CALL(FamilyMessageSend("Hail", "Come", callBack)), R"({"MessageTitle": "Hail", "MessageContents": "Come"})"},
        {FAMILY_INFO, CALL(FamilyInfo(9, callBack)), R"({"TargetUserID": 9})", R"({"FamilyRank": 3})",
         RESULT(FamilyInfoCBData, EXPECT_EQ(result.FamilyInfoData->m_FamilyRank, 3))},
    });
}
// clang-format on
