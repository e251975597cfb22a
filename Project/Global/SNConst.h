#pragma once

#include "Engine/Core/Geometry.h"
#include "Project/Data/GLEnum.h"
#include "Project/Data/Territory/TerritorySimpleData.h"

struct TerritoryHeroData;

// Turns the game's state into names of sprites. The names must match the art exactly, including odd spellings. Some
// functions return "" for a value without a picture.
namespace SNConst
{
inline constexpr const char* MAILICON_OLD = "MailIcon_Old";
inline constexpr const char* MAILICON_NEW = "MailIcon_New";
inline constexpr const char* TABBTN_ACTIVATED = "TabBtnActive";
inline constexpr const char* TABBTN_DEACTIVATED = "TabBtnBack";
inline constexpr const char* SUBTABBTN_ACTIVATED = "SubTabBtnActive";
inline constexpr const char* SUBTABBTN_DEACTIVATED = "SubTabBtnBack";
inline constexpr const char* HERO_CARD_NONE = "C_None";
inline constexpr const char* HERO_PROFILE_NONE = "TransParent";
inline constexpr const char* HERO_PROFILE_NONE_FEMALE = "None_01";
inline constexpr const char* HERO_PROFILE_NONE_MALE = "None_02";
inline constexpr const char* HERO_CARD_RANDOM = "C_Random";
inline constexpr const char* HERO_SKILL_NONE = "Skill_None";
inline constexpr const char* HERO_SKILL_LOCKED = "Skill_None";
inline constexpr const char* BATTLE_CASTLE_GATE = "AP_CastleGate";
inline constexpr const char* BATTLE_CASTLE_GATE_ICON = "Icon_CastleGate";
inline constexpr const char* BATTLE_HERO_SKILL_ICON = "Icon_Skill";
inline constexpr const char* UNIT_NORMAL_BAR = "Unit_Normal_Bar";
inline constexpr const char* UNIT_BROWN_BAR = "Unit_Brown_Bar";
inline constexpr const char* UNIT_RED_BAR = "Unit_Red_Bar";
inline constexpr const char* QUEST_DISABLE = "Disable";
inline constexpr const char* PROFILE_FG_DEFAULT = "ProfileFG";
inline constexpr const char* VN_BG_DEFAULT = "VN_TextBg";
inline constexpr const char* VN_BG_TRANSPARENT = "Transparent";
inline constexpr const char* GUILD_STATUE_DEFAULT = "Statue_GB_Normal";
inline constexpr const char* GUILD_QUEST_DEFAULT = "Q_Guild_001";
inline constexpr const char* GUILD_QUEST_MISSION = "Q_Guild_Select";
inline constexpr const char* FEEDBACK_BIG_FRAME = "BigFrame";
inline constexpr const char* FEEDBACK_SMALL_FRAME = "SmallFrame";
inline constexpr const char* FEEDBACK_REPORT = "Report";
inline constexpr const char* FEEDBACK_REPORT_GIFT = "Item_Use_0325";
inline constexpr const char* REPORT_ACTIVE = "EventBtn_Report_02";
inline constexpr const char* REPORT_DEACTIIVE = "EventBtn_Report";
inline constexpr const char* HERO_STATE_ICON_ARMYBASE = "Icon_ArmyBaseReady";
inline constexpr const char* HERO_PROFILE_FG = "ProfileFG";
inline constexpr const char* HERO_PROFILE_FG_9RANK = "ProfileFG_9";

// ---- Sprites for buttons, ranks and other common icons

std::string GetMainButtonSpriteName(GLEnum::MainButtonType type);
std::string MainButtonIconSpriteName(GLEnum::MainButtonType type);
std::string GetMainUIDecoSpriteName(GLEnum::EventSeasonType season);
std::string GetMidBtnSpriteName(GLEnum::ButtonColorType color);
std::string GetVisitSpriteName(bool isCurrentTerritory);
std::string GetPromoActSpriteName(bool isActionStart);
std::string GetButtonActiveBGSpriteName(bool isActive);
std::string GetLockSpriteName(bool isLock);
std::string GetSignalLightName(GLEnum::SignalLightType type);
std::string GetServerIconName(int serverID);
std::string GetRankIconSpriteName(int64_t rank);
std::string GetRankSpriteName(int rank);
std::string GetRankChangeIconSpriteName(int64_t changedRank);
std::string GetCommonEffectIconSpriteName(GLEnum::CommmonPopupEffectType type);
std::string GetFacebookShareBG(GLEnum::FacebookShareType type);
std::string GetPopupIconSpriteName(GLEnum::PopupIconType type);

// ---- Sprites for resources, rewards and quests

std::string GetResourceIconSpriteName(GLEnum::ReqResourceType type);
std::string GetShopIconSpriteName(GLEnum::ShopItemType type);
std::string GetShopPriceIconSpriteName(GLEnum::ShopItemPayType type);
std::string GetQuestRewardIconSpriteName(GLEnum::QuestRewardType type);
float GetQuestRewardIconSpriteScale(GLEnum::QuestRewardType type);
std::string GetQuestProfileRibbonSpriteName(GLEnum::QuestType type);
std::string GetQuestEventBtnNewMarkSpriteName(GLEnum::QuestProgressType type);

// ---- Sprites for mail and chat

std::string GetMessageIconSpriteName(GLEnum::MessageType type);
std::string GetMessageItemSpriteName(GLEnum::MessageItemType type);
std::string GetMailEventBtnSpriteName(bool hasNew);
std::string GetChatIconName(GLEnum::ChattingMessageClass type);
inline std::string GetChatPrivateIconName()
{
    return "ChatIcon_Private";
}

// ---- Sprites for feedback banners and the holding's report

std::string GetReportIconSpiteName(GLEnum::ReportInfoType type);
std::string GetFeedbackSpriteName(GLEnum::FeedbackType type);

// ---- Sprites for the town and its buildings

std::string GetBLDGProfileSpriteName(GLEnum::BuildingType type);
std::string GetBLDGSpriteNameLV(GLEnum::BuildingType type, int level);
std::string GetLandDecoSpriteNameLV(GLEnum::TerritoryLandIndex landIndex, int level);
std::string GetTerrIconName(bool isShrine, bool isPrimary);
std::string GetTerrShieldProgressBarSpriteName(bool isShield);
std::string GetDrillUnitCountIconSpriteName(int64_t unitCount);
std::string GetHeroDrillCardCountIconSpriteName(int unitCount);

// ---- Sprites for heroes, corps and items

std::string GetArmMarkSpriteName(GLEnum::ArmSectionType type);
std::string HeroLikePositionIconSpriteName(GLEnum::HeroLikePosition position);
std::string GetHeroProfileButtonSpriteName(bool isHero, bool isActive);
std::string GetSkillAttributeName(int slotID);
// The icon for a hero on this kind of march.
std::string GetHeroStateIconSpriteName(GLEnum::KingdomActionType action);
std::string GetHeroStateIconSpriteName(const TerritoryHeroData& heroData);
// The icon for a hero in the list of all holdings.
std::string GetHeroStateIconSpriteName(const TerritorySimpleData::TerrInfoData& infoData,
                                       const TerritoryHeroData& heroData, bool isDispatch);
std::string GetCorpFlagSpriteName(int corpNum);
std::string GetCorpFlagIconSpriteName(int corpNum);
std::string GetCorpsGoodnessSpriteName(float goodnessPoint);
std::string GetFormationExceptionType(bool isDestory);
std::string GetItemSpriteName(GLEnum::ItemType type);
std::string GetItemGradeSpriteName(GLEnum::ItemGrade grade);
std::string GetItemBGSpriteSpriteName(GLEnum::ItemAttribute itemAttr, GLEnum::ItemGrade itemGrade);
std::string GetItemIconSpriteName(GLEnum::ItemCategory category, GLEnum::ItemType type);
std::string GetItemEnchantIconSpriteName(GLEnum::ItemEnchantResourceType type);
void GetItemButtonSpriteName(GLEnum::ItemButtonType type, std::string& iconName, std::string& bgName);

// ---- Sprites for maps and marches

std::string GetKingdomLandSpriteName(GLEnum::KingdomLandType landType, bool isEmpty, bool isNormal);
std::string GetKingdomLandFlagSpriteName(GLEnum::KingdomLandType landType, bool isEmpty, bool isNormal);
std::string GetKingdomLandProfileSpriteName(GLEnum::KingdomLandType landType, bool isEmpty, bool isNormal);
std::string GetTerritoryLandProfileSpriteName(GLEnum::KingdomLandType landType);
inline std::string GetCaptureLandProfileSpriteName()
{
    return "Land_Capture_Profile";
}
inline std::string GetTotalExplorationLandProfileSpriteName()
{
    return "Land_TotalExploration_Profile";
}
inline std::string GetLandLoserProfileSpriteName()
{
    return "Land_Loser_Profile";
}
std::string GetKingdomShrineStatueSpriteName(int guildBuildingType);
std::string MapSphereSpriteName(int position);
std::string GetKingdomActionButtonSpriteName(GLEnum::KingdomActionType action, bool disableType);
std::string GetKingdomActionButtonSpriteName(GLEnum::KingdomActionType action, bool isNormal, bool isCurrentKingdom,
                                             bool& isDisabled);
std::string GetArmyBaseActionButtonSpriteName(GLEnum::KingdomActionType action, bool disableType);
std::string GetKingdomActionArmIconSpriteName(GLEnum::KingdomActionType action);
inline std::string GetKingdomActionProgressBarDefaultSpriteName()
{
    return "ProgressBar_Bar";
}
std::string GetKingdomActionProgressBarSpriteName(GLEnum::KingdomActionType action);
std::string GetKingdomActionMultiSpriteName(bool isMulti);
std::string ArmyBaseSelectionSpriteName(GLEnum::ArmyBaseLandHoldingType type);
std::string ArmyBaseArrowSpriteName(GLEnum::ArmyBaseLandHoldingType type);

// ---- Sprites for battles

std::string GetBattleLandProfileSpriteName(GLEnum::KingdomLandType landType, GLEnum::BattleAttackFlag attackFlag);
std::string GetFieldTypeSpriteName(GLEnum::BattleTerrainType terrain);
// `landType` is the defender's land, `terrain` the terrain in the battle log.
std::string GetBattleFieldTypeSpriteName(GLEnum::KingdomLandType landType, GLEnum::BattleTerrainType terrain);
std::string GetBattleFieldBGSpriteName(GLEnum::KingdomLandType landType, GLEnum::BattleTerrainType terrain,
                                       bool isBroken);
std::string GetBattleFieldWeatherSpriteName(GLEnum::BattleWeatherType weather);
std::string GetBattleFieldFlag(int corpsID);
std::string GetBattleCorpsSprite(int attackFlag, int64_t armUnitCnt);
std::string GetBattleStrategyIconSpriteName(GLEnum::BattleStrategyType type);
std::string GetBattleResultBannerName(GLEnum::BattleResultType result);
// `armSection` is the attacker's ArmSectionType, or a value of BattleFieldBanners::Banner (99 to 101).
std::string GetBattleEffectSpriteName(int armSection);
std::string GetBattleEffectFGSpriteName(int armSection);

// ---- Sprites for guilds and players' flags

std::string GetGuildResourceIconSpriteName(GLEnum::GuildResourceType type);
std::string GetGuildBuildingResourceIconSpriteName(GLEnum::GuildResourceType type);
std::string GetGuildDiplomacyReqSpriteName(GLEnum::GuildDiplomacyReqType type);
std::string GetGuildDiplomacyIconSpriteName(GLEnum::GuildDiplomacyReqType type);
inline std::string GetGuildDiplomacyChoiceName()
{
    return "Guild_Diplomacy_Choice";
}
std::string GetGuildAuthorityName(int64_t userID, bool isAuthority, int64_t guildMasterID);
// An unknown ID gives the first symbol, or colour, of the type.
std::string GetFlagSpriteName(GLEnum::UserSymbolType symbolType, int flagID, int markID);
Color GetFlagColor(GLEnum::UserSymbolType symbolType, int flagID, int markID);
} // namespace SNConst
