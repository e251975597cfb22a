#pragma once
// The results of the requests about constructions, researches and units.

#include "Project/Data/GLEnum/Buildings.h"
#include "Project/Network/Http/CommonCBData.h"

// ---- Construction

struct StartConstructionCBData : CommonCBData
{
    static constexpr int CONST_SUCCESS = 0;
    static constexpr int CONST_FAIL_RESCOUNT = 1;
    static constexpr int CONST_FAIL_CONDITION = 2;
    static constexpr int CONST_FAIL_LIMITCOUNT = 3;
    static constexpr int CONST_FAIL_ALREADY = 5;
    static constexpr int CONST_FAIL_MAXLEVEL = 6;

    int ConstResCode = 0;
    GLEnum::BuildingType ConstBuildingType{}; // copied from the request
};

struct ImmediateConstructionCBData : CommonCBData
{
    static constexpr int CONST_SUCCESS = 0;
    static constexpr int CONST_FAIL_DIACOUNT = 1;
    static constexpr int CONST_FAIL_INVALIDTARGET = 2;

    int ConstResCode = 0;
};

struct DestroyConstructionCBData : CommonCBData
{
    static constexpr int DESTROY_SUCCESS = 0;
    static constexpr int DESTROY_FAIL = 1;

    int ConstResCode = 0;
};

struct CancelConstructionCBData : CommonCBData
{
    static constexpr int CANCEL_SUCCESS = 0;
    static constexpr int CANCEL_FAIL_INVALIDTARGET = 1;

    int CancelResCode = 0;
};

struct ReduceConstructionCBData : CommonCBData
{
    static constexpr int REDUCE_SUCCESS = 0;
    static constexpr int REDUCE_FAIL_DIACOUNT = 1;
    static constexpr int REDUCE_FAIL_INVALIDTARGET = 2;

    int ReduceResCode = 0;
};

// ---- Research

struct StartTechResearchCBData : CommonCBData
{
    static constexpr int RESEARCH_SUCCESS = 0;
    static constexpr int RESEARCH_FAIL_RESCOUNT = 1;
    static constexpr int RESEARCH_FAIL_CONDITION = 2;
    static constexpr int RESEARCH_FAIL_LIMITCOUNT = 3;
    static constexpr int RESEARCH_FAIL_ALREADY = 5;
    static constexpr int RESEARCH_FAIL_MAXLEVEL = 6;

    int ResearchResCode = 0;
    int KingdomSettleMaxCount = 0;
};

struct ImmediateResearchCBData : CommonCBData
{
    static constexpr int RESEARCH_SUCCESS = 0;
    static constexpr int RESEARCH_FAIL_DIACOUNT = 1;
    static constexpr int RESEARCH_FAIL_INVALIDTARGET = 2;

    int ResearchResCode = 0;
};

struct CancelTechResearchCBData : CommonCBData
{
    static constexpr int CANCEL_SUCCESS = 0;
    static constexpr int CANCEL_FAIL_INVALIDTARGET = 1;

    int CancelResCode = 0;
};

struct DowngradeTechCBData : CommonCBData
{
    static constexpr int DOWN_SUCCESS = 0;
    static constexpr int DOWN_FAIL_INVALIDTARGET = 1;

    int DowngradeResCode = 0;
};

struct ReduceResearchCBData : CommonCBData
{
    static constexpr int REDUCE_SUCCESS = 0;
    static constexpr int REDUCE_FAIL_DIACOUNT = 1;
    static constexpr int REDUCE_FAIL_INVALIDTARGET = 2;

    int ReduceResCode = 0;
};

// ---- Drilling, healing and dismissing units

struct StartArmUnitDrillCBData : CommonCBData
{
    static constexpr int DRILL_SUCCESS = 0;
    static constexpr int DRILL_FAIL_RESCOUNT = 1;
    static constexpr int DRILL_FAIL_CONDITION = 2;
    static constexpr int DRILL_FAIL_LIMITCOUNT = 3;
    static constexpr int DRILL_FAIL_ALREADY = 5;
    static constexpr int DRILL_FAIL_INVALIDSHRINE = 6;

    int DrillResCode = 0;
};

struct ImmediateDrillCBData : CommonCBData
{
    static constexpr int DRILL_SUCCESS = 0;
    static constexpr int DRILL_FAIL_DIACOUNT = 1;
    static constexpr int DRILL_FAIL_INVALIDTARGET = 2;
    static constexpr int DRILL_FAIL_INVALIDSHRINE = 3;

    int DrillResCode = 0;
};

struct CancelArmUnitDrillCBData : CommonCBData
{
    static constexpr int CANCEL_SUCCESS = 0;
    static constexpr int CANCEL_FAIL_INVALIDTARGET = 1;
    static constexpr int CANCEL_FAIL_INVALIDSHRINE = 2;

    int CancelResCode = 0;
};

struct ReduceDrillCBData : CommonCBData
{
    static constexpr int REDUCE_SUCCESS = 0;
    static constexpr int REDUCE_FAIL_DIACOUNT = 1;
    static constexpr int REDUCE_FAIL_INVALIDTARGET = 2;
    static constexpr int REDUCE_FAIL_INVALIDSHRINE = 3;

    int ReduceResCode = 0;
};

struct StartArmUnitHealingCBData : CommonCBData
{
    static constexpr int HEAL_SUCCESS = 0;
    static constexpr int HEAL_FAIL_RESCOUNT = 1;
    static constexpr int HEAL_FAIL_INVALIDCOUNT = 2;
    static constexpr int HEAL_FAIL_INVALIDSHRINE = 3;

    int HealingResCode = 0;
    int64_t HealingCount = 0; // 0 after a refusal
};

struct DeleteArmUnitCBData : CommonCBData
{
    static constexpr int DELETE_SUCCESS = 0;
    static constexpr int DELETE_FAIL_UNITCOUNT = 1;
    static constexpr int DELETE_FAIL_INVALIDSHRINE = 2;

    int DeleteResCode = 0;
};
