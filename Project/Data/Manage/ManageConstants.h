#pragma once
// The server's tuning constants. Rates and chances are fractions. Intervals and times are in seconds, or in days if the
// name ends with "Day".

#include "Project/Data/Common/Record.h"

struct ManageConstants
{
    explicit ManageConstants(const TableRow& row);

    std::string PolicyTitle() const { return FormatText(m_PolicyTitleFmID); }
    std::string PolicyContents() const { return FormatText(m_PolicyContentsFmID); }
    std::string PrivacyTitle() const { return FormatText(m_PrivacyTitleFmID); }
    std::string PrivacyContents() const { return FormatText(m_PrivacyContentsFmID); }
    // These return lists of words, separated by commas.
    std::string NameFilterText() const { return FormatText(m_NameFilterTextFmID); }
    std::string ChatFilterText() const { return FormatText(m_ChatFilterTextFmID); }

    // Terms of service and forbidden words
    int64_t m_PolicyTitleFmID = 0;
    int64_t m_PolicyContentsFmID = 0;
    int64_t m_PrivacyTitleFmID = 0;
    int64_t m_PrivacyContentsFmID = 0;
    int m_PolicyVersion = 0;
    int64_t m_NameFilterTextFmID = 0;
    int64_t m_ChatFilterTextFmID = 0;

    // The allowed lengths of texts that players type
    int m_MinCharGameID = 0;
    int m_MaxCharGameID = 0;
    int m_MinCharPassword = 0;
    int m_MaxCharPassword = 0;
    int m_MinCharNickName = 0;
    int m_MaxCharNickName = 0;
    int m_MinCharTerrName = 0;
    int m_MaxCharTerrName = 0;
    int m_MinCharHeroGreeting = 0;
    int m_MaxCharHeroGreeting = 0;
    int m_MinCharHeroComment = 0;
    int m_MaxCharHeroComment = 0;

    // What it costs to skip a wait
    int m_DiscountReqDiaCount = 0;
    int m_TaskSecondsPerDiamond = 0;
    int m_ActionSecondsPerDiamond = 0;
    int m_ETCSecondsPerDiamond = 0;
    int m_TempleSecondsPerDiamond = 0;
    int m_SettlementSecondsPerDiamond = 0;
    // If finishing a task at once costs more than m_TaskSecondsRedDefaultDiaCount diamonds, the player can instead pay
    // m_TaskSecondsRedDiaCount to shorten the task.
    int m_TaskSecondsRedDefaultDiaCount = 0;
    int m_TaskSecondsRedDiaCount = 0;
    float m_TaskSecondsRedRate = 0;

    // Prices in diamonds, and rules for heroes, the capital, trade and drills
    int m_QuickSlotDiaCount = 0;
    int m_HeroStatResetDiaCount = 0;
    int m_AbandonTerritoryDiaCount = 0;
    int m_GuildActiveBuildingResetDiaCount = 0;
    int m_HeroMaxPlusDiaCount = 0;
    float m_HeroMaxPlusDiaIncRate = 0;
    float m_HeroDrillExpPointRate = 0;
    float m_HeroDrillReqGoldCoef = 0;
    float m_HeroAttrTransExpPointRedRate = 0;
    int m_PatrolHeroMaxCount = 0;
    int m_AllHeroHealingDiaCount = 0;
    int64_t m_PrimaryTerrInterval = 0;
    int m_PrimaryTerrDiaCount = 0;
    float m_PrimaryTerrDiaIncRate = 0;
    int m_AllTradeDiaCount = 0;
    int m_AllTradeReqTechType = 0;
    float m_ArmUnitDrillResIncRate = 0;

    // Founding towns, sign-in rewards, VIP levels, and the bonus for buying diamonds
    int64_t m_SettlementActionInterval = 0;
    int m_TotalLoginRewardListCount = 0;
    int m_VIPNextLevelListCount = 0;
    float m_BuyDiaBonusRate = 0;

    // Marches and attacks
    double m_KingdomDistance = 0;
    double m_WorldDistance = 0;
    double m_ExploreDistance = 0;
    float m_ActionReqFoodRate = 0;
    float m_CreateBigCrackProb = 0;
    int m_AllExpReqTechType = 0;
    int m_KingdomTerritoryPoint = 0; // prosperity needed to leave the beginner kingdom
    int64_t m_TerrProtectionRestrictInterval = 0;
    float m_HeroCaptureUnitRedRate = 0;
    int m_ATKRedKingdomDiff = 0;
    float m_ATKRedRatePerKingdom = 0;
    // The largest distance, in kingdoms, at which an attack on a shrine has no penalty. With -1, there is no limit.
    int m_ShrineTempBattleKingdomDiff = 0;

    // Quests and the story
    std::string m_DailyQuestTime; // the daily reset, "H:mm:ss"
    float m_BkcyGuildMerchantQuestRewardIncRate = 0;
    int m_PrimaryQuestID = 0;
    int m_PrimaryQuestMissionID = 0;
    std::string m_NickNameAliasString; // stands for the player's name in story texts
    std::string m_TerrNameAliasString; // stands for the capital's name in story texts

    // Mail and invitations
    int m_MessageMaxCountToKeep = 0;
    int64_t m_UserMessageDurationTime = 0;
    int m_FBInvitationLimitCount = 0;
    int64_t m_FBInvitationDurationTime = 0;

    int m_AbandonShrineDiaCount = 0;
    int64_t m_ShrineActionInterval = 0;
    int64_t m_ShrineExpDurationTime = 0;
    int64_t m_ShrineExpInterval = 0;
    int64_t m_ShrineExpInviteInterval = 0;
    int64_t m_ShrineExpStartInterval = 0;
    int m_ShrineExpHellItemID = 0;
    int m_ShrineNoticeDiaCount = 0;
    int m_ShrineMessageDiaCount = 0;
    int m_ShrineMessageChangeDiaCount = 0;
    int m_ShrineMessageDelayDiaCount = 0;
    int64_t m_ShrineMessageDurationTime = 0;
    int m_ShrineNoticeMinChar = 0;
    int m_ShrineNoticeMaxChar = 0;
    int m_ShrineMessageMinChar = 0;
    int m_ShrineMessageMaxChar = 0;

    // Units, heroes and items
    float m_ArmUnitHealingResRate = 0;
    float m_MasterHeroArmSectionATKBuff = 0;
    int m_HeroMaxLevel = 0;
    float m_ItemEnchantReqDiaRate = 0;
    float m_ItemBreakReturnRate = 0;
    float m_ItemBreakReturnRateMin = 0;
    float m_ItemBreakReturnRateMax = 0;

    // Corps
    int64_t m_HeroCorpsAssignInterval = 0;
    float m_SameArmSectionATKBuff = 0;
    float m_SameLikePositionATKBuff = 0;
    float m_SameMasterRegionATKBuff = 0;
    float m_DifferentMasterRegionATKDeBuff = 0;
    float m_SameHeroRegionATKBuff = 0;
    float m_DifferentHeroRegionATKDeBuff = 0;
    float m_ProCourageCoef = 0;

    // Exploration, skills, family, sharing, and sending a hell army to a shrine
    float m_ExpBigCrackProb = 0;
    float m_SkillTransSuccessProb = 0;
    int m_RequestFamilyMaxCount = 0;
    std::string m_FBBoastLinkURL;
    int m_ShrineCorpsCallDiaCount = 0;
    int m_ShrineCorpsCallReputationValue = 0;
    int m_ShrineCorpsCallHeroID = 0;
    int64_t m_NPCActionEndInterval = 0;

    // Reminders
    int m_ClientVersionCheckIntervalDay = 0;
    int m_NoticeIntervalDay = 0;
    int m_ShopItemCoffeeIntervalDay = 0;
    int m_ShopItemSubscRemindingDay = 0;

    // Trade, reports and scouting
    int64_t m_TradeQuickSaleInterval = 0;
    float m_TradeQuickSaleRedRate = 0;
    int m_ReportRewardItemID = 0;
    int64_t m_ArmUnitWeightedValue = 0;
    int m_ScoutEnemyCost = 0;

    // Army bases
    int m_ProsperityMaxValue = 0;
    int m_PublicSecurityMaxValue = 0;
    float m_ArmyBaseTaxRateMinValue = 0;
    float m_ArmyBaseTaxRateMaxValue = 0;
    int m_PeopleMindMaxValue = 0;
    int64_t m_TaxRateUpdateTime = 0; // the shortest time between two changes of the tax rate
};
