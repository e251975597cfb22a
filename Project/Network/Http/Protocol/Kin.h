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
    enum Code : int
    {
        REQ_SUCCESS = 0,
        REQ_FAIL_UNKNOW = 1, // no lord has this name
        REQ_FAIL_MAX = 2,
        REQ_FAIL_ALREADY = 3, // the other lord is in the family, perhaps only since this request
        REQ_FAIL_ALREADY_REQ = 4,
        REQ_FAIL_ME = 5
    };

    int RequestResCode = 0;
};

struct FamilyApproveCBData : CommonCBData
{
    enum Code : int
    {
        APPROVE_SUCCESS = 0,
        APPROVE_FAIL_NODATA = 1
    };

    int ApproveResCode = 0;
};

struct FamilyRefuseCBData : CommonCBData
{
    enum Code : int
    {
        REFUSE_SUCCESS = 0,
        REFUSE_FAIL_NODATA = 1
    };

    int RefuseResCode = 0;
};

struct FamilyDeleteCBData : CommonCBData
{
    enum Code : int
    {
        DELETE_SUCCESS = 0,
        DELETE_FAIL_NODATA = 1
    };

    int DeleteResCode = 0;
};

struct FamilyBonusDiaReceiveCBData : CommonCBData
{
    enum Code : int
    {
        RECEIVE_SUCCESS = 0,
        RECEIVE_FAIL_NODATA = 1
    };

    int ReceiveResCode = 0;
    int BonusDiaCount = 0;
};

struct FamilyRequestCancelCBData : CommonCBData
{
    enum Code : int
    {
        CANCEL_SUCCESS = 0,
        CANCEL_FAIL_NODATA = 1
    };

    int CancelResCode = 0;
};

struct FamilyMessageSendCBData : CommonCBData
{
    enum Code : int
    {
        SEND_SUCCESS = 0,
        SEND_FAIL_INVALIDFAMILY = 1,
        SEND_FAIL_INVALIDDATA = 2
    };

    int SendResCode = 0;
};

struct FamilyInfoCBData : CommonCBData
{
    Ptr<::FamilyInfoData> FamilyInfoData;
};
