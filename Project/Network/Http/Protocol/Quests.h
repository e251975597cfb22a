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
    static constexpr int QUEST_ORDER_SUCCESS = 0;
    static constexpr int QUEST_ORDER_FAIL_INVALID = 1;

    int QuestResCode = 0;
    GLEnum::QuestProgressType ProgressType{}; // copied from the request
};

struct QuestProgressEndCBData : CommonCBData
{
    static constexpr int QUEST_END_SUCCESS = 0;
    static constexpr int QUEST_END_FAIL_INVALID = 1;
    static constexpr int QUEST_END_FAIL_TIMEOVER = 2;
    static constexpr int QUEST_END_FAIL_INVALIDSHRINE = 3;
    static constexpr int QUEST_END_FAIL_DUPLICATEHERO = 4;
    static constexpr int QUEST_END_FAIL_RECEVEDSHRINE = 5;
    static constexpr int QUEST_END_FAIL_LACKSTORAGE = 6;
    static constexpr int QUEST_END_FAIL_LACKITEM = 7;

    int QuestResCode = 0;
    int64_t HiredLogID = 0;
};

struct EvolveQuestForHeroCBData : CommonCBData
{
    static constexpr int EVOLVEQUEST_SUCCESS = 0;
    static constexpr int EVOLVEQUEST_FAIL_MINE = 1;
    static constexpr int EVOLVEQUEST_FAIL_EXIST = 2;
    static constexpr int EVOLVEQUEST_FAIL_TARGET = 3;
    static constexpr int EVOLVEQUEST_FAIL_CONDITION = 4;
    static constexpr int EVOLVEQUEST_FAIL_ALREADY = 5;
    static constexpr int EVOLVEQUEST_FAIL_QUEST = 6;
    static constexpr int EVOLVEQUEST_FAIL_EXISTHERO = 7;
    static constexpr int EVOLVEQUEST_FAIL_ETC = 99;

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
    static constexpr int SCENE_LOG_SUCCESS = 0;
    static constexpr int SCENE_LOG_FAIL_EXIST = 1;
    static constexpr int SCENE_LOG_FAIL_NOREWARDDATA = 2;

    int SceneLogResCode = 0;
    int64_t HiredLogID = 0;
};

struct VNChangeNickNameCBData : CommonCBData
{
    static constexpr int CHANGE_SUCCESS = 0;
    static constexpr int CHANGE_FAIL_ALREADYEXIST = 1;
    static constexpr int CHANGE_FAIL_INVALIDDATA = 2;
    static constexpr int CHANGE_FAIL_INVALIDVN = 3;

    int ChangeResCode = 0;
};

struct VNChangeTerrNameCBData : CommonCBData
{
    static constexpr int CHANGE_SUCCESS = 0;
    static constexpr int CHANGE_FAIL_INVALIDDATA = 1;
    static constexpr int CHANGE_FAIL_INVALIDVN = 2;

    int ChangeResCode = 0;
};

using VNChangeUserSymbolCBData = VNChangeTerrNameCBData;
