#pragma once
// The results of the requests that change a hired hero's skills, stats, units and wounds.

#include "Project/Data/Hero/HeroUnitData.h"
#include "Project/Network/Http/CommonCBData.h"

struct HeroAttributeTransInfoCBData : CommonCBData
{
    static constexpr int TRANS_SUCCESS = 0;
    static constexpr int TRANS_FAIL_LORD = 1;
    static constexpr int TRANS_FAIL_TERRITORY = 2;
    static constexpr int TRANS_FAIL_INVALIDHERO = 3;
    static constexpr int TRANS_FAIL_LOCKHERO = 4;
    static constexpr int TRANS_FAIL_NOTUNIQUE = 5;
    static constexpr int TRANS_FAIL_INVALIDSLOT = 6;
    static constexpr int TRANS_FAIL_SKILLTRANSTYPE = 7;
    static constexpr int TRANS_FAIL_ALREADY = 8;
    static constexpr int TRANS_FAIL_DIACOUNT = 9;

    int InfoResCode = 0;
    int TargetSlotID = 0;
    int TransSlotID = 0;
};

struct HeroAttributeTransmissionCBData : CommonCBData
{
    static constexpr int TRANS_SUCCESS = 0;
    static constexpr int TRANS_FAIL_LORD = 1;
    static constexpr int TRANS_FAIL_TERRITORY = 2;
    static constexpr int TRANS_FAIL_INVALIDHERO = 3;
    static constexpr int TRANS_FAIL_LOCKHERO = 4;
    static constexpr int TRANS_FAIL_NOTUNIQUE = 5;
    static constexpr int TRANS_FAIL_INVALIDSLOT = 6;
    static constexpr int TRANS_FAIL_SKILLTRANSTYPE = 7;
    static constexpr int TRANS_FAIL_INVALIDPROPERTY = 8;

    int TransResCode = 0;
};

struct HeroAttributeTransCancelCBData : CommonCBData
{
    static constexpr int CANCEL_SUCCESS = 0;
    static constexpr int CANCEL_FAIL_INVALIDPROPERTY = 1;
    static constexpr int CANCEL_FAIL_LORD = 2;
    static constexpr int CANCEL_FAIL_TERRITORY = 3;

    int CancelResCode = 0;
    int64_t LostExpPoint = 0; // lost by the source hero of the cancelled transfer
};

struct HeroSkillTransmissionCBData : CommonCBData
{
    static constexpr int TRANS_SUCCESS_GREATE = 0;
    static constexpr int TRANS_SUCCESS_GOOD = 1;
    static constexpr int TRANS_SUCCESS_BAD = 2;
    static constexpr int TRANS_FAIL_LORDHERO = 11;
    static constexpr int TRANS_FAIL_INVALIDHERO = 12;
    static constexpr int TRANS_FAIL_DEFAULTHERO = 13;
    static constexpr int TRANS_FAIL_LOCKHERO = 14;
    static constexpr int TRANS_FAIL_INVALIDSLOT = 15;
    static constexpr int TRANS_FAIL_INVALIDSKILL = 16;
    static constexpr int TRANS_FAIL_LACKPAYMENT = 17;

    int TransResCode = 0;
    GLEnum::SkillTransPayType PayType{};
};

struct HeroStatResetCBData : CommonCBData
{
    static constexpr int RESET_SUCCESS = 0;
    static constexpr int RESET_FAIL_INVALIDHERO = 1;
    static constexpr int RESET_FAIL_DIACOUNT = 2;

    int StatResetResCode = 0;
};

struct HeroDrillCBData : CommonCBData
{
    static constexpr int HERODRILL_SUCCESS = 0;
    static constexpr int HERODRILL_ALREADYLORD = 1;
    static constexpr int HERODRILL_INVALIDHERO = 2;
    static constexpr int HERODRILL_RESCOUNT = 3;
    static constexpr int HERODRILL_CARDCOUNT = 4;
    static constexpr int HERODRILL_MAXLEVEL = 5;
    static constexpr int HERODRILL_LACK_ITEM = 6;

    int DrillResCode = 0;
};

struct HeroLockCBData : CommonCBData
{
    static constexpr int HEROLOCK_SUCCESS = 0;
    static constexpr int HEROLOCK_INVALIDHERO = 1;

    int LockResCode = 0;
};

using DeleteHeroSkillNotifyCBData = CommonCBData;

struct ReleaseHeroArmUnitCBData : CommonCBData
{
    static constexpr int RELEASE_SUCCESS = 0;
    static constexpr int RELEASE_FAIL_INVALIDHERO = 1;

    int ReleaseResCode = 0;
};

struct DeployHeroArmUnitListCBData : CommonCBData
{
    static constexpr int DEPLOY_SUCCESS = 0;
    static constexpr int DEPLOY_FAIL_UNITCOUNT = 1;
    static constexpr int DEPLOY_FAIL_INVALIDHERO = 2;
    static constexpr int DEPLOY_FAIL_CORPSNOTCOMMANDERHERO = 3;

    int DeployResCode = 0;
};

struct StartHeroHealingCBData : CommonCBData
{
    // The values of `healType` in `HttpNetworkManager::StartHeroHealing`.
    static constexpr int ONE_HERO = 0;
    static constexpr int ALL_HEROES = 1;

    static constexpr int HEALING_SUCCESS = 0;
    static constexpr int HEALING_FAIL_LIMITCOUNT = 1;
    static constexpr int HEALING_FAIL_LACKDIA = 2;
    static constexpr int HEALING_FAIL_INVALIDHERO = 3;

    int HealingResCode = 0;
};

struct ImmediateHealingCBData : CommonCBData
{
    static constexpr int HEALING_SUCCESS = 0;
    static constexpr int HEALING_FAIL_DIACOUNT = 1;
    static constexpr int HEALING_FAIL_INVALIDTARGET = 2;
    static constexpr int HEALING_FAIL_INVALIDSHRINE = 3;

    int HealingResCode = 0;
};

using TerritoryHealingListCBData = CommonCBData;
