#pragma once
// The results of the requests about the items of heroes, and about the posts to which heroes are assigned.

#include "Engine/Core/OrderedMap.h"
#include "Engine/Data/Json.h"
#include "Project/Data/GLEnum/Shop.h"
#include "Project/Network/Http/CommonCBData.h"

struct HeroItemData;
struct UserQuestData;

struct HeroItemTransferCBData : CommonCBData
{
    static constexpr int TRANSFER_SUCESS = 0;
    static constexpr int TRANSFER_FAIL_LORD = 1;
    static constexpr int TRANSFER_FAIL_INVALIDHERO = 2;
    static constexpr int TRANSFER_FAIL_INVALIDSLOT = 3;
    static constexpr int TRANSFER_FAIL_INVALIDSTORAGE = 4;
    static constexpr int TRANSFER_FAIL_INVALIDITEMCNT = 5;
    static constexpr int TRANSFER_FAIL_INVALIDTARGET = 6;

    int TransResCode = 0;
};

struct HeroItemDeleteCBData : CommonCBData
{
    static constexpr int DELETE_SUCESS = 0;
    static constexpr int DELETE_FAIL_LORD = 1;
    static constexpr int DELETE_FAIL_INVALIDHERO = 2;
    static constexpr int DELETE_FAIL_INVALIDITEMCNT = 3;

    int DeleteResCode = 0;
};

struct HeroItemConsumeCBData : CommonCBData
{
    static constexpr int CONSUME_SUCESS = 0;
    static constexpr int CONSUME_FAIL_INVALIDHERO = 1;
    static constexpr int CONSUME_FAIL_INVALIDITEM = 2;
    static constexpr int CONSUME_FAIL_LACKITEM = 3;
    static constexpr int CONSUME_FAIL_INVALIDBUFF = 4;
    static constexpr int CONSUME_FAIL_INVALIDTERRITORY = 5;
    static constexpr int CONSUME_FAIL_UNABLESHIELD = 6;
    static constexpr int CONSUME_FAIL_UNALBLEPREMIUMQUEST = 7;
    static constexpr int CONSUME_FAIL_LACKSTORAGE = 8;
    static constexpr int CONSUME_FAIL_UNABLEHIREHERO = 9;
    static constexpr int CONSUME_FAIL_RESTRICTSHIELD = 10;

    int ConsumeResCode = 0;
    Ptr<HeroItemData> UseHeroItemData;
    Ptr<HeroItemData> RewardHeroItemData; // the used item, or the random item that it gave, or null
    Ptr<::UserQuestData> UserQuestData;   // a quest that the item has started, or null
    int HeroID = -1;                      // a hero that the item has brought, or -1
};

struct HeroItemEnchantCBData : CommonCBData
{
    static constexpr int ENCHANT_SUCESS = 0;
    static constexpr int ENCHANT_FAIL = 1;
    static constexpr int ENCHANT_FAIL_LORD = 2;
    static constexpr int ENCHANT_FAIL_INVALIDHERO = 3;
    static constexpr int ENCHANT_FAIL_INVALIDITEM = 4;
    static constexpr int ENCHANT_FAIL_ONLYEQUIPITEM = 5;
    static constexpr int ENCHANT_FAIL_LACKRES = 6;

    int EnchantResCode = 0;
};

struct HeroItemBreakCBData : CommonCBData
{
    static constexpr int BREAK_SUCESS = 0;
    static constexpr int BREAK_FAIL_LORD = 1;
    static constexpr int BREAK_FAIL_INVALIDHERO = 2;
    static constexpr int BREAK_FAIL_INVALIDITEM = 3;
    static constexpr int BREAK_FAIL_ONLYEQUIPITEM = 4;

    int BreakResCode = 0;
    OrderedMap<GLEnum::ItemEnchantResourceType, int> TakenResDict;
};

struct HeroCorpsAssignCBData : CommonCBData
{
    static constexpr int CORPS_SUCCESS = 0;
    static constexpr int CORPS_FAIL_NOTEXISTCORPS = 1;
    static constexpr int CORPS_FAIL_LORD = 2;
    static constexpr int CORPS_FAIL_INVALIDHERO = 3;
    static constexpr int CORPS_FAIL_ALREADYOTHERCORPS = 4;
    static constexpr int CORPS_FAIL_INVALIDFLAG = 5;
    static constexpr int CORPS_FAIL_INVALIDFORMATION = 6;
    static constexpr int CORPS_FAIL_INVALIDPOSITIONHERO = 7;
    static constexpr int CORPS_FAIL_EXCEEDCORPS = 8;
    static constexpr int CORPS_FAIL_INVALIDCOOLTIME = 9;
    static constexpr int CORPS_FAIL_NOTCHANGED = 10;

    int AssignResCode = 0;
};

struct HeroBuildingDeployCBData : CommonCBData
{
    static constexpr int DEPLOY_SUCCESS = 0;
    static constexpr int DEPLOY_FAIL_INVALID = 1;
    static constexpr int DEPLOY_FAIL_INVALIDHERO = 2;
    static constexpr int DEPLOY_FAIL_UNABLEHERO = 3;
    static constexpr int DEPLOY_FAIL_CORPSHERO = 4;

    int DeployResCode = 0;
    DateTime DeployTime; // set only if the hero was assigned to a post
};

struct HeroPatrolDeployCBData : CommonCBData
{
    static constexpr int DEPLOY_SUCCESS = 0;
    static constexpr int DEPLOY_FAIL_INVALIDHERO = 1;
    static constexpr int DEPLOY_FAIL_UNABLEHERO = 2;
    static constexpr int DEPLOY_FAIL_CORPSHERO = 3;
    static constexpr int DEPLOY_FAIL_MAXHERO = 4;

    int DeployResCode = 0;
};

struct HeroTrainingDeployCBData : CommonCBData
{
    static constexpr int DEPLOY_SUCCESS = 0;
    static constexpr int DEPLOY_FAIL_INVALID = 1;
    static constexpr int DEPLOY_FAIL_INVALIDHERO = 2;
    static constexpr int DEPLOY_FAIL_UNABLEHERO = 3;
    static constexpr int DEPLOY_FAIL_CORPSHERO = 4;

    int DeployResCode = 0;
};

struct TerritoryReportCBData : CommonCBData
{
    static constexpr int REPORT_SUCCESS = 0;
    static constexpr int REPORT_FAIL = 1;

    int ReportResCode = 0;
};

struct TerritoryETCFunctionCBData : CommonCBData
{
    int FuncResCode = -1;
    GLEnum::FuncType FuncType{-1};
    Json FuncValues = Json::Object();
};
