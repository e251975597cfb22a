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
    enum Code : int
    {
        ACTION_SUCCESS = 0,
        ACTION_FAIL_ATTACK_OWN = 1,
        ACTION_FAIL_ATTACK_SHIELD = 2,
        ACTION_FAIL_SCOUT_MULTICORPS = 3,
        ACTION_FAIL_MOVING_OTHER = 4,     // the target is a village, or not the player's
        ACTION_FAIL_MOVING_SELF = 5,      // the target is where the march starts
        ACTION_FAIL_SETTLEMENT_OTHER = 6, // not a free town site
        ACTION_FAIL_SETTLEMENT_COUNT = 7,
        ACTION_FAIL_SETTLEMENT_STRONG = 8, // the site lies farther east than the settlers' home
        ACTION_FAIL_RESVIL_COUNT = 9,      // the player may not have another village
        ACTION_FAIL_INVALIDINPUT = 10,
        ACTION_FAIL_RESCOUNT = 11,
        ACTION_FAIL_CONVOYCOUNT = 12, // the heroes can't carry the load
        ACTION_FAIL_SHRINEINTERVAL = 13,
        ACTION_FAIL_ATTACKDISPATCH = 14,    // the player's heroes are guests there
        ACTION_FAIL_SETTLEMENT_SHRINE = 15, // settlers can't set out from a shrine
        ACTION_FAIL_SETTLEMENTINTERVAL = 16,
        ACTION_FAIL_DESTROYED_CRACK = 17,
        ACTION_FAIL_DEPENDENCY = 18,
        ACTION_FAIL_GUILD_MEMBER = 19,
        ACTION_FAIL_RESEARCH = 20,
        ACTION_FAIL_LOCKEXPLORE = 21,
        ACTION_FAIL_BANKRUPTCYLANDATK = 22,
        ACTION_FAIL_BANKRUPTCYLANDDISPATCH = 23,
        ACTION_FAIL_TRANSNOTCOMPLETE = 24,
        ACTION_FAIL_ALREADYINTERCEPT = 25,
        ACTION_FAIL_ABNORMAL = 99 // any other reason, for example that a hero isn't free or the target is gone
    };

    int ActionResCode = 0;
};

struct KingdomActionCancelCBData : CommonCBData
{
    enum Code : int
    {
        ACTION_SUCCESS = 0,
        ACTION_FAIL_DIACOUNT = 1,
        ACTION_FAIL_INVALID = 2
    };

    int ActionResCode = 0;
};

struct KingdomActionInactivateCBData : CommonCBData
{
    enum Code : int
    {
        ACTION_SUCCESS = 0,
        ACTION_FAIL_INVALID = 1
    };

    int InactivateResCode = 0;
};

struct DispatchedHeroCaptureCBData : CommonCBData
{
    enum Code : int
    {
        CAPTURE_SUCCESS = 0,
        CAPTURE_FAIL = 1,
        CAPTURE_FAIL_INVALID = 2
    };

    int CaptureResCode = 0;
};

struct DispatchedHeroCaptureInfoCBData : CommonCBData
{
    enum Code : int
    {
        INFO_SUCCESS = 0,
        INFO_FAIL_INVALID = 1
    };

    int InfoResCode = 0;
    float CaptureProbability = 0; // from 0 to 1
    int64_t CapturePeriod = 0;    // seconds
};
