#pragma once
// The results of the requests about the heroes of a holding: the temple's offer, the lord and the roster.

#include "Project/Data/GLEnum/Heroes.h"
#include "Project/Network/Http/CommonCBData.h"

using TempleHeroListCBData = CommonCBData;

struct UpdateTempleHeroListCBData : CommonCBData
{
    enum Code : int
    {
        UPDATE_SUCCESS = 0,
        UPDATE_FAIL_DIACOUNT = 1,
        UPDATE_FAIL_INVALIDSHRINE = 2, // the shrine is lost, or the holding has no temple
        UPDATE_FAIL_FREECOUNT = 3      // the player has no ticket for a free update
    };

    int UpdateListResCode = 0;
    GLEnum::TempleUpdateType UpdateType{};
};

struct ChangeTempleHeroCBData : CommonCBData
{
    enum Code : int
    {
        CHANGE_SUCCESS = 0,
        CHANGE_FAIL_DIACOUNT = 1,
        CHANGE_FAIL_INVALIDSHRINE = 2,
        CHANGE_FAIL_INVALIDHERO = 3
    };

    int ChangeResCode = 0;
};

struct HireTempleHeroCBData : CommonCBData
{
    // The hire types: HIRE brings the hero into the holding, COLLECT only adds the hero to the collection.
    static constexpr int HIRE = 0;
    static constexpr int COLLECT = 1;

    enum Code : int
    {
        HIRE_SUCCESS = 0,
        HIRE_FAIL_INVALIDHERO = 1,
        HIRE_FAIL_EXCEEDCOUNT = 2,
        HIRE_FAIL_ALREADYHIRED = 3,
        HIRE_FAIL_INVALIDSHRINE = 4
    };

    int HireResCode = 0;
    int64_t HiredLogID = 0;
};

struct HireLordHeroCBData : CommonCBData
{
    enum Code : int
    {
        HIRELORD_SUCCESS = 0,
        HIRELORD_FAIL_TIME = 1,        // too soon after the last appointment
        HIRELORD_FAIL_ALREADYLORD = 2, // the hero has a post, or is in a corps
        HIRELORD_FAIL_INVALIDHERO = 3  // the hero is away, or has no hit points
    };

    int HireLordResCode = 0;
};

struct ChangeLordHeroGreetingCBData : CommonCBData
{
    enum Code : int
    {
        CHANGE_SUCCESS = 0,
        CHANGE_FAIL_INVALID = 1, // only towns have a greeting
        CHANGE_FAIL_INVALIDINPUT = 2
    };

    int ChangeResCode = 0;
};

struct DeleteTerritoryHeroCBData : CommonCBData
{
    enum Code : int
    {
        DELETE_SUCCESS = 0,
        DELETE_FAIL_LORDHERO = 1,    // the hero has a post, is in a corps, or is about to pass on a property
        DELETE_FAIL_DEFAULTHERO = 2, // the hero belongs to the story
        DELETE_FAIL_INVALIDHERO = 3,
        DELETE_FAIL_LOCKHERO = 4
    };

    int DeleteResCode = 0;
};

struct UnionTerritoryHeroCBData : CommonCBData
{
    enum Code : int
    {
        UNION_SUCCESS = 0,
        UNION_FAIL_LORDHERO = 1,    // a hero governs the holding, is in a corps, or is about to pass on a property
        UNION_FAIL_DEFAULTHERO = 2, // a hero belongs to the story
        UNION_FAIL_INVALIDHERO = 3,
        UNION_FAIL_LOCKHERO = 4
    };

    int UnionResCode = 0;
};

struct RewardHeroGradeCollectCBData : CommonCBData
{
    enum Code : int
    {
        RECEIVE_SUCCESS = 0,
        RECEIVE_FAIL_INCOMPLETE = 1,
        RECEIVE_FAIL_ALREADY = 2
    };

    int ReceiveResCode = 0;
};
