#pragma once
// The results of the requests about the player's guild: its diplomacy, buildings, shrine and quests.

#include "Project/Data/GLEnum/Quests.h"
#include "Project/Network/Http/CommonCBData.h"

struct GuildDiplomacyRequestCBData : CommonCBData
{
    enum Code : int
    {
        REQUEST_SUCCESS = 0,
        REQUEST_FAIL_INVALIDGUILD = 1,
        REQUEST_FAIL_COOLDOWN = 2,
        REQUEST_FAIL_AUTHORIZED = 3,  // the player lacks the right
        REQUEST_FAIL_ALREADY = 4,     // a proposal between the two guilds is still open
        REQUEST_FAIL_DONE = 5,        // the two guilds already have a treaty or a war
        REQUEST_FAIL_OTHER_SLAVE = 6, // the other guild is a vassal
        REQUEST_FAIL_SLAVE = 7,       // the player's guild is a vassal
        REQUEST_FAIL_BANKRUPTCY = 8,  // the other guild is bankrupt
        REQUEST_FAIL_MYGUILDBANKRUPTCY = 9
    };

    int RequestResCode = 0;
};

struct GuildDiplomacyDeleteCBData : CommonCBData
{
    enum Code : int
    {
        DELETE_SUCCESS = 0,
        DELETE_FAIL_INVALID = 1, // there is no treaty that the player's guild can end
        DELETE_FAIL_COOLDOWN = 2,
        DELETE_FAIL_AUTHORIZED = 3, // the player lacks the right
        DELETE_FAIL_CHOICE = 4      // a proposal is still open, or the guild has to choose a side in a war
    };

    int DeleteResCode = 0;
};

struct GuildDiplomacyApproveCBData : CommonCBData
{
    enum Code : int
    {
        APPROVE_SUCCESS = 0,
        APPROVE_FAIL_INVALID = 1,
        APPROVE_FAIL_AUTHORIZED = 2 // the player lacks the right
    };

    int ApproveResCode = 0;
    bool ApproveFlag = false; // copied from the request
};

struct GuildChooseAllianceCBData : CommonCBData
{
    enum Code : int
    {
        CHOOSE_SUCCESS = 0,
        CHOOSE_FAIL_INVALIDDATA = 1, // the guild needn't choose between these two
        CHHOSE_FAIL_AUTHORIZED = 2   // the player lacks the right
    };

    int ChooseResCode = 0;
};

struct GuildReceiveTradeTaxCBData : CommonCBData
{
    enum Code : int
    {
        RECV_SUCCESS = 0,
        RECV_FAIL_AUTHORIZED = 1, // the player lacks the right
        RECV_FAIL_INVALIDDATA = 2 // not a vassal of the player's guild
    };

    int ReceiveResCode = 0;
    int64_t TaxGoldCount = 0;
};

struct GuildStartConstructionCBData : CommonCBData
{
    enum Code : int
    {
        CONST_SUCCESS = 0,
        CONST_FAIL_EXISTGUILD = 1, // the player is in no guild
        CONST_FAIL_AUTH = 2,
        CONST_FAIL_RESOURCE = 3,
        CONST_FAIL_REQUIRE = 4,
        CONST_FAIL_LIMIT = 5,       // all builders are busy
        CONST_FAIL_LIMITACTIVE = 6, // the guild already has a statue
        CONST_FAIL_LIMITSHRINE = 7, // the statue would stand in more shrines than the guild has, or than are allowed
        CONST_FAIL_ALREADY = 8,     // under construction
        CONST_FAIL_MAXLEVEL = 9
    };

    int ConstResCode = 0;
};

struct GuildImmediateConstCBData : CommonCBData
{
    enum Code : int
    {
        CONST_SUCCESS = 0,
        CONST_FAIL_EXISTGUILD = 1, // the player is in no guild
        CONST_FAIL_AUTH = 2,
        CONST_FAIL_DIAMOND = 3,
        CONST_FAIL_TARGET = 4 // not under construction
    };

    int ConstResCode = 0;
};

struct GuildBuildingActivateCBData : CommonCBData
{
    enum Code : int
    {
        ACTIVE_SUCCESS = 0,
        ACTIVE_FAIL_GUILD = 1,
        ACTIVE_FAIL_BUILDING = 2,     // not built, or not a building that members activate
        ACTIVE_FAIL_NOTCONSTRUCT = 3, // the guild hasn't built this level yet
        ACTIVE_FAIL_CONTRIBUTION = 4,
        ACTIVE_FAIL_MAXLEVEL = 5
    };

    int ActivateResCode = 0;
};

struct GuildActiveBuildingResetCBData : CommonCBData
{
    enum Code : int
    {
        RESET_SUCCESS = 0,
        RESET_FAIL_GUILD = 1,
        RESET_FAIL_DIAMOND = 2,
        RESET_FAIL_TARGET = 3 // the player has activated nothing
    };

    int ResetResCode = 0;
};

struct GuildShrinePeriodSetCBData : CommonCBData
{
    enum Code : int
    {
        CHANGE_SUCCESS = 0,
        CHANGE_FAIL_AUTH = 1,
        CHANGE_FAIL_BUILDING = 2, // the guild has no finished statue
        CHANGE_FAIL_ALREADY = 3,  // the statue's bonus is still running
        CHANGE_FAIL_RESOURCE = 4,
        CHANGE_FAIL_EXPIRED = 5,
        CHANGE_FAIL_LIMIT = 6 // the statue stands in more shrines than the guild has, or than are allowed
    };

    int ChangeResCode = 0;
};

struct GuildShrineCountChangeCBData : CommonCBData
{
    enum Code : int
    {
        CHANGE_SUCCESS = 0,
        CHANGE_FAIL_AUTH = 1,
        CHANGE_FAIL_BUILDING = 2, // the guild has no finished statue, or its bonus is still running
        CHANGE_FAIL_RESOURCE = 3,
        CHANGE_FAIL_LIMIT = 4 // the statue would stand in more shrines than the guild has, or than are allowed
    };

    int ChangeResCode = 0;
};

struct GuildShrineBuildingResetCBData : CommonCBData
{
    enum Code : int
    {
        RESET_SUCCESS = 0,
        RESET_FAIL_AUTH = 1,
        RESET_FAIL_TARGET = 2 // the guild has no statue
    };

    // The values of `resetType` in the request. `CANCEL` gives up the guild's statue; `STOP` only ends the period in
    // which the statue is active.
    static constexpr int RESET_TYPE_CANCEL = 0;
    static constexpr int RESET_TYPE_STOP = 1;

    int ResetResCode = 0;
};

struct GuildQuestProgressOrderCBData : CommonCBData
{
    enum Code : int
    {
        QUEST_ORDER_SUCCESS = 0,
        QUEST_ORDER_FAIL_INVALID = 1 // not a new mission, or the player lacks the right
    };

    int QuestResCode = 0;
    GLEnum::GuildQuestProgressType ProgressType{}; // copied from the request
};

struct GuildQuestProgressEndCBData : CommonCBData
{
    enum Code : int
    {
        QUEST_END_SUCCESS = 0,
        QUEST_END_FAIL_INVALID = 1, // the mission has no reward to collect
        QUEST_END_FAIL_NOGUILD = 2,
        QUEST_END_FAIL_AUTH = 3
    };

    int QuestResCode = 0;
};

struct GuildQuestResetCBData : CommonCBData
{
    enum Code : int
    {
        RESET_SUCCESS = 0,
        RESET_FAIL_NOGUILD = 1,
        RESET_FAIL_LACK_DIAMOND = 2,
        RESET_FAIL_AUTH = 3,
        RESET_FAIL_NEWQUEST = 4 // the quest is finished, or there is no other
    };

    int ResetResCode = 0;
};
