#include "Project/Global/Managers/LocalString/StringUtil.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Draw/Marks.h"
#include "Project/Data/Army/ArmUnitData.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/GLEnum/QuestEndType.h"
#include "Project/Data/Guild/GuildData.h"
#include "Project/Data/Guild/GuildQuestData.h"
#include "Project/Data/Guild/MyGuildData.h"
#include "Project/Data/Hero/HeroRegionData.h"
#include "Project/Data/Hero/HeroUnitData.h"
#include "Project/Data/Manage/ManageInfoData.h"
#include "Project/Data/Quest/UserQuestData.h"
#include "Project/Data/Shop/ShopItemData.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/DisplayText.h"
#include "Project/Global/Managers/Account/AccountManager.h"
#include "Project/Global/Managers/LocalString/Words.h"

using namespace GLEnum;

namespace StringUtil
{
namespace
{
// Most conditions of quests have one of two forms. `Amount`: `m_Condition1` is the required amount. `OfThing`:
// `m_Condition1` tells which things are counted, and `m_Condition2` how many of them are required.
struct Goal
{
    std::string Amount(const DisplayText& title, int64_t achieved, const std::string& subTitle = "") const
    {
        return GetReqAchieveCountString(title, subTitle, condition.m_Condition1, achieved);
    }
    std::string OfThing(const DisplayText& title, int64_t achieved, const std::string& subTitle = "") const
    {
        return GetReqAchieveCountString(title, subTitle, condition.m_Condition2, achieved);
    }
    int Thing() const { return Low32(condition.m_Condition1); }

    const MissionEndCondition& condition;
    int64_t count; // what has been achieved, as counted by the server
};

std::string Once(const DisplayText& title, bool isDone)
{
    return GetReqAchieveCountString(title, "", 1, isDone);
}

template <class... Arguments>
std::string Filled(Caption format, const Arguments&... arguments)
{
    return Words(format, arguments...);
}

template <class Key>
OrderedMap<Key, int> OneLevel(const Goal& goal)
{
    OrderedMap<Key, int> levels;
    levels.Set(Key(goal.Thing()), goal.condition.m_Condition2);
    return levels;
}

std::string HoldingLine(const Goal& goal, const TerritoryData& holding)
{
    using enum QuestEndType;
    const DM& data = DM::Inst();
    const int thing = goal.Thing();
    switch (goal.condition.m_EndType)
    {
    case Prosperity: return GetReqProsperityString(holding, thing);
    case BuildingLevel: return GetReqBuildingString(holding, OneLevel<BuildingType>(goal));
    case TechLevel: return GetReqTechString(holding, OneLevel<int>(goal), true);
    case Gold: return goal.Amount(Caption::ReqGold, holding.UICount(Stock::Gold));
    case Food: return goal.Amount(Caption::ReqFood, holding.UICount(Stock::Food));
    case Wood: return goal.Amount(Caption::ReqWood, holding.UICount(Stock::Wood));
    case Iron: return goal.Amount(Caption::ReqIron, holding.UICount(Stock::Iron));
    case TradeItemCount: return goal.Amount(Caption::ReqTradeItemCount, holding.UICount(Stock::Goods));
    case HeroCount: return goal.Amount(Caption::ReqHero, holding.HiredHeroCount());
    case HiredHeroMax: return goal.Amount(Caption::ReqHiredHeroMax, holding.HiringHeroMaxCount());
    case ShrineCount: return goal.Amount(Caption::ReqShrineCount, holding.m_ShrineCount);
    case VillageCount: return goal.Amount(Caption::ReqVillageCount, holding.m_VilCount);
    case ArmUseCount:
        return goal.OfThing(Caption::ReqArmUnitCount, holding.GetArmUnitCount(thing),
                            NameOrNothing(data.GetArmUnitData(thing)));
    case TerritoryItemCount:
        if (const Ptr<HeroItemData> item = data.GetHeroItemData(thing))
            return goal.OfThing(Filled(Caption::ReqTerrItemCount, item->Name()),
                                holding.GetTerritoryStorageItemCount(thing));
        return "";
    default: return "";
    }
}

std::string MainQuestLine(const Goal& goal)
{
    const Ptr<QuestData> quest = DM::Inst().GetQuestData(goal.Thing());
    const Ptr<QuestMissionData> mission = quest ? quest->GetMissionData(goal.condition.m_Condition2) : nullptr;
    return mission ? GetReqMainQuestString(DisplayText(Caption::ReqClearMainQuest), *quest, *mission) : "";
}

// `isRewarded`: whether the server already offers the quest's reward. If so, the conditions `Guild`, `Daily` and
// `Weekly` count as met, even if the client's own data say otherwise.
std::string LordLine(const Goal& goal, const UserInfoData& lord, bool isRewarded)
{
    using enum QuestEndType;
    switch (goal.condition.m_EndType)
    {
    case Diamond: return goal.Amount(Caption::ReqDiamond, lord.m_DiamondCount);
    case Water: return goal.Amount(Caption::ReqWater, lord.m_WaterCount);
    case Fire: return goal.Amount(Caption::ReqFire, lord.m_FireCount);
    case Light: return goal.Amount(Caption::ReqLight, lord.m_LightCount);
    case Wind: return goal.Amount(Caption::ReqWind, lord.m_WindCount);
    case Earth: return goal.Amount(Caption::ReqEarth, lord.m_EarthCount);
    case CollectionPoint: return goal.Amount(Caption::QuestCollectionPoint, lord.m_CollectionPoint);
    case CreateGameID: return Once(Caption::ReqGameID, !AccountMgr().IsGuestLogin());
    case Guild: return Once(Caption::ReqGuild, isRewarded || Guilds().HasJoinedGuild());
    case Daily: return Once(Caption::ReqDaily, isRewarded || lord.IsQuestComplete(QuestType::Daily));
    case Weekly: return Once(Caption::ReqWeekly, isRewarded || lord.IsQuestComplete(QuestType::Weekly));
    case MainQuest: return MainQuestLine(goal);
    case Review: return DisplayText(Caption::ReqReview);
    case CallHellArmUnit: return DisplayText(Caption::CallHellArmUnitAllShrine);
    default: return "";
    }
}

std::string HeroesLine(const Goal& goal)
{
    using enum QuestEndType;
    const DM& data = DM::Inst();
    const int thing = goal.Thing();
    const int level = goal.condition.m_Condition2;
    const auto region = [&] { return NameOrNothing(data.GetHeroRegionData(thing)); };
    const auto hero = [&] { return NameOrNothing(data.GetHeroUnitData(thing)); };
    const auto position = HeroLikePosition(thing);
    switch (goal.condition.m_EndType)
    {
    case CollectedHeroGrade:
        return goal.OfThing(Filled(Caption::ReqCollectedHeroGrade, thing), data.GetCollectedGradeHeroCount(thing));
    case CollectedHeroArea:
        return goal.OfThing(Filled(Caption::ReqCollectedHeroArea, region()), data.GetCollectedRegionHeroCount(thing));
    case CollectedHeroPosition:
        return goal.OfThing(Filled(Caption::ReqCollectedHeroPosition, GetPositionName(position)),
                            data.GetCollectedPositionHeroCount(position));
    case HiredHeroGrade: return goal.OfThing(Filled(Caption::ReqHiredHeroGrade, thing), goal.count);
    case HiredHeroArea: return goal.OfThing(Filled(Caption::ReqHiredHeroArea, region()), goal.count);
    case HiredHeroPosition:
        return goal.OfThing(Filled(Caption::ReqHiredHeroPosition, GetPositionName(position)), goal.count);
    case SpicialHiredHero:
        return goal.OfThing(Filled(Caption::ReqSpicialHiredHero, hero()), data.IsCollectedHero(thing));
    case HeroLevel:
        return Once(Filled(Caption::ReqHeroLevel, level, hero()),
                    data.IsCollectedHero(thing) && data.GetCollectedHeroLevel(thing) >= level);
    default: return "";
    }
}

std::string DeedLine(const Goal& goal)
{
    using enum QuestEndType;
    const DM& data = DM::Inst();
    const auto counted = [&](Caption title) { return goal.Amount(title, goal.count); };
    switch (goal.condition.m_EndType)
    {
    case CrackCount: return counted(Caption::ReqCrack);
    case BigCrackCount: return counted(Caption::ReqBigCrack);
    case ExplorationCount: return counted(Caption::ReqExploration);
    case TradeCount: return counted(Caption::ReqTrade);
    case ScoutingCount: return counted(Caption::ReqScoutingCount);
    case ReceiveReport: return counted(Caption::ReqReport);
    case Patrol: return counted(Caption::ReqPatrol);
    case MainQuestCount: return counted(Caption::ReqMainQuestCount);
    case DailyQuestCount: return counted(Caption::ReqDailyQuestCount);
    case DailyQuestTotal: return counted(Caption::ReqDailyQuestTotal);
    case WeeklyQuestTotal: return counted(Caption::ReqWeeklyQuestTotal);
    case HeroDrill: return counted(Caption::ReqHeroDrill);
    case SkillTrans: return counted(Caption::ReqSkillTrans);
    case ConstructionCount: return counted(Caption::ReqConstructionCount);
    case UnionHeroCount: return counted(Caption::ReqUnionHeroCount);
    case VideoAdViewCount: return counted(Caption::ReqVideoAdViewCount);
    case MsgSendSameKingdomCount: return counted(Caption::ReqMsgSendSameKingdomCount);
    case ArmUnit:
        return goal.OfThing(Caption::ReqArmUnit, goal.count, NameOrNothing(data.GetArmUnitData(goal.Thing())));
    case AttackCount:
        return goal.OfThing(Caption::ReqAttackCount, goal.count, GetKingdomLandGroup(KingdomLandGroup(goal.Thing())));
    case SpicialBuyItem:
        return goal.OfThing(Filled(Caption::ReqSpicialBuyItem, NameOrNothing(data.GetShopItemData(goal.Thing()))),
                            goal.count);
    default: return "";
    }
}

// `target` is the name of the guild or the lord that the quest is about.
std::string GuildLine(const Goal& goal, const MyGuildData& guild, const std::string& target)
{
    using enum QuestEndType;
    using Resource = GuildResourceType;
    const auto counted = [&](Caption title) { return goal.Amount(title, goal.count); };
    const auto stocked = [&](Caption title, Resource type) { return goal.Amount(title, guild.GetGuildResCount(type)); };
    const auto aimed = [&](Caption title)
    {
        return goal.Amount(title, goal.count,
                           target.empty() ? LocalStringMgr().TextIfAny(Caption::GuildQuestNoTarget) : target);
    };
    const auto ofBase = [&](Caption figure)
    {
        const std::string world = Tuning().RealWorldName(goal.Thing());
        return goal.OfThing(Filled(Caption::BaseRewardFormat, world, std::string(DisplayText(figure))), goal.count);
    };
    switch (goal.condition.m_EndType)
    {
    case GuildMember: return goal.Amount(Caption::GuildQuestMember, guild.m_MemberCount);
    case GuildShrineCount: return goal.Amount(Caption::GuildQuestShrine, guild.m_ShrineCount);
    case GuildVillageCount: return goal.Amount(Caption::GuildQuestVillage, guild.m_MemberVilCount);
    case GuildTrade: return counted(Caption::GuildQuestTrade);
    case GuildDailyQuest: return counted(Caption::GuildQuestDailyQuest);
    case GuildDailyCrack: return counted(Caption::GuildQuestCrack);
    case GuildDailyBigCrack: return counted(Caption::GuildQuestBigCrack);
    case GuildArmUnit:
        return goal.OfThing(Caption::GuildQuestArmUnit, goal.count,
                            NameOrNothing(DM::Inst().GetArmUnitData(goal.Thing())));
    case GuildScout: return aimed(Caption::GuildQuestScout);
    case GuildAlliance: return aimed(Caption::GuildQuestAlliance);
    case GuildPeace: return aimed(Caption::GuildQuestPeace);
    case GuildWar: return aimed(Caption::GuildQuestWar);
    case GuildArmistice: return aimed(Caption::GuildQuestArmistice);
    case GuildDiamond: return stocked(Caption::GuildQuestDiamond, Resource::Diamond);
    case GuildGold: return stocked(Caption::GuildQuestGold, Resource::Gold);
    case GuildWater: return stocked(Caption::GuildQuestWater, Resource::Water);
    case GuildFire: return stocked(Caption::GuildQuestFire, Resource::Fire);
    case GuildLight: return stocked(Caption::GuildQuestLight, Resource::Light);
    case GuildWind: return stocked(Caption::GuildQuestWind, Resource::Wind);
    case GuildEarth: return stocked(Caption::GuildQuestEarth, Resource::Earth);
    case GuildBloodTax: return stocked(Caption::GuildBloodTax, Resource::BloodTax);
    case GuildMemberContribution: return Filled(Caption::GuildQuestMemeberContribution2, target);
    case BasePeopleMind: return ofBase(Caption::ArmyBaseSentiment);
    case BasePublicSecurity: return ofBase(Caption::ArmyBasePeace);
    case BaseProsperity: return ofBase(Caption::ArmyBaseProsperity);
    default: return "";
    }
}

template <class Quest>
std::string ConditionLines(const Quest& quest, const std::function<std::string(const Goal&)>& lineOf)
{
    const Ptr<QuestMissionData> mission = quest.MissionData();
    if (!mission)
        return "";
    if (mission->m_EndConditionDict.IsEmpty())
        return mission->Message().empty() ? DisplayText(Message::QuestNoConditionMessage) : mission->Message();
    std::string text;
    for (const auto& [id, condition] : mission->m_EndConditionDict)
        text += "\n" + lineOf({*condition, quest.IsNew() ? 0 : quest.GetConditionCount(id)});
    return text.erase(0, 1);
}
} // namespace

std::string GetQuestEndConditionString(const UserQuestData& quest)
{
    const UserInfoData& lord = User();
    const Ptr<TerritoryData> holding = lord.CurrTerritoryData();
    // Each of the four functions handles some kinds of conditions, and returns "" for all other kinds.
    return ConditionLines(quest,
                          [&](const Goal& goal)
                          {
                              return DeedLine(goal) + HeroesLine(goal) + LordLine(goal, lord, quest.IsReward()) +
                                     (holding ? HoldingLine(goal, *holding) : "");
                          });
}

std::string GetGuildQuestEndConditionString(const GuildSubQuestData& quest)
{
    const Ptr<MyGuildData>& guild = Guilds().MyGuild();
    if (!guild)
        return "";
    return ConditionLines(quest, [&](const Goal& goal)
                          { return GuildLine(goal, *guild, Literal(quest.GetConditionData(goal.condition.m_ID))); });
}
} // namespace StringUtil
