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
    enum Code : int
    {
        TRANSFER_SUCESS = 0,
        TRANSFER_FAIL_LORD = 1, // the governor's equipment can't be changed
        TRANSFER_FAIL_INVALIDHERO = 2,
        TRANSFER_FAIL_INVALIDSLOT = 3,
        TRANSFER_FAIL_INVALIDSTORAGE = 4, // the warehouse or the hero's bag is full
        TRANSFER_FAIL_INVALIDITEMCNT = 5,
        TRANSFER_FAIL_INVALIDTARGET = 6
    };

    int TransResCode = 0;
};

struct HeroItemDeleteCBData : CommonCBData
{
    enum Code : int
    {
        DELETE_SUCESS = 0,
        DELETE_FAIL_LORD = 1, // the governor's equipment can't be changed
        DELETE_FAIL_INVALIDHERO = 2,
        DELETE_FAIL_INVALIDITEMCNT = 3
    };

    int DeleteResCode = 0;
};

struct HeroItemConsumeCBData : CommonCBData
{
    enum Code : int
    {
        CONSUME_SUCESS = 0,
        CONSUME_FAIL_INVALIDHERO = 1,
        CONSUME_FAIL_INVALIDITEM = 2, // not a consumable item
        CONSUME_FAIL_LACKITEM = 3,
        CONSUME_FAIL_INVALIDBUFF = 4, // the item has no effect here
        CONSUME_FAIL_INVALIDTERRITORY = 5,
        CONSUME_FAIL_UNABLESHIELD = 6, // an army is on its way to attack or scout another lord
        CONSUME_FAIL_UNALBLEPREMIUMQUEST = 7,
        CONSUME_FAIL_LACKSTORAGE = 8,
        CONSUME_FAIL_UNABLEHIREHERO = 9,
        CONSUME_FAIL_RESTRICTSHIELD = 10 // too soon after the player has given up a shield
    };

    int ConsumeResCode = 0;
    Ptr<HeroItemData> UseHeroItemData;
    Ptr<HeroItemData> RewardHeroItemData; // the used item, or the random item that it gave, or null
    Ptr<::UserQuestData> UserQuestData;   // a quest that the item has started, or null
    int HeroID = -1;                      // a hero that the item has brought, or -1
};

struct HeroItemEnchantCBData : CommonCBData
{
    enum Code : int
    {
        ENCHANT_SUCESS = 0,
        ENCHANT_FAIL = 1,      // bad luck: the price is lost
        ENCHANT_FAIL_LORD = 2, // the governor's equipment can't be changed
        ENCHANT_FAIL_INVALIDHERO = 3,
        ENCHANT_FAIL_INVALIDITEM = 4, // there is no such item, or it has the highest level
        ENCHANT_FAIL_ONLYEQUIPITEM = 5,
        ENCHANT_FAIL_LACKRES = 6
    };

    int EnchantResCode = 0;
};

struct HeroItemBreakCBData : CommonCBData
{
    enum Code : int
    {
        BREAK_SUCESS = 0,
        BREAK_FAIL_LORD = 1, // the governor's equipment can't be changed
        BREAK_FAIL_INVALIDHERO = 2,
        BREAK_FAIL_INVALIDITEM = 3,
        BREAK_FAIL_ONLYEQUIPITEM = 4
    };

    int BreakResCode = 0;
    OrderedMap<GLEnum::ItemEnchantResourceType, int> TakenResDict;
};

struct HeroCorpsAssignCBData : CommonCBData
{
    enum Code : int
    {
        CORPS_SUCCESS = 0,
        CORPS_FAIL_NOTEXISTCORPS = 1,
        CORPS_FAIL_LORD = 2,        // the hero governs the holding
        CORPS_FAIL_INVALIDHERO = 3, // the hero is away, or has a post
        CORPS_FAIL_ALREADYOTHERCORPS = 4,
        CORPS_FAIL_INVALIDFLAG = 5,
        CORPS_FAIL_INVALIDFORMATION = 6,
        CORPS_FAIL_INVALIDPOSITIONHERO = 7,
        CORPS_FAIL_EXCEEDCORPS = 8,
        CORPS_FAIL_INVALIDCOOLTIME = 9, // too soon after the last change of the corps
        CORPS_FAIL_NOTCHANGED = 10
    };

    int AssignResCode = 0;
};

struct HeroBuildingDeployCBData : CommonCBData
{
    enum Code : int
    {
        DEPLOY_SUCCESS = 0,
        DEPLOY_FAIL_INVALID = 1,     // no building where a hero can work
        DEPLOY_FAIL_INVALIDHERO = 2, // the hero is away, or has no hit points
        DEPLOY_FAIL_UNABLEHERO = 3,  // the hero has another post
        DEPLOY_FAIL_CORPSHERO = 4
    };

    int DeployResCode = 0;
    DateTime DeployTime; // set only if the hero was assigned to a post
};

struct HeroPatrolDeployCBData : CommonCBData
{
    enum Code : int
    {
        DEPLOY_SUCCESS = 0,
        DEPLOY_FAIL_INVALIDHERO = 1, // the hero is away, or has no hit points
        DEPLOY_FAIL_UNABLEHERO = 2,  // the hero has another post
        DEPLOY_FAIL_CORPSHERO = 3,
        DEPLOY_FAIL_MAXHERO = 4
    };

    int DeployResCode = 0;
};

struct HeroTrainingDeployCBData : CommonCBData
{
    enum Code : int
    {
        DEPLOY_SUCCESS = 0,
        DEPLOY_FAIL_INVALID = 1, // there is no building for training
        DEPLOY_FAIL_INVALIDHERO = 2,
        DEPLOY_FAIL_UNABLEHERO = 3, // the hero has another post
        DEPLOY_FAIL_CORPSHERO = 4
    };

    int DeployResCode = 0;
};

struct TerritoryReportCBData : CommonCBData
{
    enum Code : int
    {
        REPORT_SUCCESS = 0,
        REPORT_FAIL = 1
    };

    int ReportResCode = 0;
};

struct TerritoryETCFunctionCBData : CommonCBData
{
    enum Code : int
    {
        FUNC_SUCCESS = 0,
        FUNC_FAIL_INVALIDTARGET = 1, // the army to scout is gone, or no camp was found
        FUNC_FAIL_DIACOUNT = 2
    };

    int FuncResCode = -1; // unlike other codes, the server must send this one even if it is 0
    GLEnum::FuncType FuncType{-1};
    Json FuncValues = Json::Object();
};
