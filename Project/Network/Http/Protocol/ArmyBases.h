#pragma once
// The results of the requests about army bases.

#include "Project/Data/GLEnum/Lands.h"
#include "Project/Network/Http/CommonCBData.h"

struct ArmyBaseLandData;
struct ArmyBaseOtherUserData;

struct ArmyBaseAddrInfoCBData : CommonCBData
{
    enum Code : int
    {
        ADDRRES_SUCCESS = 0,
        ADDRRES_FAIL = 1
    };

    int ArmyBaseInfoResCode = 0;
    // Set only if a single land was requested.
    Ptr<::ArmyBaseLandData> ArmyBaseLandData;
};

struct ArmyBaseActionStartCBData : CommonCBData
{
    enum Code : int
    {
        ACTION_SUCCESS = 0,
        ACTION_FAIL_INVALIDACTION = 1,
        ACTION_FAIL_NOVICE = 2,
        ACTION_FAIL_NOGUILD = 3,
        ACTION_FAIL_NOCORPS = 4,
        ACTION_FAIL_INVAIDHERO = 5,
        ACTION_FAIL_INVALIDSTARTLAND = 6,
        ACTION_FAIL_INVALIDTARGETLAND = 7,
        ACTION_FAIL_INVALIDWORLD = 8,
        ACTION_FAIL_UNABLEFROMTERRITORY = 9, // a town can't attack or scout such a base
        ACTION_FAIL_COMMANDER = 10,          // one of the heroes governs the holding
        ACTION_FAIL_LACKRESOURCE = 11,
        ACTION_FAIL_RESONLYFOOD = 12,
        ACTION_FAIL_INVALIDROUTE = 13,
        ACTION_FAIL_UNABLEATKSCOUT = 14,
        ACTION_FAIL_UNABLEMOVCON = 15, // no moves or convoys to this base
        ACTION_FAIL_LACKFOOD = 16,
        ACTION_FAIL_LACKCONVOY = 17, // the heroes can't carry the load
        ACTION_FAIL_INVALIDCORPS = 18,
        ACTION_FAIL_ALREADYACTION = 19,
        ACTION_FAIL_BANKRUPTCYGUILD = 20,
        ACTION_FAIL_ABNORMAL = 99
    };

    int BaseActionResCode = 0;
};

struct ArmyBaseHeroInfoListCBData : CommonCBData
{
    enum Code : int
    {
        INFO_SUCCESS = 0,
        INFO_FAIL = 1
    };

    int BaseHeroResCode = 0;
};

struct ArmyBaseInfoCBData : CommonCBData
{
    enum Code : int
    {
        INFO_SUCCESS = 0,
        INFO_FAIL = 99
    };

    int ArmyBaseInfoResCode = 0;
};

struct ArmyBaseAbandonCBData : CommonCBData
{
    enum Code : int
    {
        ABANDON_SUCCESS = 0,
        ABANDON_FAIL_NOTMINE = 1, // none of the player's heroes is there
        ABANDON_FAIL_EXISTOTHERS = 2,
        ABANDON_FAIL_EXCEPTION = 3 // nobody holds the base
    };

    int BaseRetreatResCode = 0;
};

struct ArmyBaseOtherUserCBData : CommonCBData
{
    enum Code : int
    {
        OTHERINFO_SUCCESS = 0,
        OTHERINFO_FAIL = 1
    };

    int BaseOtherUserResCode = 0;
    int64_t LordHeroHiredID = -1;
    std::vector<Ptr<ArmyBaseOtherUserData>> UserList;
};

struct ArmyBaseHireLordHeroCBData : CommonCBData
{
    enum Code : int
    {
        HIRELORD_SUCCESS = 0,
        HIRELORD_FAIL_NOTMINE = 1,
        HIRELORD_FAIL_INVAILDHERO = 2,
        HIRELORD_FAIL_NOTCORPS = 3, // the hero follows another in a corps
        HIRELORD_FAIL_MOVINGHERO = 4,
        HIRELORD_FAIL_INVALIDHERO2 = 5,
        HIRELORD_FAIL_SAME = 6,
        HIRELORD_FAIL_UNKNOWNFAIL = 7 // too soon after the last change
    };

    int BaseChangeHeroResCode = 0;
};

struct ArmyBaseManageCBData : CommonCBData
{
    enum Code : int
    {
        MANAGE_SUCCESS = 0,
        MANAGE_FAIL_INPUT = 1,
        MANAGE_FAIL_NOTCOMMANDER = 2,
        MANAGE_FAIL_LACKDIA = 3,
        MANAGE_FAIL_TAXINVALID = 10,
        MANAGE_FAIL_NOTCOMMANDER2 = 11,
        MANAGE_FAIL_TIMEINTERVAL = 12,
        MANAGE_FAIL_INVALID = 99
    };

    GLEnum::ArmyBaseManageType ArmyBaseManageType{};
    int BaseManageResCode = 0;
};
