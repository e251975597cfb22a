#pragma once
// The results of the requests that change a hired hero's skills, stats, units and wounds.

#include "Project/Data/GLEnum/Heroes.h"
#include "Project/Network/Http/CommonCBData.h"

struct HeroAttributeTransInfoCBData : CommonCBData
{
    enum Code : int
    {
        TRANS_SUCCESS = 0,
        TRANS_FAIL_LORD = 1,        // the giver governs the holding
        TRANS_FAIL_TERRITORY = 2,   // a hero is away
        TRANS_FAIL_INVALIDHERO = 3, // the giver belongs to the story, is in a corps or has a post
        TRANS_FAIL_LOCKHERO = 4,
        TRANS_FAIL_NOTUNIQUE = 5, // the receiver isn't a `HeroSectionType::Unique`
        TRANS_FAIL_INVALIDSLOT = 6,
        TRANS_FAIL_SKILLTRANSTYPE = 7, // the receiver already has a property of this kind
        TRANS_FAIL_ALREADY = 8,        // another transfer is paid for, but not carried out yet
        TRANS_FAIL_DIACOUNT = 9
    };

    int InfoResCode = 0;
    int TargetSlotID = 0;
    int TransSlotID = 0;
};

struct HeroAttributeTransmissionCBData : CommonCBData
{
    // The codes 1 to 7 mean the same as in `HeroAttributeTransInfoCBData`.
    enum Code : int
    {
        TRANS_SUCCESS = 0,
        TRANS_FAIL_LORD = 1,
        TRANS_FAIL_TERRITORY = 2,
        TRANS_FAIL_INVALIDHERO = 3,
        TRANS_FAIL_LOCKHERO = 4,
        TRANS_FAIL_NOTUNIQUE = 5,
        TRANS_FAIL_INVALIDSLOT = 6,
        TRANS_FAIL_SKILLTRANSTYPE = 7,
        TRANS_FAIL_INVALIDPROPERTY = 8 // not the transfer that the player has paid for
    };

    int TransResCode = 0;
};

struct HeroAttributeTransCancelCBData : CommonCBData
{
    enum Code : int
    {
        CANCEL_SUCCESS = 0,
        CANCEL_FAIL_INVALIDPROPERTY = 1, // the player has paid for no transfer
        CANCEL_FAIL_LORD = 2,
        CANCEL_FAIL_TERRITORY = 3 // the giver belongs to another holding
    };

    int CancelResCode = 0;
    int64_t LostExpPoint = 0; // lost by the source hero of the cancelled transfer
};

struct HeroSkillTransmissionCBData : CommonCBData
{
    enum Code : int
    {
        TRANS_SUCCESS_GREATE = 0, // the skill is learned, and the giver stays
        TRANS_SUCCESS_GOOD = 1,   // the skill is learned, but the giver leaves
        TRANS_SUCCESS_BAD = 2,    // the skill isn't learned
        TRANS_FAIL_LORDHERO = 11, // a hero governs, or the giver is in a corps or about to pass on a property
        TRANS_FAIL_INVALIDHERO = 12,
        TRANS_FAIL_DEFAULTHERO = 13, // the giver belongs to the story
        TRANS_FAIL_LOCKHERO = 14,
        TRANS_FAIL_INVALIDSLOT = 15,
        TRANS_FAIL_INVALIDSKILL = 16, // the receiver already has a skill of this kind
        TRANS_FAIL_LACKPAYMENT = 17
    };

    int TransResCode = 0;
    GLEnum::SkillTransPayType PayType{};
};

struct HeroStatResetCBData : CommonCBData
{
    enum Code : int
    {
        RESET_SUCCESS = 0,
        RESET_FAIL_INVALIDHERO = 1, // the hero is away, or has no points to reset
        RESET_FAIL_DIACOUNT = 2
    };

    int StatResetResCode = 0;
};

struct HeroDrillCBData : CommonCBData
{
    enum Code : int
    {
        HERODRILL_SUCCESS = 0,
        HERODRILL_ALREADYLORD = 1, // the hero governs the holding
        HERODRILL_INVALIDHERO = 2,
        HERODRILL_RESCOUNT = 3, // too little gold
        HERODRILL_CARDCOUNT = 4,
        HERODRILL_MAXLEVEL = 5,
        HERODRILL_LACK_ITEM = 6
    };

    int DrillResCode = 0;
};

struct HeroLockCBData : CommonCBData
{
    enum Code : int
    {
        HEROLOCK_SUCCESS = 0,
        HEROLOCK_INVALIDHERO = 1
    };

    int LockResCode = 0;
};

using DeleteHeroSkillNotifyCBData = CommonCBData;

struct ReleaseHeroArmUnitCBData : CommonCBData
{
    enum Code : int
    {
        RELEASE_SUCCESS = 0,
        RELEASE_FAIL_INVALIDHERO = 1
    };

    int ReleaseResCode = 0;
};

struct DeployHeroArmUnitListCBData : CommonCBData
{
    enum Code : int
    {
        DEPLOY_SUCCESS = 0,
        DEPLOY_FAIL_UNITCOUNT = 1,
        DEPLOY_FAIL_INVALIDHERO = 2,
        DEPLOY_FAIL_CORPSNOTCOMMANDERHERO = 3 // the hero has a post, or is in a corps but isn't its commander
    };

    int DeployResCode = 0;
};

struct StartHeroHealingCBData : CommonCBData
{
    // The values of `healType` in `HttpNetworkManager::StartHeroHealing`.
    static constexpr int ONE_HERO = 0;
    static constexpr int ALL_HEROES = 1;

    enum Code : int
    {
        HEALING_SUCCESS = 0,
        HEALING_FAIL_LIMITCOUNT = 1,
        HEALING_FAIL_LACKDIA = 2,
        HEALING_FAIL_INVALIDHERO = 3 // nobody here is wounded
    };

    int HealingResCode = 0;
};

struct ImmediateHealingCBData : CommonCBData
{
    enum Code : int
    {
        HEALING_SUCCESS = 0,
        HEALING_FAIL_DIACOUNT = 1,
        HEALING_FAIL_INVALIDTARGET = 2,
        HEALING_FAIL_INVALIDSHRINE = 3
    };

    int HealingResCode = 0;
};

using TerritoryHealingListCBData = CommonCBData;
