#pragma once
// The results of the requests about quests and their stories.

#include "Project/Data/GLEnum/Quests.h"
#include "Project/Network/Http/CommonCBData.h"

struct UserQuestData;

struct QuestListCBData : CommonCBData
{
};

struct QuestInfoCBData : CommonCBData
{
};

struct QuestCountCBData : CommonCBData
{
};

// If the quest asks the player to review the game, `MarketURL` of CommonCBData is the page for the review.
struct QuestProgressOrderCBData : CommonCBData
{
    enum Code : int
    {
        QUEST_ORDER_SUCCESS = 0,
        QUEST_ORDER_FAIL_INVALID = 1
    };

    int QuestResCode = 0;
    GLEnum::QuestProgressType ProgressType{}; // copied from the request
};

struct QuestProgressEndCBData : CommonCBData
{
    enum Code : int
    {
        QUEST_END_SUCCESS = 0,
        QUEST_END_FAIL_INVALID = 1, // not fulfilled, or the lord can't pay what the quest takes
        QUEST_END_FAIL_TIMEOVER = 2,
        QUEST_END_FAIL_INVALIDSHRINE = 3, // the player no longer has the shrine
        QUEST_END_FAIL_DUPLICATEHERO = 4, // the reward is a hero whom the lord has already
        QUEST_END_FAIL_RECEVEDSHRINE = 5, // this reward can't be taken at a shrine
        QUEST_END_FAIL_LACKSTORAGE = 6,
        QUEST_END_FAIL_LACKITEM = 7
    };

    int QuestResCode = 0;
    int64_t HiredLogID = 0; // -1 if nobody was hired, but a hero has evolved
};

struct EvolveQuestForHeroCBData : CommonCBData
{
    enum Code : int
    {
        EVOLVEQUEST_SUCCESS = 0,
        EVOLVEQUEST_FAIL_MINE = 1, // the player doesn't have this hero
        EVOLVEQUEST_FAIL_EXIST = 2,
        EVOLVEQUEST_FAIL_TARGET = 3, // this hero can't evolve
        EVOLVEQUEST_FAIL_CONDITION = 4,
        EVOLVEQUEST_FAIL_ALREADY = 5,
        EVOLVEQUEST_FAIL_QUEST = 6,
        EVOLVEQUEST_FAIL_EXISTHERO = 7, // the player already has the evolved hero
        EVOLVEQUEST_FAIL_ETC = 99
    };

    int EvolveQuestResCode = 0;
    // The quest that has started, or null. The player's list of quests doesn't contain it until the list is requested
    // again.
    Ptr<::UserQuestData> UserQuestData;
};

struct VisualNovelLogListCBData : CommonCBData
{
};

struct VisualNovelSceneDataListCBData : CommonCBData
{
};

struct VisualNovelSceneLogCBData : CommonCBData
{
    enum Code : int
    {
        SCENE_LOG_SUCCESS = 0,
        SCENE_LOG_FAIL_EXIST = 1, // already logged
        SCENE_LOG_FAIL_NOREWARDDATA = 2
    };

    int SceneLogResCode = 0;
    int64_t HiredLogID = 0;
};

struct VNChangeNickNameCBData : CommonCBData
{
    enum Code : int
    {
        CHANGE_SUCCESS = 0,
        CHANGE_FAIL_ALREADYEXIST = 1,
        CHANGE_FAIL_INVALIDDATA = 2,
        CHANGE_FAIL_INVALIDVN = 3 // the story doesn't ask for a name now
    };

    int ChangeResCode = 0;
};

struct VNChangeTerrNameCBData : CommonCBData
{
    enum Code : int
    {
        CHANGE_SUCCESS = 0,
        CHANGE_FAIL_INVALIDDATA = 1,
        CHANGE_FAIL_INVALIDVN = 2 // the story doesn't ask for this now
    };

    int ChangeResCode = 0;
};

using VNChangeUserSymbolCBData = VNChangeTerrNameCBData;
