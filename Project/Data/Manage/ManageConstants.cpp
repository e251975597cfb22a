#include "Project/Data/Manage/ManageConstants.h"

#include "Project/Data/Common/TableRow.h"

ManageConstants::ManageConstants(const TableRow& row)
{
    READ_FIELDS(
        row, m_PolicyTitleFmID, m_PolicyContentsFmID, m_PrivacyTitleFmID, m_PrivacyContentsFmID, m_PolicyVersion,
        m_NameFilterTextFmID, m_MinCharGameID, m_MaxCharGameID, m_MinCharPassword, m_MaxCharPassword, m_MinCharNickName,
        m_MaxCharNickName, m_MinCharTerrName, m_MaxCharTerrName, m_MinCharHeroGreeting, m_MaxCharHeroGreeting,
        m_MinCharHeroComment, m_MaxCharHeroComment, m_DiscountReqDiaCount, m_TaskSecondsPerDiamond,
        m_ActionSecondsPerDiamond, m_ETCSecondsPerDiamond, m_TempleSecondsPerDiamond, m_SettlementSecondsPerDiamond,
        m_TaskSecondsRedDefaultDiaCount, m_TaskSecondsRedDiaCount, m_TaskSecondsRedRate, m_QuickSlotDiaCount,
        m_HeroStatResetDiaCount, m_AbandonTerritoryDiaCount, m_GuildActiveBuildingResetDiaCount, m_HeroMaxPlusDiaCount,
        m_HeroMaxPlusDiaIncRate, m_HeroDrillExpPointRate, m_HeroDrillReqGoldCoef, m_HeroAttrTransExpPointRedRate,
        m_PatrolHeroMaxCount, m_AllHeroHealingDiaCount, m_PrimaryTerrInterval, m_PrimaryTerrDiaCount,
        m_PrimaryTerrDiaIncRate, m_AllTradeDiaCount, m_AllTradeReqTechType, m_ArmUnitDrillResIncRate,
        m_SettlementActionInterval, m_TotalLoginRewardListCount, m_VIPNextLevelListCount, m_BuyDiaBonusRate,
        m_KingdomDistance, m_WorldDistance, m_ExploreDistance, m_ActionReqFoodRate, m_CreateBigCrackProb,
        m_AllExpReqTechType, m_KingdomTerritoryPoint, m_TerrProtectionRestrictInterval, m_HeroCaptureUnitRedRate,
        m_ATKRedKingdomDiff, m_ATKRedRatePerKingdom, m_ShrineTempBattleKingdomDiff, m_DailyQuestTime,
        m_BkcyGuildMerchantQuestRewardIncRate, m_PrimaryQuestID, m_PrimaryQuestMissionID, m_NickNameAliasString,
        m_TerrNameAliasString, m_MessageMaxCountToKeep, m_UserMessageDurationTime, m_FBInvitationLimitCount,
        m_FBInvitationDurationTime, m_AbandonShrineDiaCount, m_ShrineActionInterval, m_ShrineExpDurationTime,
        m_ShrineExpInterval, m_ShrineExpInviteInterval, m_ShrineExpStartInterval, m_ShrineExpHellItemID,
        m_ShrineNoticeDiaCount, m_ShrineMessageDiaCount, m_ShrineMessageChangeDiaCount, m_ShrineMessageDelayDiaCount,
        m_ShrineMessageDurationTime, m_ShrineNoticeMinChar, m_ShrineNoticeMaxChar, m_ShrineMessageMinChar,
        m_ShrineMessageMaxChar, m_ArmUnitHealingResRate, m_MasterHeroArmSectionATKBuff, m_HeroMaxLevel,
        m_ItemEnchantReqDiaRate, m_ItemBreakReturnRate, m_ItemBreakReturnRateMin, m_ItemBreakReturnRateMax,
        m_HeroCorpsAssignInterval, m_SameArmSectionATKBuff, m_SameLikePositionATKBuff, m_SameMasterRegionATKBuff,
        m_DifferentMasterRegionATKDeBuff, m_SameHeroRegionATKBuff, m_DifferentHeroRegionATKDeBuff, m_ProCourageCoef,
        m_ExpBigCrackProb, m_SkillTransSuccessProb, m_RequestFamilyMaxCount, m_FBBoastLinkURL,
        m_ShrineCorpsCallDiaCount, m_ShrineCorpsCallReputationValue, m_ShrineCorpsCallHeroID, m_NPCActionEndInterval,
        m_ClientVersionCheckIntervalDay, m_NoticeIntervalDay, m_ShopItemCoffeeIntervalDay, m_ShopItemSubscRemindingDay,
        m_TradeQuickSaleInterval, m_TradeQuickSaleRedRate, m_ReportRewardItemID, m_ArmUnitWeightedValue,
        m_ScoutEnemyCost, m_ProsperityMaxValue, m_PublicSecurityMaxValue, m_ArmyBaseTaxRateMinValue,
        m_ArmyBaseTaxRateMaxValue, m_PeopleMindMaxValue, m_TaxRateUpdateTime);
    m_ChatFilterTextFmID = row.Long("ChattingFilterTextFmID");
}
