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
    static constexpr int ADDRRES_SUCCESS = 0;
    static constexpr int ADDRRES_NOADDR = 1;
    static constexpr int ADDRRES_BEGINNER = 2;

    int AddrResCode = 0;
};

struct KingdomLandVilInfoCBData : CommonCBData
{
    static constexpr int VILINFO_MINE = 0;
    static constexpr int VILINFO_OTHERS = 1;

    int VilInfoResCode = 0;
    // Set only for the player's own village. The record contains nothing but the village's units.
    Ptr<TerritoryData> VilTerritoryData;
};

struct KingdomVilRecruitCBData : CommonCBData
{
    static constexpr int RECRUIT_SUCCESS = 0;
    static constexpr int RECRUIT_FAIL_OTHERS = 1;
    static constexpr int RECRUIT_FAIL_UNITTYPE = 2;
    static constexpr int RECRUIT_FAIL_RESCOUNT = 3;

    int RecruitResCode = 0;
};

struct KingdomVilAbandonCBData : CommonCBData
{
    static constexpr int ABANDON_SUCCESS = 0;
    static constexpr int ABANDON_FAIL_OTHERS = 1;

    int AbandonResCode = 0;
};

struct KingdomTerrAbandonCBData : CommonCBData
{
    static constexpr int ABANDON_SUCCESS = 0;
    static constexpr int ABANDON_FAIL_INVALID = 1;
    static constexpr int ABANDON_FAIL_DIACOUNT = 2;

    int AbandonResCode = 0;
};
using KingdomShrineAbandonCBData = KingdomTerrAbandonCBData;

struct KingdomShrineActResetCBData : CommonCBData
{
    static constexpr int RESET_SUCCESS = 0;
    static constexpr int RESET_FAIL_DIACOUNT = 1;
    static constexpr int RESET_FAIL_INVALID = 2;

    int ResetResCode = 0;
};
using KingdomSettleActResetCBData = KingdomShrineActResetCBData;

struct KingdomShrineCorpsCallCBData : CommonCBData
{
    static constexpr int CALL_SUCCESS = 0;
    static constexpr int CALL_FAIL_DIACOUNT = 1;
    static constexpr int CALL_FAIL_REPUTATION = 2;
    static constexpr int CALL_FAIL_INVALID = 3;
    static constexpr int CALL_FAIL_ATTACK_SHIELD = 4;
    static constexpr int CALL_FAIL_ATTACKDISPATCH = 5;
    static constexpr int CALL_FAIL_ABNORMA = 99;

    int CallResCode = 0;
};

struct WorldKingdomListCBData : CommonCBData
{
};

struct WorldAddrKingdomListCBData : CommonCBData
{
    static constexpr int ADDRRES_SUCCESS = 0;
    static constexpr int ADDRRES_NOADDR = 1;

    int AddrResCode = 0;
};
