#pragma once
// The results of the requests about the player's guild: its diplomacy, buildings, shrine and quests.

#include "Project/Data/GLEnum/Quests.h"
#include "Project/Network/Http/CommonCBData.h"

struct GuildDiplomacyRequestCBData : CommonCBData
{
    static constexpr int REQUEST_SUCCESS = 0;
    static constexpr int REQUEST_FAIL_INVALIDGUILD = 1;
    static constexpr int REQUEST_FAIL_COOLDOWN = 2;
    static constexpr int REQUEST_FAIL_AUTHORIZED = 3;
    static constexpr int REQUEST_FAIL_ALREADY = 4;
    static constexpr int REQUEST_FAIL_DONE = 5;
    static constexpr int REQUEST_FAIL_OTHER_SLAVE = 6;
    static constexpr int REQUEST_FAIL_SLAVE = 7;
    static constexpr int REQUEST_FAIL_BANKRUPTCY = 8;
    static constexpr int REQUEST_FAIL_MYGUILDBANKRUPTCY = 9;

    int RequestResCode = 0;
};

struct GuildDiplomacyDeleteCBData : CommonCBData
{
    static constexpr int DELETE_SUCCESS = 0;
    static constexpr int DELETE_FAIL_INVALID = 1;
    static constexpr int DELETE_FAIL_COOLDOWN = 2;
    static constexpr int DELETE_FAIL_AUTHORIZED = 3;
    static constexpr int DELETE_FAIL_CHOICE = 4;

    int DeleteResCode = 0;
};

struct GuildDiplomacyApproveCBData : CommonCBData
{
    static constexpr int APPROVE_SUCCESS = 0;
    static constexpr int APPROVE_FAIL_INVALID = 1;
    static constexpr int APPROVE_FAIL_AUTHORIZED = 2;

    int ApproveResCode = 0;
    bool ApproveFlag = false; // copied from the request
};

struct GuildChooseAllianceCBData : CommonCBData
{
    static constexpr int CHOOSE_SUCCESS = 0;
    static constexpr int CHOOSE_FAIL_INVALIDDATA = 1;
    static constexpr int CHHOSE_FAIL_AUTHORIZED = 2;

    int ChooseResCode = 0;
};

struct GuildReceiveTradeTaxCBData : CommonCBData
{
    static constexpr int RECV_SUCCESS = 0;
    static constexpr int RECV_FAIL_AUTHORIZED = 1;
    static constexpr int RECV_FAIL_INVALIDDATA = 2;

    int ReceiveResCode = 0;
    int64_t TaxGoldCount = 0;
};

struct GuildStartConstructionCBData : CommonCBData
{
    static constexpr int CONST_SUCCESS = 0;
    static constexpr int CONST_FAIL_EXISTGUILD = 1;
    static constexpr int CONST_FAIL_AUTH = 2;
    static constexpr int CONST_FAIL_RESOURCE = 3;
    static constexpr int CONST_FAIL_REQUIRE = 4;
    static constexpr int CONST_FAIL_LIMIT = 5;
    static constexpr int CONST_FAIL_LIMITACTIVE = 6;
    static constexpr int CONST_FAIL_LIMITSHRINE = 7;
    static constexpr int CONST_FAIL_ALREADY = 8;
    static constexpr int CONST_FAIL_MAXLEVEL = 9;

    int ConstResCode = 0;
};

struct GuildImmediateConstCBData : CommonCBData
{
    static constexpr int CONST_SUCCESS = 0;
    static constexpr int CONST_FAIL_EXISTGUILD = 1;
    static constexpr int CONST_FAIL_AUTH = 2;
    static constexpr int CONST_FAIL_DIAMOND = 3;
    static constexpr int CONST_FAIL_TARGET = 4;

    int ConstResCode = 0;
};

struct GuildBuildingActivateCBData : CommonCBData
{
    static constexpr int ACTIVE_SUCCESS = 0;
    static constexpr int ACTIVE_FAIL_GUILD = 1;
    static constexpr int ACTIVE_FAIL_BUILDING = 2;
    static constexpr int ACTIVE_FAIL_NOTCONSTRUCT = 3;
    static constexpr int ACTIVE_FAIL_CONTRIBUTION = 4;
    static constexpr int ACTIVE_FAIL_MAXLEVEL = 5;

    int ActivateResCode = 0;
};

struct GuildActiveBuildingResetCBData : CommonCBData
{
    static constexpr int RESET_SUCCESS = 0;
    static constexpr int RESET_FAIL_GUILD = 1;
    static constexpr int RESET_FAIL_DIAMOND = 2;
    static constexpr int RESET_FAIL_TARGET = 3;

    int ResetResCode = 0;
};

struct GuildShrinePeriodSetCBData : CommonCBData
{
    static constexpr int CHANGE_SUCCESS = 0;
    static constexpr int CHANGE_FAIL_AUTH = 1;
    static constexpr int CHANGE_FAIL_BUILDING = 2;
    static constexpr int CHANGE_FAIL_ALREADY = 3;
    static constexpr int CHANGE_FAIL_RESOURCE = 4;
    static constexpr int CHANGE_FAIL_EXPIRED = 5;
    static constexpr int CHANGE_FAIL_LIMIT = 6;

    int ChangeResCode = 0;
};

struct GuildShrineCountChangeCBData : CommonCBData
{
    static constexpr int CHANGE_SUCCESS = 0;
    static constexpr int CHANGE_FAIL_AUTH = 1;
    static constexpr int CHANGE_FAIL_BUILDING = 2;
    static constexpr int CHANGE_FAIL_RESOURCE = 3;
    static constexpr int CHANGE_FAIL_LIMIT = 4;

    int ChangeResCode = 0;
};

struct GuildShrineBuildingResetCBData : CommonCBData
{
    static constexpr int RESET_SUCCESS = 0;
    static constexpr int RESET_FAIL_AUTH = 1;
    static constexpr int RESET_FAIL_TARGET = 2;

    // The values of `resetType` in the request. `CANCEL` gives up the guild's statue; `STOP` only ends the period in
    // which the statue is active.
    static constexpr int RESET_TYPE_CANCEL = 0;
    static constexpr int RESET_TYPE_STOP = 1;

    int ResetResCode = 0;
};

struct GuildQuestProgressOrderCBData : CommonCBData
{
    static constexpr int QUEST_ORDER_SUCCESS = 0;
    static constexpr int QUEST_ORDER_FAIL_INVALID = 1;

    int QuestResCode = 0;
    GLEnum::GuildQuestProgressType ProgressType{}; // copied from the request
};

struct GuildQuestProgressEndCBData : CommonCBData
{
    static constexpr int QUEST_END_SUCCESS = 0;
    static constexpr int QUEST_END_FAIL_INVALID = 1;
    static constexpr int QUEST_END_FAIL_NOGUILD = 2;
    static constexpr int QUEST_END_FAIL_AUTH = 3;

    int QuestResCode = 0;
};

struct GuildQuestResetCBData : CommonCBData
{
    static constexpr int RESET_SUCCESS = 0;
    static constexpr int RESET_FAIL_NOGUILD = 1;
    static constexpr int RESET_FAIL_LACK_DIAMOND = 2;
    static constexpr int RESET_FAIL_AUTH = 3;
    static constexpr int RESET_FAIL_NEWQUEST = 4;

    int ResetResCode = 0;
};
