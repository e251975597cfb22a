#pragma once
// The results of the requests about the player's family.

#include "Project/Network/Http/CommonCBData.h"

struct FamilyInfoData;

struct FamilyListCBData : CommonCBData
{
    int CountPerPage = 0;
    int64_t FamilyCount = 0;
};

using FamilyMgrListCBData = FamilyListCBData;

struct FamilyMgrReqListCBData : CommonCBData
{
    int CountPerPage = 0;
    int64_t FamilyRequestCount = 0;
};

struct FamilyRequestCBData : CommonCBData
{
    static constexpr int REQ_SUCCESS = 0;
    static constexpr int REQ_FAIL_UNKNOW = 1;
    static constexpr int REQ_FAIL_MAX = 2;
    static constexpr int REQ_FAIL_ALREADY = 3;
    static constexpr int REQ_FAIL_ALREADY_REQ = 4;
    static constexpr int REQ_FAIL_ME = 5;

    int RequestResCode = 0;
};

struct FamilyApproveCBData : CommonCBData
{
    static constexpr int APPROVE_SUCCESS = 0;
    static constexpr int APPROVE_FAIL_NODATA = 1;

    int ApproveResCode = 0;
};

struct FamilyRefuseCBData : CommonCBData
{
    static constexpr int REFUSE_SUCCESS = 0;
    static constexpr int REFUSE_FAIL_NODATA = 1;

    int RefuseResCode = 0;
};

struct FamilyDeleteCBData : CommonCBData
{
    static constexpr int DELETE_SUCCESS = 0;
    static constexpr int DELETE_FAIL_NODATA = 1;

    int DeleteResCode = 0;
};

struct FamilyBonusDiaReceiveCBData : CommonCBData
{
    static constexpr int RECEIVE_SUCCESS = 0;
    static constexpr int RECEIVE_FAIL_NODATA = 1;

    int ReceiveResCode = 0;
    int BonusDiaCount = 0;
};

struct FamilyRequestCancelCBData : CommonCBData
{
    static constexpr int CANCEL_SUCCESS = 0;
    static constexpr int CANCEL_FAIL_NODATA = 1;

    int CancelResCode = 0;
};

struct FamilyMessageSendCBData : CommonCBData
{
    static constexpr int SEND_SUCCESS = 0;
    static constexpr int SEND_FAIL_INVALIDFAMILY = 1;
    static constexpr int SEND_FAIL_INVALIDDATA = 2;

    int SendResCode = 0;
};

struct FamilyInfoCBData : CommonCBData
{
    Ptr<::FamilyInfoData> FamilyInfoData;
};
