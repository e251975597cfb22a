#pragma once
// The results of the requests about the player's marches.

#include "Project/Network/Http/CommonCBData.h"

struct KingdomActionInfoCBData : CommonCBData
{
};

struct KingdomActionCheckCBData : CommonCBData
{
};

struct KingdomActionListCBData : CommonCBData
{
};

struct KingdomActionBackCBData : CommonCBData
{
};

struct KingdomActionStartCBData : CommonCBData
{
    static constexpr int ACTION_SUCCESS = 0;
    static constexpr int ACTION_FAIL_ATTACK_OWN = 1;
    static constexpr int ACTION_FAIL_ATTACK_SHIELD = 2;
    static constexpr int ACTION_FAIL_SCOUT_MULTICORPS = 3;
    static constexpr int ACTION_FAIL_MOVING_OTHER = 4;
    static constexpr int ACTION_FAIL_MOVING_SELF = 5;
    static constexpr int ACTION_FAIL_SETTLEMENT_OTHER = 6;
    static constexpr int ACTION_FAIL_SETTLEMENT_COUNT = 7;
    static constexpr int ACTION_FAIL_SETTLEMENT_STRONG = 8;
    static constexpr int ACTION_FAIL_RESVIL_COUNT = 9;
    static constexpr int ACTION_FAIL_INVALIDINPUT = 10;
    static constexpr int ACTION_FAIL_RESCOUNT = 11;
    static constexpr int ACTION_FAIL_CONVOYCOUNT = 12;
    static constexpr int ACTION_FAIL_SHRINEINTERVAL = 13;
    static constexpr int ACTION_FAIL_ATTACKDISPATCH = 14;
    static constexpr int ACTION_FAIL_SETTLEMENT_SHRINE = 15;
    static constexpr int ACTION_FAIL_SETTLEMENTINTERVAL = 16;
    static constexpr int ACTION_FAIL_DESTROYED_CRACK = 17;
    static constexpr int ACTION_FAIL_DEPENDENCY = 18;
    static constexpr int ACTION_FAIL_GUILD_MEMBER = 19;
    static constexpr int ACTION_FAIL_RESEARCH = 20;
    static constexpr int ACTION_FAIL_LOCKEXPLORE = 21;
    static constexpr int ACTION_FAIL_BANKRUPTCYLANDATK = 22;
    static constexpr int ACTION_FAIL_BANKRUPTCYLANDDISPATCH = 23;
    static constexpr int ACTION_FAIL_TRANSNOTCOMPLETE = 24;
    static constexpr int ACTION_FAIL_ALREADYINTERCEPT = 25;
    static constexpr int ACTION_FAIL_ABNORMAL = 99;

    int ActionResCode = 0;
};

struct KingdomActionCancelCBData : CommonCBData
{
    static constexpr int ACTION_SUCCESS = 0;
    static constexpr int ACTION_FAIL_DIACOUNT = 1;
    static constexpr int ACTION_FAIL_INVALID = 2;

    int ActionResCode = 0;
};

struct KingdomActionInactivateCBData : CommonCBData
{
    static constexpr int ACTION_SUCCESS = 0;
    static constexpr int ACTION_FAIL_INVALID = 1;

    int InactivateResCode = 0;
};

struct DispatchedHeroCaptureCBData : CommonCBData
{
    static constexpr int CAPTURE_SUCCESS = 0;
    static constexpr int CAPTURE_FAIL = 1;
    static constexpr int CAPTURE_FAIL_INVALID = 2;

    int CaptureResCode = 0;
};

struct DispatchedHeroCaptureInfoCBData : CommonCBData
{
    static constexpr int INFO_SUCCESS = 0;
    static constexpr int INFO_FAIL_INVALID = 1;

    int InfoResCode = 0;
    float CaptureProbability = 0; // from 0 to 1
    int64_t CapturePeriod = 0;    // seconds
};
