#pragma once
// The results of the requests that read the maps of kingdoms and worlds, or act on a land there.

#include "Project/Network/Http/CommonCBData.h"

class TerritoryData;

struct KingdomInfoCBData : CommonCBData
{
};

struct KingdomLandListCBData : CommonCBData
{
};

struct KingdomAddrInfoCBData : CommonCBData
{
    enum Code : int
    {
        ADDRRES_SUCCESS = 0,
        ADDRRES_NOADDR = 1,
        ADDRRES_BEGINNER = 2
    };

    int AddrResCode = 0;
};

struct KingdomLandVilInfoCBData : CommonCBData
{
    enum Code : int
    {
        VILINFO_MINE = 0,
        VILINFO_OTHERS = 1
    };

    int VilInfoResCode = 0;
    // Set only for the player's own village. The record contains nothing but the village's units.
    Ptr<TerritoryData> VilTerritoryData;
};

struct KingdomVilRecruitCBData : CommonCBData
{
    enum Code : int
    {
        RECRUIT_SUCCESS = 0,
        RECRUIT_FAIL_OTHERS = 1,
        RECRUIT_FAIL_UNITTYPE = 2,
        RECRUIT_FAIL_RESCOUNT = 3
    };

    int RecruitResCode = 0;
};

struct KingdomVilAbandonCBData : CommonCBData
{
    enum Code : int
    {
        ABANDON_SUCCESS = 0,
        ABANDON_FAIL_OTHERS = 1
    };

    int AbandonResCode = 0;
};

struct KingdomTerrAbandonCBData : CommonCBData
{
    enum Code : int
    {
        ABANDON_SUCCESS = 0,
        ABANDON_FAIL_INVALID = 1,
        ABANDON_FAIL_DIACOUNT = 2
    };

    int AbandonResCode = 0;
};
using KingdomShrineAbandonCBData = KingdomTerrAbandonCBData;

struct KingdomShrineActResetCBData : CommonCBData
{
    enum Code : int
    {
        RESET_SUCCESS = 0,
        RESET_FAIL_DIACOUNT = 1,
        RESET_FAIL_INVALID = 2 // the wait is already over
    };

    int ResetResCode = 0;
};
using KingdomSettleActResetCBData = KingdomShrineActResetCBData;

struct KingdomShrineCorpsCallCBData : CommonCBData
{
    enum Code : int
    {
        CALL_SUCCESS = 0,
        CALL_FAIL_DIACOUNT = 1,
        CALL_FAIL_REPUTATION = 2,
        CALL_FAIL_INVALID = 3,
        CALL_FAIL_ATTACK_SHIELD = 4,
        CALL_FAIL_ATTACKDISPATCH = 5, // the player's heroes are guests there
        CALL_FAIL_ABNORMA = 99
    };

    int CallResCode = 0;
};

struct WorldKingdomListCBData : CommonCBData
{
};

struct WorldAddrKingdomListCBData : CommonCBData
{
    enum Code : int
    {
        ADDRRES_SUCCESS = 0,
        ADDRRES_NOADDR = 1
    };

    int AddrResCode = 0;
};
