#pragma once
// The results of the requests about the heroes of a holding: the temple's offer, the lord and the roster.

#include "Project/Data/GLEnum/Heroes.h"
#include "Project/Network/Http/CommonCBData.h"

using TempleHeroListCBData = CommonCBData;

struct UpdateTempleHeroListCBData : CommonCBData
{
    static constexpr int UPDATE_SUCCESS = 0;
    static constexpr int UPDATE_FAIL_DIACOUNT = 1;
    static constexpr int UPDATE_FAIL_INVALIDSHRINE = 2;
    static constexpr int UPDATE_FAIL_FREECOUNT = 3;

    int UpdateListResCode = 0;
    GLEnum::TempleUpdateType UpdateType{};
};

struct ChangeTempleHeroCBData : CommonCBData
{
    static constexpr int CHANGE_SUCCESS = 0;
    static constexpr int CHANGE_FAIL_DIACOUNT = 1;
    static constexpr int CHANGE_FAIL_INVALIDSHRINE = 2;
    static constexpr int CHANGE_FAIL_INVALIDHERO = 3;

    int ChangeResCode = 0;
};

struct HireTempleHeroCBData : CommonCBData
{
    // The hire types: HIRE brings the hero into the holding, COLLECT only adds the hero to the collection.
    static constexpr int HIRE = 0;
    static constexpr int COLLECT = 1;

    static constexpr int HIRE_SUCCESS = 0;
    static constexpr int HIRE_FAIL_INVALIDHERO = 1;
    static constexpr int HIRE_FAIL_EXCEEDCOUNT = 2;
    static constexpr int HIRE_FAIL_ALREADYHIRED = 3;
    static constexpr int HIRE_FAIL_INVALIDSHRINE = 4;

    int HireResCode = 0;
    int64_t HiredLogID = 0;
};

struct HireLordHeroCBData : CommonCBData
{
    static constexpr int HIRELORD_SUCCESS = 0;
    static constexpr int HIRELORD_FAIL_TIME = 1;
    static constexpr int HIRELORD_FAIL_ALREADYLORD = 2;
    static constexpr int HIRELORD_FAIL_INVALIDHERO = 3;

    int HireLordResCode = 0;
};

struct ChangeLordHeroGreetingCBData : CommonCBData
{
    static constexpr int CHANGE_SUCCESS = 0;
    static constexpr int CHANGE_FAIL_INVALID = 1;
    static constexpr int CHANGE_FAIL_INVALIDINPUT = 2;

    int ChangeResCode = 0;
};

struct DeleteTerritoryHeroCBData : CommonCBData
{
    static constexpr int DELETE_SUCCESS = 0;
    static constexpr int DELETE_FAIL_LORDHERO = 1;
    static constexpr int DELETE_FAIL_DEFAULTHERO = 2;
    static constexpr int DELETE_FAIL_INVALIDHERO = 3;
    static constexpr int DELETE_FAIL_LOCKHERO = 4;

    int DeleteResCode = 0;
};

struct UnionTerritoryHeroCBData : CommonCBData
{
    static constexpr int UNION_SUCCESS = 0;
    static constexpr int UNION_FAIL_LORDHERO = 1;
    static constexpr int UNION_FAIL_DEFAULTHERO = 2;
    static constexpr int UNION_FAIL_INVALIDHERO = 3;
    static constexpr int UNION_FAIL_LOCKHERO = 4;

    int UnionResCode = 0;
};

struct RewardHeroGradeCollectCBData : CommonCBData
{
    static constexpr int RECEIVE_SUCCESS = 0;
    static constexpr int RECEIVE_FAIL_INCOMPLETE = 1;
    static constexpr int RECEIVE_FAIL_ALREADY = 2;

    int ReceiveResCode = 0;
};
