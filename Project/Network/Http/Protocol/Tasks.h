#pragma once
// The results of the requests about constructions, researches and units.

#include "Project/Data/GLEnum/Buildings.h"
#include "Project/Network/Http/CommonCBData.h"

// ---- Construction

struct StartConstructionCBData : CommonCBData
{
    enum Code : int
    {
        CONST_SUCCESS = 0,
        CONST_FAIL_RESCOUNT = 1,
        CONST_FAIL_CONDITION = 2,
        CONST_FAIL_LIMITCOUNT = 3,
        CONST_FAIL_ALREADY = 5, // the land is in use, or the building stands elsewhere
        CONST_FAIL_MAXLEVEL = 6
    };

    int ConstResCode = 0;
    GLEnum::BuildingType ConstBuildingType{}; // copied from the request
};

struct ImmediateConstructionCBData : CommonCBData
{
    enum Code : int
    {
        CONST_SUCCESS = 0,
        CONST_FAIL_DIACOUNT = 1,
        CONST_FAIL_INVALIDTARGET = 2
    };

    int ConstResCode = 0;
};

struct DestroyConstructionCBData : CommonCBData
{
    enum Code : int
    {
        DESTROY_SUCCESS = 0,
        DESTROY_FAIL = 1
    };

    int ConstResCode = 0;
};

struct CancelConstructionCBData : CommonCBData
{
    enum Code : int
    {
        CANCEL_SUCCESS = 0,
        CANCEL_FAIL_INVALIDTARGET = 1
    };

    int CancelResCode = 0;
};

struct ReduceConstructionCBData : CommonCBData
{
    enum Code : int
    {
        REDUCE_SUCCESS = 0,
        REDUCE_FAIL_DIACOUNT = 1,
        REDUCE_FAIL_INVALIDTARGET = 2
    };

    int ReduceResCode = 0;
};

// ---- Research

struct StartTechResearchCBData : CommonCBData
{
    enum Code : int
    {
        RESEARCH_SUCCESS = 0,
        RESEARCH_FAIL_RESCOUNT = 1,
        RESEARCH_FAIL_CONDITION = 2,
        RESEARCH_FAIL_LIMITCOUNT = 3,
        RESEARCH_FAIL_ALREADY = 5,
        RESEARCH_FAIL_MAXLEVEL = 6
    };

    int ResearchResCode = 0;
    int KingdomSettleMaxCount = 0;
};

struct ImmediateResearchCBData : CommonCBData
{
    enum Code : int
    {
        RESEARCH_SUCCESS = 0,
        RESEARCH_FAIL_DIACOUNT = 1,
        RESEARCH_FAIL_INVALIDTARGET = 2
    };

    int ResearchResCode = 0;
};

struct CancelTechResearchCBData : CommonCBData
{
    enum Code : int
    {
        CANCEL_SUCCESS = 0,
        CANCEL_FAIL_INVALIDTARGET = 1
    };

    int CancelResCode = 0;
};

struct DowngradeTechCBData : CommonCBData
{
    enum Code : int
    {
        DOWN_SUCCESS = 0,
        DOWN_FAIL_INVALIDTARGET = 1
    };

    int DowngradeResCode = 0;
};

struct ReduceResearchCBData : CommonCBData
{
    enum Code : int
    {
        REDUCE_SUCCESS = 0,
        REDUCE_FAIL_DIACOUNT = 1,
        REDUCE_FAIL_INVALIDTARGET = 2
    };

    int ReduceResCode = 0;
};

// ---- Drilling, healing and dismissing units

struct StartArmUnitDrillCBData : CommonCBData
{
    enum Code : int
    {
        DRILL_SUCCESS = 0,
        DRILL_FAIL_RESCOUNT = 1,
        DRILL_FAIL_CONDITION = 2,
        DRILL_FAIL_LIMITCOUNT = 3,
        DRILL_FAIL_ALREADY = 5,
        DRILL_FAIL_INVALIDSHRINE = 6
    };

    int DrillResCode = 0;
};

struct ImmediateDrillCBData : CommonCBData
{
    enum Code : int
    {
        DRILL_SUCCESS = 0,
        DRILL_FAIL_DIACOUNT = 1,
        DRILL_FAIL_INVALIDTARGET = 2,
        DRILL_FAIL_INVALIDSHRINE = 3
    };

    int DrillResCode = 0;
};

struct CancelArmUnitDrillCBData : CommonCBData
{
    enum Code : int
    {
        CANCEL_SUCCESS = 0,
        CANCEL_FAIL_INVALIDTARGET = 1,
        CANCEL_FAIL_INVALIDSHRINE = 2
    };

    int CancelResCode = 0;
};

struct ReduceDrillCBData : CommonCBData
{
    enum Code : int
    {
        REDUCE_SUCCESS = 0,
        REDUCE_FAIL_DIACOUNT = 1,
        REDUCE_FAIL_INVALIDTARGET = 2,
        REDUCE_FAIL_INVALIDSHRINE = 3
    };

    int ReduceResCode = 0;
};

struct StartArmUnitHealingCBData : CommonCBData
{
    enum Code : int
    {
        HEAL_SUCCESS = 0,
        HEAL_FAIL_RESCOUNT = 1,
        HEAL_FAIL_INVALIDCOUNT = 2,
        HEAL_FAIL_INVALIDSHRINE = 3
    };

    int HealingResCode = 0;
    int64_t HealingCount = 0; // 0 after a refusal
};

struct DeleteArmUnitCBData : CommonCBData
{
    enum Code : int
    {
        DELETE_SUCCESS = 0,
        DELETE_FAIL_UNITCOUNT = 1,
        DELETE_FAIL_INVALIDSHRINE = 2
    };

    int DeleteResCode = 0;
};
