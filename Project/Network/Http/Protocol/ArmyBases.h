#pragma once
// The results of the requests about army bases.

#include "Project/Data/GLEnum/Lands.h"
#include "Project/Network/Http/CommonCBData.h"

struct ArmyBaseLandData;
struct ArmyBaseOtherUserData;

struct ArmyBaseAddrInfoCBData : CommonCBData
{
    static constexpr int ADDRRES_SUCCESS = 0;
    static constexpr int ADDRRES_FAIL = 1;

    int ArmyBaseInfoResCode = 0;
    // Set only if a single land was requested.
    Ptr<::ArmyBaseLandData> ArmyBaseLandData;
};

struct ArmyBaseActionStartCBData : CommonCBData
{
    static constexpr int ACTION_SUCCESS = 0;
    static constexpr int ACTION_FAIL_INVALIDACTION = 1;
    static constexpr int ACTION_FAIL_NOVICE = 2;
    static constexpr int ACTION_FAIL_NOGUILD = 3;
    static constexpr int ACTION_FAIL_NOCORPS = 4;
    static constexpr int ACTION_FAIL_INVAIDHERO = 5;
    static constexpr int ACTION_FAIL_INVALIDSTARTLAND = 6;
    static constexpr int ACTION_FAIL_INVALIDTARGETLAND = 7;
    static constexpr int ACTION_FAIL_INVALIDWORLD = 8;
    static constexpr int ACTION_FAIL_UNABLEFROMTERRITORY = 9;
    static constexpr int ACTION_FAIL_COMMANDER = 10;
    static constexpr int ACTION_FAIL_LACKRESOURCE = 11;
    static constexpr int ACTION_FAIL_RESONLYFOOD = 12;
    static constexpr int ACTION_FAIL_INVALIDROUTE = 13;
    static constexpr int ACTION_FAIL_UNABLEATKSCOUT = 14;
    static constexpr int ACTION_FAIL_UNABLEMOVCON = 15;
    static constexpr int ACTION_FAIL_LACKFOOD = 16;
    static constexpr int ACTION_FAIL_LACKCONVOY = 17;
    static constexpr int ACTION_FAIL_INVALIDCORPS = 18;
    static constexpr int ACTION_FAIL_ALREADYACTION = 19;
    static constexpr int ACTION_FAIL_BANKRUPTCYGUILD = 20;
    static constexpr int ACTION_FAIL_ABNORMAL = 99;

    int BaseActionResCode = 0;
};

struct ArmyBaseHeroInfoListCBData : CommonCBData
{
    static constexpr int INFO_SUCCESS = 0;
    static constexpr int INFO_FAIL = 1;

    int BaseHeroResCode = 0;
};

struct ArmyBaseInfoCBData : CommonCBData
{
    static constexpr int INFO_SUCCESS = 0;
    static constexpr int INFO_FAIL = 99;

    int ArmyBaseInfoResCode = 0;
};

struct ArmyBaseAbandonCBData : CommonCBData
{
    static constexpr int ABANDON_SUCCESS = 0;
    static constexpr int ABANDON_FAIL_NOTMINE = 1;
    static constexpr int ABANDON_FAIL_EXISTOTHERS = 2;
    static constexpr int ABANDON_FAIL_EXCEPTION = 3;

    int BaseRetreatResCode = 0;
};

struct ArmyBaseOtherUserCBData : CommonCBData
{
    static constexpr int OTHERINFO_SUCCESS = 0;
    static constexpr int OTHERINFO_FAIL = 1;

    int BaseOtherUserResCode = 0;
    int64_t LordHeroHiredID = -1;
    std::vector<Ptr<ArmyBaseOtherUserData>> UserList;
};

struct ArmyBaseHireLordHeroCBData : CommonCBData
{
    static constexpr int HIRELORD_SUCCESS = 0;
    static constexpr int HIRELORD_FAIL_NOTMINE = 1;
    static constexpr int HIRELORD_FAIL_INVAILDHERO = 2;
    static constexpr int HIRELORD_FAIL_NOTCORPS = 3;
    static constexpr int HIRELORD_FAIL_MOVINGHERO = 4;
    static constexpr int HIRELORD_FAIL_INVALIDHERO2 = 5;
    static constexpr int HIRELORD_FAIL_SAME = 6;
    static constexpr int HIRELORD_FAIL_UNKNOWNFAIL = 7;

    int BaseChangeHeroResCode = 0;
};

struct ArmyBaseManageCBData : CommonCBData
{
    static constexpr int MANAGE_SUCCESS = 0;
    static constexpr int MANAGE_FAIL_INPUT = 1;
    static constexpr int MANAGE_FAIL_NOTCOMMANDER = 2;
    static constexpr int MANAGE_FAIL_LACKDIA = 3;
    static constexpr int MANAGE_FAIL_TAXINVALID = 10;
    static constexpr int MANAGE_FAIL_NOTCOMMANDER2 = 11;
    static constexpr int MANAGE_FAIL_TIMEINTERVAL = 12;
    static constexpr int MANAGE_FAIL_INVALID = 99;

    GLEnum::ArmyBaseManageType ArmyBaseManageType{};
    int BaseManageResCode = 0;
};
