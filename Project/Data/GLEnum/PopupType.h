/*
 * Gives the popups one shared enumeration whose member names double as lookup keys for their
 * texts. NAMED_ENUM keeps the spelling of a member available at run time, so a member has two
 * identities: its number and its name. Renaming a member therefore changes the key that is looked
 * up, even though the code still compiles and the number stays the same.
 */
#pragma once
// The keys of the popups' titles, tabs and tips in LocalString/Texts/. Add new names at the end.

#include "Engine/Core/NamedEnum.h"

// clang-format off
namespace GLEnum
{
// Members without a value take the previous value plus one, so the numbers run from LoadingPopup =
// 0 to FamilyInfoPopup = 139 without a gap. The explicit 50 and 100 equal what counting gives:
// AccountPopup is 49 just before InputPopup, and WeekEventDetailPopup is 99 just before
// CrackInfoPopup. They act as anchors. A name inserted before one of them would shift its
// neighbours and then share a number with the anchor, as a second 50 would.
NAMED_ENUM(PopupType, None = -1, LoadingPopup, AlertPopup, BuildingPopup, BuildingProfilePopup, BuildingInfoPopup,
    CastleInfoPopup, BarracksInfoPopup, TempleInfoPopup, MarketInfoPopup, TrainingHeroInfoPopup, MilitaryPopup,
    MilitaryMovementPopup, MilitaryCorpsPopup, ArmHealingPopup, ArmUnitProfilePopup, ArmUnitDrillPopup,
    ArmUnitDeployPopup, HeroActionPopup, HeroCardProfileMainPopup, HeroCardProfilePopup, HeroSkillTransPopup,
    HeroTrainingPopup, LaboratoryPopup, TechProfilePopup, DiplomacyPopup, QuestListPopup, VNReplayListPopup,
    QuestProfilePopup, ShopItemListPopup, MessageListPopup, MessageDetailPopup, ChattingPopup, TerritoryListPopup,
    KingdomLandInfoPopup, KingdomActionPopup, KingdomActionResPopup, MercenaryRecruitPopup, RankingListPopup,
    GuildListPopup, GuildInfoPopup, GuildCreatePopup, GameOptionPopup, CustomerMessagePopup, ResourceInfoPopup,
    ServerListPopup, LanguageListPopup, LoginPopup, GameIDCreationPopup, GameIDChangePopup, AccountPopup,
    InputPopup = 50, InputContentsPopup, ProvisionPopup, VIPInfoPopup, ShrineBuildingInfoPopup, ShrineInfoPopup,
    TaxOfficeInfoPopup, DelphiInfoPopup, DizedFriendsPopup, ShopItemExtensionPopup, VisualNovelReplayPopup, FamilyPopup,
    FamilyRegPopup, HeroMessagePopup, GuildDiplomacyPopup, GuildManagerPopup, GuildManagerListPopup, GuildInvitePopup,
    GuildDonatePopup, GuildDiplomacyStatePopup, GuildHistoryPopup, GuildResourcePopup, NewHeroPopup, TradePostInfoPopup,
    DispatchActionPopup, HeroNewSkillInfoPopup, ChattingUserMngPopup, ChattingBlackListPopup,
    ChattingPrivateNickNameInputPopup, HeroHealingPopup, AllExplorePopup, HeroUnionPopup, WarehouseInfoPopup,
    GuildBuildingPopup, GuildBuildingMngPopup, GuildShrineActivePopup, GuildBlockUserPopup, GuildBlockUserListPopup,
    MilitaryDetailPopup, HeroAttrTransPopup, AllTradePopup, LoginServerPopup, GameMenuMngPopup, ArmSettingPopup,
    PremiumQuestConfirmPopup, PremiumQuestPopup, ForwardInputPopup, EventMainPopup, WeekEventPopup,
    WeekEventDetailPopup, CrackInfoPopup = 100, CrackLogPopup, HeroCommentListPopup, HeroCommentPopup,
    MiniItemStoragePopup, HeroItemProfilePopup, HeroItemMovePopup, ItemManagePopup, HeroItemActionPopup, RollBookPopup,
    HeroItemEnchantPopup, HeroItemBreakPopup, ShopItemInfoPopup, CoffeeCompletePopup, NewHeroInfoPopup,
    ItemUseResultPopup, CoffeeAdPopup, NextRollbookItemPopup, ItemNoticePopup, HellgateInfoPopup, HellgateUserMngPopup,
    HellgateUserInvitePopup, HeroSelectPopup, CorpsCreatePopup, FlagCreatePopup, CorpsFlagSelectPopup, LordSelectPopup,
    HeroDeployBuildingPopup, HeroPatrolPopup, ReportInfoPopup, SpecialQuestPopup, CollectionPopup, DispatchDetailPopup,
    QuickMovePopup, GuildQuestListPopup, ArmyBaseActionPopup, ArmyBaseInfoPopup, ArmyBaseLordSelectPopup,
    ArmyBaseIntroPopup, FamilyInfoPopup);
} // namespace GLEnum
// clang-format on
