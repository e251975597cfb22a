#include "Project/Global/Managers/LocalString/StringUtil.h"
#include "Engine/Core/Format.h"
#include "Engine/Draw/Marks.h"
#include "Project/Data/Army/ArmUnitData.h"
#include "Project/Data/Army/ArmUnitTypeData.h"
#include "Project/Data/Building/BuildingData.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/Guild/GuildCodeData.h"
#include "Project/Data/Hero/TerritoryHeroData.h"
#include "Project/Data/Manage/ManageInfoData.h"
#include "Project/Data/March/ActionData.h"
#include "Project/Data/March/KingdomActionData.h"
#include "Project/Data/Shrine/HeroShrineExpData.h"
#include "Project/Data/Story/VisualNovelDataMgr.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/CLConst.h"
#include "Project/Global/DisplayText.h"
#include "Project/Global/Managers/LocalString/Words.h"

using namespace GLEnum;

namespace StringUtil
{
namespace
{
template <class Value, class TextID = Caption>
std::string Listed(Value value, std::initializer_list<std::pair<Value, TextID>> table, TextID otherwise = TextID::None)
{
    for (const auto& [listed, text] : table)
        if (listed == value)
            return DisplayText(text);
    return otherwise == TextID::None ? std::string() : DisplayText(otherwise);
}

// The caption whose name is `prefix` plus the name of the value.
template <NamedEnum Value>
std::string CalledLike(const std::string& prefix, Value value)
{
    if (value == Value::None || !IsMember(value))
        return "";
    const std::string name = prefix + NameOf(value);
    if (const std::optional<Caption> caption = ValueOf<Caption>(name))
        return DisplayText(*caption);
    Log::Warning(Format("StringUtil: the caption {0} is not defined.", name));
    return "";
}

// For enumerations that have the four basic resources among their members.
template <class Type>
std::string BasicResourceName(Type type)
{
    return Listed(type, {{Type::Gold, Caption::ResGold},
                         {Type::Food, Caption::ResFood},
                         {Type::Wood, Caption::ResWood},
                         {Type::Iron, Caption::ResIron}});
}

template <class Type>
std::string ElementName(Type type)
{
    return Listed(type, {{Type::Water, Caption::ResWater},
                         {Type::Fire, Caption::ResFire},
                         {Type::Light, Caption::ResLight},
                         {Type::Wind, Caption::ResWind},
                         {Type::Earth, Caption::ResEarth}});
}
} // namespace

// ---- Displayed names of enum values

std::string GetPositionName(HeroLikePosition position)
{
    return CalledLike("Position", position);
}

std::string GetFormationName(HeroFormation formation)
{
    return CalledLike("Formation", formation);
}

std::string GetArmSectionName(ArmSectionType section)
{
    return CalledLike("Military", section);
}

std::string GetVIPBuffNameString(VIPBuffEffectType type)
{
    return type == VIPBuffEffectType::HideChattingAd ? "" : CalledLike("", type);
}

std::string GetHeroSkillType(HeroSkillType type)
{
    return Listed(type, {{HeroSkillType::HeroLordDomesticBuff, Caption::HeroLordDomesticBuff},
                         {HeroSkillType::HeroCommanderBuff, Caption::HeroCommanderBuff},
                         {HeroSkillType::HeroOwnPassive, Caption::HeroOwnPassive},
                         {HeroSkillType::HeroBuildingDomesticBuff, Caption::HeroBuildingDomestic}});
}

std::string GetKingdomLandGroup(KingdomLandGroup group)
{
    using enum KingdomLandGroup;
    return Listed(group, {{Territory, Caption::LandTerritory},
                          {Shrine, Caption::LandShrine},
                          {ResVillage, Caption::LandResVillage},
                          {AbandonTerr, Caption::LandAbandonTerr}});
}

std::string GetItemAttriName(ItemAttribute attribute)
{
    return attribute == ItemAttribute::NoAttribute ? DisplayText(Caption::ItemNoAttr)
                                                   : CalledLike("ItemAttr", attribute);
}

std::string GetItemButtonLabelName(ItemButtonType button)
{
    using enum ItemButtonType;
    return Listed(button, {{Equip, Caption::ItemEquip},
                           {Unequip, Caption::ItemUnequip},
                           {Storage, Caption::ItemStorage},
                           {SendHero, Caption::ItemSendHero},
                           {Use, Caption::ItemUse},
                           {Drop, Caption::ItemDrop},
                           {Close, Caption::OK},
                           {Enchant, Caption::ItemEnchant},
                           {Decomp, Caption::ItemDecompose},
                           {ContinuousUse, Caption::ItemContinuousUse}});
}

std::string GetReportString(ReportInfoType type)
{
    using enum ReportInfoType;
    return Listed(type, {{Trade, Caption::TradeUpdateTime},
                         {Temple, Caption::TempleUpdateTime},
                         {Training, Caption::TrainingUpdateTime},
                         {Shield, Caption::ShieldExpireTime},
                         {Construct, Caption::ConstructUpdateTime},
                         {ArmUnit, Caption::ArmUnitUpdateTime},
                         {Tech, Caption::TechUpdateTime}});
}

std::string GetReportGoTitleString(ReportInfoType type)
{
    return Listed(type, {{ReportInfoType::Temple, Caption::TempleGoTitle}});
}

std::string GetReportBtnString(ReportInfoType type)
{
    return Listed(type, {{ReportInfoType::Temple, Caption::TempleGoBtn}});
}

// The first members of `Caption` are the captions of the main buttons, in the order of `MainButtonType`.
Caption GetMainBtnStringType(MainButtonType button)
{
    return button >= MainButtonType::Territory && button < MainButtonType::Count ? Caption(button) : Caption::None;
}

std::string GetLoginType(LoginType loginType)
{
    using enum LoginType;
    return Listed(loginType,
                  {{VorelID, Caption::Login_Vorel},
                   {DizedID, Caption::Login_Dized},
                   {GooglePlayID, Caption::Login_Google},
                   {GameCenterID, Caption::Login_GameCenter},
                   {FacebookID, Caption::Login_Facebook},
                   {AppleID, Caption::Login_Apple}},
                  Caption::Login_Guest);
}

std::string GetSeasonString(EventSeasonType season)
{
    using enum EventSeasonType;
    return Listed(season,
                  {{Summer, Caption::SeasonSummer},
                   {Fall, Caption::SeasonAutumn},
                   {Winter, Caption::SeasonWinter},
                   {Bonus, Caption::SeasonEvent}},
                  Caption::SeasonSpring);
}

std::string GetWeatherString(BattleWeatherType weather)
{
    using enum BattleWeatherType;
    return Listed(weather,
                  {{Cloud, Caption::WeatherCloud},
                   {Rain, Caption::WeatherRain},
                   {Fog, Caption::WeatherFog},
                   {Snow, Caption::WeatherSnow}},
                  Caption::WeatherSun);
}

std::string GetTerrianString(BattleTerrainType terrain)
{
    using enum BattleTerrainType;
    return Listed(terrain, {{Mountain, Caption::TerrainMountain}, {River, Caption::TerrainRiver}},
                  Caption::TerrainFlatland);
}

std::string GetArmyBaseStateMessage(KingdomLandType landType)
{
    using enum KingdomLandType;
    return Listed(landType,
                  {{ArmyBaseCapital, Message::ArmyBaseMessageCapital},
                   {ArmyBaseStronghold, Message::ArmyBaseMessageStronghold},
                   {ArmyBaseLand, Message::ArmyBaseMessageLand}},
                  Message::ArmyBaseReady);
}

// ---- Names of resources and rewards

std::string GetResourceString(ReqResourceType type)
{
    return CalledLike("Res", type);
}

std::string GetShopItemResourceString(ShopItemType type)
{
    return BasicResourceName(type);
}

std::string GetShopItemResourceString(ShopItemPayType type)
{
    return BasicResourceName(type);
}

std::string GetHeroItemResourceString(ItemEnchantResourceType type)
{
    return type == ItemEnchantResourceType::Diamond ? DisplayText(Caption::ResDiamond) : ElementName(type);
}

std::string GuildResourceGetCountString(GuildResourceType type, int64_t countMax, int64_t count)
{
    const std::string name = type == GuildResourceType::BloodTax ? "" : CalledLike("Res", type);
    const std::string unit = type == GuildResourceType::Gold ? std::string() : DisplayText(Caption::ResUnit);
    return name + " " + Colored(CLConst::TEXT_YELLOW_COLOR, GetCountString(countMax, count) + unit);
}

std::string GetRewardTypeString(QuestRewardType type)
{
    using enum QuestRewardType;
    // Some languages have no text for VIP points: the icon is enough there.
    if (type == VIPPoint)
        return LocalStringMgr().TextIfAny(Caption::RewardVIPPoint);
    return Listed(type, {{Reputation, Caption::RewardReputation},
                         {Gold, Caption::RewardGold},
                         {Diamond, Caption::RewardDiamond},
                         {TradeGoods, Caption::RewardTradeGoods},
                         {TempleFreeUpdate, Caption::TempleFreeUpdate},
                         {HeroDrillCard, Caption::RewardHeroDrillCard},
                         {RandomHeroCard, Caption::RewardRandomCard},
                         {RandomHeroCardMoreGrade, Caption::RewardRandomCard}});
}

std::string GetRewardTypeFullString(QuestRewardType type)
{
    if (type == QuestRewardType::VIPPoint)
        return DisplayText(Caption::RewardVIPPoint2);
    const std::string resource = BasicResourceName(type) + ElementName(type);
    return resource.empty() ? GetRewardTypeString(type) : resource;
}

std::string GetRewardTargetName(const CommonRewardBase& reward)
{
    const DM& data = DM::Inst();
    const int target = reward.m_RewardTarget;
    if (reward.IsHeroCard())
        return DM::GetHeroUnitName(data.GetHeroUnitData(target), Literal(data.UserInfoData()->m_NickName));
    switch (reward.m_RewardType)
    {
    case QuestRewardType::PreferPoint: return NameOrNothing(data.VNDataMgr().GetNPCData(target));
    case QuestRewardType::ArmUnit: return NameOrNothing(data.GetArmUnitData(target));
    case QuestRewardType::HeroItem:
    case QuestRewardType::HeroItemTaken: return NameOrNothing(data.GetHeroItemData(target));
    default: return "";
    }
}

std::string GetRewardDescriptionString(const CommonRewardBase& reward)
{
    const std::string name = GetRewardTypeFullString(reward.m_RewardType) + GetRewardTargetName(reward);
    if (name.empty() || reward.IsHeroCard() || reward.RewardCount() < 2)
        return name;
    return Format("{0}X{1:N0}", name, reward.RewardCount());
}

// ---- Names of buildings

std::string GetBuildingName(BuildingType type)
{
    return type == BuildingType::Patrol ? DisplayText(Caption::PatrolBuilding)
                                        : NameOrNothing(DM::Inst().GetBuildingData(type));
}

std::string GetKingdomShrineStatueName(int guildBuildingType)
{
    return NameOrNothing(GuildTable().m_GuildBuildingDataDict.Get(guildBuildingType));
}

// ---- Addresses of lands and kingdoms

std::string GetKingdomLandAddressString(int worldAddr, int64_t kingdomAddr, int landAddr)
{
    return Format("{0}, {1}, {2}", worldAddr, kingdomAddr, landAddr);
}

std::string GetKingdomLandAddressString(const TerritoryData& holding)
{
    std::string kingdom = std::to_string(holding.m_KingdomAddress);
    if (holding.IsArmyBase())
        if (const auto capital = Tuning().GetArmyBaseCapitalCodeData(holding.m_WorldID))
            kingdom = capital->LandName();
    return Format("{0}:{1}:{2}", holding.m_WorldAddress, kingdom, int(holding.m_KingdomLandID));
}

std::string GetWorldKingdomLandAddressString(int worldAddr, int64_t kingdomAddr)
{
    return Words(Caption::KingdomAddress, Tuning().RealWorldName(worldAddr), kingdomAddr);
}

// ---- Numbers of units by type

std::string GetArmUnitTypeString(const std::string& startMsg, const ArmUnitTypeData& counts)
{
    using enum ArmSectionType;
    static constexpr std::pair<ArmSectionType, Message> LINES[] = {
        {Infantry, Message::LordInfoArmUnitInfantry},   {Archery, Message::LordInfoArmUnitArchery},
        {Cavalry, Message::LordInfoArmUnitCavalry},     {Wizardry, Message::LordInfoArmUnitWizardry},
        {SiegeUnit, Message::LordInfoArmUnitSiegeUnit}, {SpecialForces, Message::LordInfoArmUnitSpecialForces},
        {Transport, Message::LordInfoArmUnitTransport}};
    std::string text = startMsg + "\n";
    for (const auto& [section, line] : LINES)
        text += "\n" + Words(line, counts.Count(section));
    return text;
}

// ---- A hero's current activity
// If several things are true at once, the first counts.

namespace
{
// The current holding. If there is none, a blank one, in which no hero has a post.
Ptr<TerritoryData> CurrHoldingOrBlank()
{
    const Ptr<TerritoryData> holding = CurrTerritory();
    return holding ? holding : MakePtr<TerritoryData>();
}

Ptr<ActionData> MarchOf(const TerritoryHeroData& hero)
{
    return AllMarches().GetActionData(hero);
}

bool HasSetOut(const HeroShrineExpData& exploration)
{
    return exploration.m_ExplorationStatus != ExplorationStatus::Ready && !exploration.m_EndTime.IsNone();
}

std::string StateWithoutPost(const TerritoryData& holding, const TerritoryHeroData& hero)
{
    if (const Ptr<HeroShrineExpData> exploration = holding.GetShirineExploreHero(hero))
        return DisplayText(HasSetOut(*exploration) ? Caption::HeroStateShrineExplore
                                                   : Caption::HeroStateShrineExploreReady);
    const Ptr<ActionData> march = MarchOf(hero);
    if (!march)
        return DisplayText(Caption::HeroStateStandBy);
    using enum KingdomActionType;
    return Listed(march->m_ActionType, {{Attack, Caption::HeroStateAttack},
                                        {Scouting, Caption::HeroStateScouting},
                                        {Convoy, Caption::HeroStateConvey},
                                        {Moving, Caption::HeroStateMove},
                                        {Settlement, Caption::HeroStateSettlement},
                                        {Dispatch, Caption::HeroStateDispatch},
                                        {Exploration, Caption::HeroStateExploration},
                                        {TotalExploration, Caption::HeroStateExploration},
                                        {DispatchBack, Caption::Move},
                                        {Capture, Caption::HeroStateCapture},
                                        {LostBase, Caption::HeroStateLostBase},
                                        {Intercept, Caption::HeroStateAttack},
                                        {BaseAttack, Caption::HeroStateAttack},
                                        {BaseScouting, Caption::HeroStateScouting},
                                        {BaseConvoy, Caption::HeroStateConvey},
                                        {BaseMoving, Caption::HeroStateMove},
                                        {BaseReturn, Caption::HeroStateLostBase}});
}

Message StateMessage(const TerritoryData& holding, const TerritoryHeroData& hero)
{
    const int64_t id = hero.m_HiredID;
    if (MarchOf(hero))
        return Message::HeroIsMoving;
    if (hero.m_TerritoryID != holding.m_TerritoryID)
        return Message::HeroIsNotThisTerr;
    if (holding.IsDispatchingHero(hero))
        return Message::HeroIsDispatched;
    if (hero.IsHurt())
        return Message::HeroIsHurt;
    if (id == holding.m_LordHeroHiredID && holding.IsShrine())
        return Message::HeroIsLord;
    if (id == holding.m_LordHeroHiredID)
        return holding.IsArmyBase() ? Message::HeroIsBaseHead : Message::HeroIsHead;
    if (holding.IsPatrolHero(id))
        return Message::HeroIsPatrol;
    if (holding.IsHeroDeployedBuilding(id))
        return Message::HeroIsInBuilding;
    if (holding.IsTrainingHero(id))
        return Message::HeroIsTraining;
    if (holding.IsHeroCorpsData(id))
        return Message::HeroIsCorpsMember;
    if (const Ptr<HeroShrineExpData> exploration = holding.GetShirineExploreHero(hero))
        return HasSetOut(*exploration) ? Message::HeroIsExplore : Message::HeroIsExploreReady;
    return Message::HeroIsWaiting;
}
} // namespace

std::string GetHeroStateNameString(const TerritoryHeroData& hero)
{
    const Ptr<TerritoryData> holding = CurrHoldingOrBlank();
    const int64_t id = hero.m_HiredID;
    if (holding->IsDispatchingHero(hero))
        return DisplayText(Caption::HeroStateDispatch);
    if (holding->IsLordHero(hero))
        return DisplayText(Caption::HeroStateLord);
    if (holding->IsPatrolHero(id))
        return DisplayText(Caption::HeroStateExploration);
    if (holding->IsHeroDeployedBuilding(id))
        return DisplayText(Message::HeroIsInBuilding);
    if (holding->IsTrainingHero(id))
        return DisplayText(Caption::HeroStateTraining);
    return StateWithoutPost(*holding, hero);
}

std::string GetHeroStateNameString(const TerritorySimpleData::TerrInfoData& info, const TerritoryHeroData& hero,
                                   bool isDispatch)
{
    const Ptr<TerritoryData> holding = CurrHoldingOrBlank();
    const int64_t id = hero.m_HiredID;
    if (isDispatch)
        return DisplayText(Caption::HeroStateDispatch);
    if (info.m_LordHeroHiredID == id)
        return DisplayText(Caption::HeroStateLord);
    if (holding->IsPatrolHero(id) || info.IsPatrolHero(id))
        return DisplayText(Caption::HeroStateExploration);
    if (holding->IsTrainingHero(id) || info.IsTrainingHero(id))
        return DisplayText(Caption::HeroStateTraining);
    if (holding->IsHeroDeployedBuilding(id) || !info.IsReadyHero(id))
        return DisplayText(Message::HeroIsInBuilding);
    return StateWithoutPost(*holding, hero);
}

std::string GetHeroStateDescString(const TerritoryHeroData& hero)
{
    return DisplayText(StateMessage(*CurrHoldingOrBlank(), hero));
}
} // namespace StringUtil
