#include "Project/Global/SNConst.h"

#include "Engine/Core/Format.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Core/Text.h"
#include "Project/Data/Current.h"
#include "Project/Data/Guild/GuildBuildingData.h"
#include "Project/Data/Guild/GuildCodeData.h"
#include "Project/Data/Manage/ManageInfoData.h"

using namespace GLEnum;

// The tables are easier to read in this layout.
// clang-format off
namespace
{
constexpr const char* DIAMOND_ICON = "CashIcon_Dia";
constexpr BattleTerrainType CASTLE_WALL = BattleTerrainType::None;

template <class Key>
std::string Pick(Key key, std::initializer_list<std::pair<Key, const char*>> rows, std::string otherwise = {})
{
    const auto row = std::ranges::find(rows, key, &std::pair<Key, const char*>::first);
    return row == rows.end() ? otherwise : row->second;
}

template <class Key>
bool IsAmong(Key key, Key first, Key last)
{
    return key >= first && key <= last;
}

int StepsPassed(int64_t value, std::initializer_list<int64_t> limits)
{
    return static_cast<int>(std::ranges::count_if(limits, [=](int64_t limit) { return value > limit; }));
}

std::string ResourceIcon(const AnyValue& resource)
{
    return "ResourceIcon_" + resource.ToText();
}

ButtonColorType ColorOf(ItemButtonType type)
{
    using enum ItemButtonType;
    if (type == Use || type == ContinuousUse || type == Decomp)
        return ButtonColorType::Orange;
    if (type == Drop || type == Close)
        return ButtonColorType::Red;
    return IsAmong(type, Equip, Enchant) ? ButtonColorType::Yellow : ButtonColorType::None;
}

// A big crack looks like a small one after it has been destroyed.
KingdomLandType ShownAs(KingdomLandType landType, bool isNormal)
{
    return landType == KingdomLandType::BigCrack && !isNormal ? KingdomLandType::Crack : landType;
}

std::string LandName(KingdomLandType landType, bool isEmpty, bool isNormal)
{
    using enum KingdomLandType;
    const KingdomLandType shown = ShownAs(landType, isNormal);
    return "Land_" + NameOf(shown) + Pick(shown, {{Territory, isEmpty ? "_Empty" : "_Castle"}, {BigCrack, "_RedStone"},
                                                  {Crack, isNormal ? "_BlueStone" : "_Destroyed"}});
}

// An action on the map of army bases has the same picture as the similar action on a kingdom's map.
KingdomActionType AsMapAction(KingdomActionType action)
{
    using enum KingdomActionType;
    static const std::map<KingdomActionType, KingdomActionType> TWINS = {
        {BaseAttack, Attack}, {BaseScouting, Scouting}, {BaseConvoy, Convoy}, {BaseMoving, Moving},
        {BaseLordChange, Visit}, {BaseSelect, Visit}, {BaseAbandon, TerritoryAbandon}};
    return TWINS.contains(action) ? TWINS.at(action) : action;
}

std::string SideColor(ArmyBaseLandHoldingType type)
{
    using enum ArmyBaseLandHoldingType;
    return Pick(type, {{MyGuild, "Blue"}, {IsSelected, "Yellow"}}, "Red");
}

BattleTerrainType Ground(KingdomLandType landType, BattleTerrainType terrain)
{
    return landType == KingdomLandType::MilitaryGarrison ? BattleTerrainType::Flatland : terrain;
}
} // namespace

// ---- Sprites for buttons, ranks and other common icons

std::string SNConst::GetMainButtonSpriteName(MainButtonType type)
{
    return "MainBtn_" + NameOf(type);
}

std::string SNConst::MainButtonIconSpriteName(MainButtonType type)
{
    return type == MainButtonType::Hero ? "Icon_NewItem" : "Icon_New";
}

std::string SNConst::GetMainUIDecoSpriteName(EventSeasonType season)
{
    return "BG_Deco_" + NameOf(season);
}

std::string SNConst::GetMidBtnSpriteName(ButtonColorType color)
{
    using enum ButtonColorType;
    return Pick(color, {{Yellow, "Btn_middle_Ye"}, {Orange, "Btn_Middle_Or"}, {Red, "Btn_Middle_Red"}});
}

std::string SNConst::GetVisitSpriteName(bool isCurrentTerritory)
{
    return isCurrentTerritory ? "Btn_Big_Or" : "Btn_Big_Ye";
}

std::string SNConst::GetPromoActSpriteName(bool isActionStart)
{
    return isActionStart ? "Btn_Big_Ye" : "Btn_Big_Or";
}

std::string SNConst::GetButtonActiveBGSpriteName(bool isActive)
{
    return isActive ? "Icon_ActiveButton" : "Icon_DeactiveButton";
}

std::string SNConst::GetLockSpriteName(bool isLock)
{
    return isLock ? "Icon_Lock" : "Icon_UnLock";
}

std::string SNConst::GetSignalLightName(SignalLightType type)
{
    return IsAmong(type, SignalLightType::Green, SignalLightType::Red) ? "Icon_" + NameOf(type) : "";
}

std::string SNConst::GetServerIconName(int serverID)
{
    return Format("Icon_Server_{0}", serverID);
}

std::string SNConst::GetRankIconSpriteName(int64_t rank)
{
    return Format("Icon_Rank_{0:D2}", rank);
}

std::string SNConst::GetRankSpriteName(int rank)
{
    return Format("Rank_{0}", rank);
}

std::string SNConst::GetRankChangeIconSpriteName(int64_t changedRank)
{
    return changedRank > 0 ? "Icon_Up" : changedRank < 0 ? "Icon_Down" : "Icon_Stay";
}

std::string SNConst::GetCommonEffectIconSpriteName(CommmonPopupEffectType type)
{
    using enum CommmonPopupEffectType;
    return Pick(type, {{HeroExplore, "Effect_Explore"}, {Build, "Effect_Build"}, {Research, "Effect_Research"},
                       {UnitDrill, "Effect_Training"}});
}

std::string SNConst::GetFacebookShareBG(FacebookShareType type)
{
    using enum FacebookShareType;
    return Pick(type, {{CollectHero, "Collection_FB_BG"}, {CreateGuild, "GuildCreate_FB_BG"},
                       {MainQuest, "Chapter_FB_BG"}, {GetHeroine, "Heroine_FB_BG"}}, "VIP_FB_BG");
}

std::string SNConst::GetPopupIconSpriteName(PopupIconType type)
{
    using enum PopupIconType;
    if (!IsAmong(type, Admin, Earth))
        return "";
    if (IsAmong(type, Water, Earth))
        return ResourceIcon(type);
    if (IsAmong(type, Dismantling, Withdrawal) || IsAmong(type, JoinReq, Info))
        return "Icon_Guild" + NameOf(type);
    if (IsAmong(type, ArmMarkInfantry, ArmMarkTransport))
        return Text::Replace(NameOf(type), "ArmMark", "ArmMark_");
    return Pick(type, {{Bankruptcy, "ChatIcon_GuildBankruptcy"}, {Appoint, "ChatIcon_Notice"}, {CashDia, DIAMOND_ICON},
                       {VIP, "Icon_VIP2"}, {BlockUser, "ChatIcon_GuildBlockUser"}, {FamilyAction, "Family_Action"},
                       {Stay, "Icon_Stay2"}, {Hero, "ArmIcon_hero"}, {GuildDonate, "ChatIcon_GuildDonate"},
                       {VilNotice, "ChatIcon_GuildDonate"}, {FamilyReputation, "Family_Reputation"},
                       {TakenShrine, "ChatIcon_Shrine_Win_Attack"}, {AbleVil, "Icon_VilState"},
                       {AbleTerr, "Icon_Castle"}, {Terrname, "Icon_TerrRename"}, {KingdomAddr, "Icon_AllKingdom"},
                       {TerrContribution, "Family_Contribution"}, {TerriReadyHero, "Icon_HeroReady"},
                       {TerriReadyArmy, "Icon_ArmyUnit"}}, "Icon_" + NameOf(type));
}

// ---- Sprites for resources, rewards and quests

std::string SNConst::GetResourceIconSpriteName(ReqResourceType type)
{
    using enum ReqResourceType;
    return IsAmong(type, Gold, Earth) ? ResourceIcon(type) : Pick(type, {{Diamond, DIAMOND_ICON}});
}

std::string SNConst::GetShopIconSpriteName(ShopItemType type)
{
    return IsAmong(type, ShopItemType::Gold, ShopItemType::Iron) ? ResourceIcon(type) : "";
}

std::string SNConst::GetShopPriceIconSpriteName(ShopItemPayType type)
{
    using enum ShopItemPayType;
    return IsAmong(type, Gold, Iron) ? ResourceIcon(type) : Pick(type, {{Diamond, DIAMOND_ICON}});
}

std::string SNConst::GetQuestRewardIconSpriteName(QuestRewardType type)
{
    using enum QuestRewardType;
    if (IsAmong(type, Gold, Iron) || IsAmong(type, Water, Earth))
        return ResourceIcon(type);
    if (IsAmong(type, GuildGold, GuildEarth))
        return Text::Replace(ResourceIcon(type), "Guild", "");
    return Pick(type, {{Reputation, "Icon_Reputation"}, {PreferPoint, "Icon_PreferPoint"}, {Diamond, DIAMOND_ICON},
                       {ArmUnit, "ArmIcon_ArmUnit"}, {TradeGoods, "Icon_TradeGoods"}, {TakeHeroCard, "Icon_HeroCard"},
                       {ExchangeHeroCard, "Icon_HeroCard"}, {TempleFreeUpdate, "Icon_HeroCard"},
                       {UpgradeHeroCard, "Icon_HeroCard"}, {VIPPoint, "Icon_VIP"}, {HeroDrillCard, "Icon_Training"},
                       {HeroItem, "Icon_Item"}, {HeroItemTaken, "Icon_Item"}, {GuildDiamond, "Icon_GuildDiamond"},
                       {GuildMemberContribution, "Icon_GuildContribution2"}, {GuildTogetherness, "Icon_Unity"},
                       {GuildBloodTax, "Icon_BloodTax"}, {BasePeopleMind, "Icon_PeopleMind"},
                       {BasePublicSecurity, "Icon_PublicSecurity"}, {BaseProsperity, "Icon_Prosperity"}}, "Icon_Gift");
}

float SNConst::GetQuestRewardIconSpriteScale(QuestRewardType type)
{
    using enum QuestRewardType;
    if (type == Diamond)
        return 0.6f;
    return IsAmong(type, TradeGoods, HeroDrillCard) || type == UpgradeHeroCard ? 0.7f : 0.8f;
}

std::string SNConst::GetQuestProfileRibbonSpriteName(QuestType type)
{
    using enum QuestType;
    return "ProfileRibbon_" + Pick(type, {{Daily, "Purple"}, {CondNormal, "Yellow"}, {CondSocial, "Blue"},
                                          {CondCheck, "Red"}, {Premium, "Premium"}}, "Green");
}

std::string SNConst::GetQuestEventBtnNewMarkSpriteName(QuestProgressType type)
{
    return type == QuestProgressType::Reward ? "Icon_Gift" : "Icon_New";
}

// ---- Sprites for mail and chat

std::string SNConst::GetMessageIconSpriteName(MessageType type)
{
    return "MailIcon_" + Pick(type, {{MessageType::Foward, "Replay"}}, NameOf(type));
}

std::string SNConst::GetMessageItemSpriteName(MessageItemType type)
{
    using enum MessageItemType;
    if (IsAmong(type, Gold, Iron) || IsAmong(type, Water, Earth))
        return ResourceIcon(type);
    return Pick(type, {{ArmUnit, "ArmIcon_ArmUnit"}, {Exp, "ArmIcon_Exp"}, {Reputation, "Icon_Reputation"},
                       {Dia, DIAMOND_ICON}, {HeroItem, "Icon_Item"}});
}

std::string SNConst::GetMailEventBtnSpriteName(bool hasNew)
{
    return hasNew ? "EventBtn_mail" : "EventBtn_mail_old";
}

std::string SNConst::GetChatIconName(ChattingMessageClass type)
{
    if (IsAmong(type, ChattingMessageClass::AskAlliance, ChattingMessageClass::RequestIndependence))
        return GetGuildDiplomacyIconSpriteName(ValueOf<GuildDiplomacyReqType>(NameOf(type)).value());
    return "ChatIcon_" + NameOf(type);
}

// ---- Sprites for feedback banners and the holding's report

std::string SNConst::GetReportIconSpiteName(ReportInfoType type)
{
    using enum ReportInfoType;
    return Pick(type, {{Trade, "Icon_TradeBox"}, {Temple, "Icon_GuildJoinReq"}, {Training, "Icon_TrainingHero"},
                       {Shield, "Icon_ShieldCastle"}, {Construct, "Icon_BuildingManagement"},
                       {ArmUnit, "Icon_TrainingArmy"}, {Tech, "Icon_Research"}});
}

std::string SNConst::GetFeedbackSpriteName(FeedbackType type)
{
    using enum FeedbackType;
    return Pick(type, {{CrackAttack, "CrackAttack"}, {BigCrackAttack, "BigCrackAttack"}, {VilAttack, "VillageAttack"},
                       {Scout, "Reconnaissance"}, {Patrol, "PatrolChange"}, {Action, "Sally"},
                       {Deploy, "VillageArrangement"}});
}

// ---- Sprites for the town and its buildings

std::string SNConst::GetBLDGProfileSpriteName(BuildingType type)
{
    return Format("BLDG_{0}_Profile", type);
}

std::string SNConst::GetBLDGSpriteNameLV(BuildingType type, int level)
{
    return Format("BLDG_{0}_{1:D2}", type, 1 + StepsPassed(level, {4, 12}));
}

std::string SNConst::GetLandDecoSpriteNameLV(TerritoryLandIndex landIndex, int level)
{
    return Format("{0:D3}_{1:D2}", static_cast<int>(landIndex), StepsPassed(level, {0, 6, 14}));
}

std::string SNConst::GetTerrIconName(bool isShrine, bool isPrimary)
{
    return isShrine ? "Icon_Shrine_Primary" : isPrimary ? "Icon_Territory_Primary" : "Icon_Territory_Multi";
}

std::string SNConst::GetTerrShieldProgressBarSpriteName(bool isShield)
{
    return isShield ? "ProgressBar_Bar" : "GaugeBar_Bar02";
}

std::string SNConst::GetDrillUnitCountIconSpriteName(int64_t unitCount)
{
    return Format("Btn_Arm_Unit_{0:D2}", 1 + StepsPassed(unitCount, {10, 1000}));
}

std::string SNConst::GetHeroDrillCardCountIconSpriteName(int unitCount)
{
    return unitCount < 10 ? "Btn_Hero_Card_01" : "Btn_Hero_Card_02";
}

// ---- Sprites for heroes, corps and items

std::string SNConst::GetArmMarkSpriteName(ArmSectionType type)
{
    return "ArmMark_" + NameOf(type);
}

std::string SNConst::HeroLikePositionIconSpriteName(HeroLikePosition position)
{
    return "Icon_Position_" + NameOf(position);
}

std::string SNConst::GetHeroProfileButtonSpriteName(bool isHero, bool isActive)
{
    return Format("{0}{1}", isHero ? "Hero_Btn" : "Equip_Btn", isActive ? "" : "_Deactive");
}

std::string SNConst::GetSkillAttributeName(int slotID)
{
    return Format("Skill_Attribute{0}", slotID - 3);
}

std::string SNConst::GetHeroStateIconSpriteName(KingdomActionType action)
{
    using enum KingdomActionType;
    return Pick(action,
                {{Exploration, "ArmIcon_Exploration"}, {TotalExploration, "ArmIcon_Exploration"},
                 {DispatchBack, "ArmIcon_Move"}, {Capture, "ArmIcon_Capture"}, {LostBase, "ArmIcon_LostBase"},
                 {BaseReturn, "ArmIcon_LostBase"}},
                GetKingdomActionArmIconSpriteName(action));
}

std::string SNConst::GetCorpFlagSpriteName(int corpNum)
{
    return Format("TP_Flag{0}", corpNum + 1);
}

std::string SNConst::GetCorpFlagIconSpriteName(int corpNum)
{
    return Format("Icon_Flag{0}", corpNum + 1);
}

std::string SNConst::GetCorpsGoodnessSpriteName(float goodnessPoint)
{
    const int face = goodnessPoint >= 1 ? 5 : 4 - static_cast<int>(Clamp01(goodnessPoint) * 4);
    return Format("Icon_emoticon{0}", face);
}

std::string SNConst::GetFormationExceptionType(bool isDestory)
{
    return isDestory ? "Formation_12" : "Formation_11";
}

std::string SNConst::GetItemSpriteName(ItemType type)
{
    return "WP_" + NameOf(type);
}

std::string SNConst::GetItemGradeSpriteName(ItemGrade grade)
{
    return "Item_Grade_" + NameOf(grade);
}

std::string SNConst::GetItemBGSpriteSpriteName(ItemAttribute itemAttr, ItemGrade itemGrade)
{
    return itemAttr == ItemAttribute::None ? "WP_Bg_01" : Format("Item_Attr_{0}_{1}", itemAttr, itemGrade);
}

std::string SNConst::GetItemIconSpriteName(ItemCategory category, ItemType type)
{
    using enum ItemCategory;
    return category == Equipment ? GetItemSpriteName(type)
                                 : Pick(category, {{Item, "WP_Item"}, {Material, "WP_Material"}});
}

std::string SNConst::GetItemEnchantIconSpriteName(ItemEnchantResourceType type)
{
    using enum ItemEnchantResourceType;
    return IsAmong(type, Fire, Earth) ? ResourceIcon(type) : DIAMOND_ICON;
}

void SNConst::GetItemButtonSpriteName(ItemButtonType type, std::string& iconName, std::string& bgName)
{
    using enum ItemButtonType;
    iconName = Pick(type, {{Equip, "Icon_LordName"}, {SendHero, "Icon_LordName"}, {Unequip, "Unequip_Icon"},
                           {Storage, "Storage_Icon"}, {Use, "Icon_Use"}, {ContinuousUse, "Icon_Use"},
                           {Drop, "Trash_Icon"}, {Enchant, "Enchant_Icon"}, {Decomp, "Icon_Reset"}});
    bgName = GetMidBtnSpriteName(ColorOf(type));
}

// ---- Sprites for maps and marches

std::string SNConst::GetKingdomLandSpriteName(KingdomLandType landType, bool isEmpty, bool isNormal)
{
    return LandName(landType, isEmpty, isNormal) + (landType == KingdomLandType::AbandonTerritory ? "_Castle" : "");
}

std::string SNConst::GetKingdomLandFlagSpriteName(KingdomLandType landType, bool isEmpty, bool isNormal)
{
    const KingdomLandType shown = ShownAs(landType, isNormal);
    return (shown == KingdomLandType::Territory ? "Land_Territory" : LandName(shown, isEmpty, true)) + "_Flag_0";
}

std::string SNConst::GetKingdomLandProfileSpriteName(KingdomLandType landType, bool isEmpty, bool isNormal)
{
    return LandName(landType, isEmpty, isNormal) + "_Profile";
}

std::string SNConst::GetTerritoryLandProfileSpriteName(KingdomLandType landType)
{
    using enum KingdomLandType;
    return Format("Land_{0}{1}_Profile{2}", landType, landType == Territory ? "_Castle" : "",
                  IsAmong(landType, ArmyBaseCapital, ArmyBaseLand) ? "" : "_02");
}

std::string SNConst::GetKingdomShrineStatueSpriteName(int guildBuildingType)
{
    const Ptr<GuildBuildingData> building = GuildTable().m_GuildBuildingDataDict.Get(guildBuildingType);
    return building ? "Statue_" + building->m_ProfileSpriteName : GUILD_STATUE_DEFAULT;
}

std::string SNConst::MapSphereSpriteName(int position)
{
    return Format("Map_{0:D2}", position);
}

std::string SNConst::GetKingdomActionButtonSpriteName(KingdomActionType action, bool disableType)
{
    return Format("ActionBtn_{0}{1}", action, disableType ? "_Disabled" : "");
}

std::string SNConst::GetKingdomActionButtonSpriteName(KingdomActionType action, bool isNormal, bool isCurrentKingdom,
                                                      bool& isDisabled)
{
    using enum KingdomActionType;
    isDisabled = (action == Attack && !isNormal) || (action == Trade && !isCurrentKingdom);
    return GetKingdomActionButtonSpriteName(action, isDisabled);
}

std::string SNConst::GetArmyBaseActionButtonSpriteName(KingdomActionType action, bool disableType)
{
    return GetKingdomActionButtonSpriteName(AsMapAction(action), disableType);
}

std::string SNConst::GetKingdomActionArmIconSpriteName(KingdomActionType action)
{
    using enum KingdomActionType;
    return Pick(AsMapAction(action), {{Attack, "ArmIcon_Attack"}, {Intercept, "ArmIcon_Attack"},
                                      {ReAttack, "ArmIcon_Attack"}, {Scouting, "ArmIcon_Scouting"},
                                      {Convoy, "ArmIcon_Convoy"}, {Moving, "ArmIcon_Move"},
                                      {Settlement, "ArmIcon_Settlement"}, {Dispatch, "ArmIcon_Dispatch"}});
}

std::string SNConst::GetKingdomActionProgressBarSpriteName(KingdomActionType action)
{
    return action == KingdomActionType::Dispatch ? "ProgressBar_Bar2" : "GaugeBar_Bar02";
}

std::string SNConst::GetKingdomActionMultiSpriteName(bool isMulti)
{
    return isMulti ? "ActionMultiBG" : "ActionSingleBG";
}

std::string SNConst::ArmyBaseSelectionSpriteName(ArmyBaseLandHoldingType type)
{
    return SideColor(type) + "_Base";
}

std::string SNConst::ArmyBaseArrowSpriteName(ArmyBaseLandHoldingType type)
{
    return SideColor(type) + "_Arrow";
}

// ---- Sprites for battles

std::string SNConst::GetBattleLandProfileSpriteName(KingdomLandType landType, BattleAttackFlag attackFlag)
{
    using enum KingdomLandType;
    const KingdomLandType shown = attackFlag == BattleAttackFlag::Attacker ? MilitaryGarrison : landType;
    return "Land_" + Pick(shown, {{ArmyBaseLand, "MilitaryGarrison"}, {ArmyBaseStronghold, "Stronghold"},
                                  {ArmyBaseCapital, "Capital"}}, NameOf(shown));
}

std::string SNConst::GetFieldTypeSpriteName(BattleTerrainType terrain)
{
    return "Topography_" + NameOf(terrain);
}

std::string SNConst::GetBattleFieldTypeSpriteName(KingdomLandType landType, BattleTerrainType terrain)
{
    const BattleTerrainType ground = Ground(landType, terrain);
    return ground == CASTLE_WALL ? "Topography_Wall" : GetFieldTypeSpriteName(ground);
}

std::string SNConst::GetBattleFieldBGSpriteName(KingdomLandType landType, BattleTerrainType terrain, bool isBroken)
{
    using enum BattleTerrainType;
    return "Battle_BG_" + Pick(Ground(landType, terrain),
                               {{CASTLE_WALL, isBroken ? "02" : "01"}, {Mountain, "03"}, {River, "04"}}, "05");
}

std::string SNConst::GetBattleFieldWeatherSpriteName(BattleWeatherType weather)
{
    return "Weather_" + NameOf(weather);
}

std::string SNConst::GetBattleFieldFlag(int corpsID)
{
    return Format("IconMini_Flag{0}", corpsID + 1);
}

std::string SNConst::GetBattleCorpsSprite(int attackFlag, int64_t armUnitCnt)
{
    const int size = armUnitCnt <= 0 ? 2 : 1 + StepsPassed(armUnitCnt, {500, 5'000, 50'000, 500'000, 5'000'000});
    return Format("{0}_Troop{1}", attackFlag == 0 ? "Red" : "Blue", size);
}

std::string SNConst::GetBattleStrategyIconSpriteName(BattleStrategyType type)
{
    using enum BattleStrategyType;
    return Pick(type, {{Infantry, "Icon_Infantry"}, {Cavalry, "Icon_Cavalry"}, {Archery, "Icon_Archery"},
                       {Wizardry, "Icon_Magic"}, {SiegeUnit, "Icon_SiegeUnit"}, {Commander, "Icon_Commander"},
                       {DominationRound, "Icon_Tactic"}});
}

std::string SNConst::GetBattleResultBannerName(BattleResultType result)
{
    using enum BattleResultType;
    if (result == Win || result == GreatWin || result == TacticalWin)
        return "Battle_Win_Banner";
    return result == Lose || result == TacticalLose || result == DisgracefulLose ? "Battle_Lose_Banner" : "";
}

std::string SNConst::GetBattleEffectSpriteName(int armSection)
{
    return Pick(armSection, {{0, "Atk_middle_03"}, {1, "Atk_middle_01"}, {2, "Atk_middle_04"}, {3, "Atk_middle_05"},
                             {4, "Atk_middle_06"}, {5, "Atk_middle_02"}, {99, "Atk_Big_02"}, {100, "Atk_Big_01"},
                             {101, "Atk_Big_03"}});
}

std::string SNConst::GetBattleEffectFGSpriteName(int armSection)
{
    return IsAmong(armSection, 0, 6) ? "Atk_middle_line" : IsAmong(armSection, 99, 101) ? "Atk_Big_Line" : "";
}

// ---- Sprites for guilds and players' flags

std::string SNConst::GetGuildResourceIconSpriteName(GuildResourceType type)
{
    using enum GuildResourceType;
    return IsAmong(type, Gold, Earth) ? ResourceIcon(type)
                                      : Pick(type, {{Diamond, DIAMOND_ICON}, {BloodTax, "Icon_BloodTax"}});
}

std::string SNConst::GetGuildBuildingResourceIconSpriteName(GuildResourceType type)
{
    return type == GuildResourceType::Diamond ? "Icon_GuildDiamond" : GetGuildResourceIconSpriteName(type);
}

std::string SNConst::GetGuildDiplomacyReqSpriteName(GuildDiplomacyReqType type)
{
    using enum GuildDiplomacyReqType;
    return IsAmong(type, AskAlliance, RequestIndependence) ? "Guild_Diplomacy_" + NameOf(type) : "";
}

std::string SNConst::GetGuildDiplomacyIconSpriteName(GuildDiplomacyReqType type)
{
    using enum PopupIconType;
    static constexpr std::array ICONS = {Alliance, DemandPeace, War, Dependency, Armistice, CancelPeace,
                                         RenounceAnAlliance, Independence, Bankruptcy, BlockUser, GuildDonate};
    const size_t index = static_cast<size_t>(type);
    return index < ICONS.size() ? GetPopupIconSpriteName(ICONS[index]) : "";
}

std::string SNConst::GetGuildAuthorityName(int64_t userID, bool isAuthority, int64_t guildMasterID)
{
    return userID == guildMasterID ? "Guild_Master" : isAuthority ? "Guild_Authority" : "";
}

std::string SNConst::GetFlagSpriteName(UserSymbolType symbolType, int flagID, int markID)
{
    const ManageInfoData& tables = Tuning();
    auto symbol = tables.GetUserSymbolData(symbolType == UserSymbolType::Flag ? flagID : markID);
    if (!symbol)
        symbol = tables.GetUserSymbolData(symbolType);
    return symbol ? symbol->m_ProfileSpriteName : "";
}

Color SNConst::GetFlagColor(UserSymbolType symbolType, int flagID, int markID)
{
    const ManageInfoData& tables = Tuning();
    auto color = tables.GetUserSymbolColorData(symbolType == UserSymbolType::Flag ? flagID : markID);
    if (!color)
        color = tables.GetUserSymbolColorData(symbolType);
    return color ? color->m_Color : Color();
}
// clang-format on
