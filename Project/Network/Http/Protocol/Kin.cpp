#include "Project/Network/Http/Protocol/Kin.h"

#include "Project/Data/Family/FamilyData.h"
#include "Project/Data/Territory/NeighborData.h"
#include "Project/Network/Http/Protocol/Family.h"

namespace
{
using GLEnum::FamilyState;
using GLEnum::MessageReqType;
} // namespace

void HttpNetworkManager::FamilyList(int startIndex, int pageIndex, NetCallBack callBack)
{
    Send(HeaderIDs::FAMILY_LIST, {{"PageIndex", pageIndex}}, callBack,
         [=](const Json& reply, FamilyListCBData& result)
         {
             result.CountPerPage = reply.GetInt("CountPerPage");
             result.FamilyCount = reply.GetLong("FamilyCount");
             EditUser().ExtractFamilyLandList(startIndex, reply);
         });
}

void HttpNetworkManager::FamilyMgrList(int pageIndex, NetCallBack callBack)
{
    Send(HeaderIDs::FAMILY_MGR_LIST, {{"PageIndex", pageIndex}}, callBack,
         [](const Json& reply, FamilyMgrListCBData& result)
         {
             result.CountPerPage = reply.GetInt("CountPerPage");
             result.FamilyCount = reply.GetLong("FamilyCount");
             Edit(User().m_FamilyData)->ExtractFamilyMgrList(reply);
         });
}

void HttpNetworkManager::FamilyMgrReqList(int pageIndex, NetCallBack callBack)
{
    Send(HeaderIDs::FAMILY_MGR_REQ_LIST, {{"PageIndex", pageIndex}}, callBack,
         [](const Json& reply, FamilyMgrReqListCBData& result)
         {
             result.CountPerPage = reply.GetInt("CountPerPage");
             result.FamilyRequestCount = reply.GetLong("FamilyRequestCount");
             Edit(User().m_FamilyData)->ExtractFamilyMgrReqList(reply);
         });
}

void HttpNetworkManager::FamilyRequest(const std::string& lordName, NetCallBack callBack)
{
    Send(HeaderIDs::FAMILY_REQUEST, {{"NickName", lordName}}, callBack,
         [=](const Json& reply, FamilyRequestCBData& result)
         {
             using Result = FamilyRequestCBData;
             const int code = result.RequestResCode = reply.GetInt("RequestResCode");
             if (code == Result::REQ_SUCCESS)
                 ++EditUser().m_CurrFamilyReqCount;
             if (code == Result::REQ_SUCCESS || code == Result::REQ_FAIL_ALREADY_REQ)
                 EditUser().ChangeFamilyStateData(lordName, FamilyState::Wait);
             else if (code == Result::REQ_FAIL_ALREADY)
             {
                 EditUser().ChangeFamilyStateData(lordName, FamilyState::Family);
                 // If the other lord had asked first, this request was a yes, and his mail no longer counts as unread.
                 UserInfoData::UpdateMessageCount();
             }
         });
}

void HttpNetworkManager::FamilyApprove(int64_t familyID, NetCallBack callBack)
{
    Send(HeaderIDs::FAMILY_APPROVE, {{"RUserID", familyID}}, callBack,
         OWN_CODE(FamilyApproveCBData, ApproveResCode,
                  [=]
                  {
                      EditUser().EndMailedRequest(MessageReqType::ReqFamily, familyID);
                      EditUser().ChangeFamilyStateData(familyID, FamilyState::Family);
                  }));
}

void HttpNetworkManager::FamilyRefuse(int64_t familyID, NetCallBack callBack)
{
    Send(HeaderIDs::FAMILY_REFUSE, {{"RUserID", familyID}}, callBack,
         OWN_CODE(FamilyRefuseCBData, RefuseResCode,
                  [=] { EditUser().EndMailedRequest(MessageReqType::ReqFamily, familyID); }));
}

void HttpNetworkManager::FamilyDelete(IDList familyIDList, NetCallBack callBack)
{
    Send(HeaderIDs::FAMILY_DELETE, {{"RUserIDList", familyIDList}}, callBack,
         OWN_CODE(FamilyDeleteCBData, DeleteResCode, [=] { EditUser().ExtractDeleteFamilyList(familyIDList); }));
}

void HttpNetworkManager::FamilyBonusDiaReceive(int64_t familyID, NetCallBack callBack)
{
    Send(HeaderIDs::FAMILY_DIA_RECEIVE, {{"RUserID", familyID}}, callBack,
         [=](const Json& reply, FamilyBonusDiaReceiveCBData& result)
         {
             result.ReceiveResCode = reply.GetInt("ReceiveResCode");
             result.BonusDiaCount = reply.GetInt("BonusDiaCount");
             EditUser().ExtractDiaCount(reply);
             if (const Edit<FamilyLandData> member = User().GetFamilyLandData(familyID))
                 member->m_BonusDiaCount = 0;
             User().FamilyListUpdateCallBack.Raise(familyID);
         });
}

void HttpNetworkManager::FamilyRequestCancel(int64_t familyID, NetCallBack callBack)
{
    Send(HeaderIDs::FAMILY_REQUEST_CANCEL, {{"RUserID", familyID}}, callBack,
         OWN_CODE(FamilyRequestCancelCBData, CancelResCode,
                  [=]
                  {
                      --EditUser().m_CurrFamilyReqCount;
                      EditUser().ChangeFamilyStateData(familyID, FamilyState::None);
                  }));
}

void HttpNetworkManager::FamilyMessageSend(const std::string& title, const std::string& contents, NetCallBack callBack)
{
    Send(HeaderIDs::FAMILY_MSG_SEND, {{"MessageTitle", title}, {"MessageContents", contents}}, callBack,
         OWN_CODE(FamilyMessageSendCBData, SendResCode));
}

void HttpNetworkManager::FamilyInfo(int64_t targetUserID, NetCallBack callBack)
{
    Send(HeaderIDs::FAMILY_INFO, {{"TargetUserID", targetUserID}}, callBack,
         [=](const Json& reply, FamilyInfoCBData& result)
         {
             result.FamilyInfoData = MakePtr<FamilyInfoData>(reply);
             if (const Edit<FamilyLandData> member = User().GetFamilyLandData(targetUserID))
                 member->m_FamilyInfoData = result.FamilyInfoData;
         });
}
