#include "Engine/Core/Format.h"
#include "Engine/Draw/Marks.h"
#include "Project/Data/Army/ArmUnitData.h"
#include "Project/Data/Army/ArmUnitTypeData.h"
#include "Project/Data/Building/BuildingData.h"
#include "Project/Data/Common/TableRow.h"
#include "Project/Data/Edit.h"
#include "Project/Data/GLEnum/QuestEndType.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Data/Guild/GuildCodeData.h"
#include "Project/Data/Guild/GuildQuestData.h"
#include "Project/Data/Guild/MyGuildData.h"
#include "Project/Data/Hero/DispatchHeroData.h"
#include "Project/Data/Hero/TerritoryHeroData.h"
#include "Project/Data/Quest/UserQuestData.h"
#include "Project/Data/Shrine/HeroShrineExpData.h"
#include "Project/Data/Technology/TechnologyData.h"
#include "Project/Global/CLConst.h"
#include "Project/Global/Managers/LocalString/LocalStringManager.h"
#include "Project/Global/Managers/LocalString/StringUtil.h"
#include "Tests/Project/Data/Lord/LordTest.h"

using namespace GLEnum;
using namespace StringUtil;
using testing::EndsWith;
using testing::HasSubstr;

namespace
{
std::string Said(const DisplayText& text)
{
    return text;
}

std::string Met(const std::string& line)
{
    return Colored(CLConst::DEFAULT_CONDITION_COLOR, line + " (Met)");
}

std::string Lacking(const std::string& line)
{
    return Colored(CLConst::LACK_CONDITION_COLOR, line + " (Not Met)");
}

bool IsOfGuilds(QuestEndType type)
{
    return type >= QuestEndType::GuildMember && type <= QuestEndType::BaseProsperity;
}

struct GameTextsTest : LordTest
{
    struct Condition
    {
        QuestEndType type;
        int64_t first = 0;
        int second = 0;
    };

    // A quest that the lord has taken, with these conditions. Their IDs are 0, 1 and so on.
    template <class Quest>
    static Quest Asking(const std::vector<Condition>& conditions)
    {
        Json mission = Parsed(R"({"MissionID": 0, "EndConditionList": [], "MissionRewardList": []})");
        for (int id = 0; const auto& [type, first, second] : conditions)
            mission["EndConditionList"].Add(Json::Object(
                {{"ConditionID", id++}, {"ConditionType", int(type)}, {"Condition1", first}, {"Condition2", second}}));
        Quest quest(1, QuestRecord(1, MAIN, QuestProgressType::Ordered, 0));
        quest.m_QuestData = MakePtr<QuestData>(TableRow(Json::Object({{"MissionDataList", Json::List({mission})}})));
        return quest;
    }

    static void ExpectWhole(const std::string& text, const std::string& what)
    {
        const std::string plain = WithoutMarks(text);
        EXPECT_FALSE(plain.empty()) << what;
        for (const char* gap : {"{", "()", "\n\n", "\n :"})
            EXPECT_THAT("\n" + plain + "\n", testing::Not(HasSubstr(gap))) << what;
    }

    static void ExpectTextsForTheTables();
    static void ExpectTextsForEveryKindOfCondition();
    static void ExpectNames();
};

void GameTextsTest::ExpectTextsForTheTables()
{
    for (const Ptr<QuestData>& quest : DM::Inst().GetQuestList())
        for (const auto& [missionID, mission] : quest->m_MissionDataDict)
        {
            const std::string what = Format("quest {0}, mission {1}", quest->m_ID, missionID);
            const Json record = QuestRecord(1, quest->m_ID, QuestProgressType::Ordered, missionID);
            const bool isOfGuild = quest->m_QuestType == QuestType::Guild;
            ExpectWhole(isOfGuild ? GetGuildQuestEndConditionString({1, record})
                                  : GetQuestEndConditionString({1, record}),
                        what);
            for (const Ptr<MissionRewardData>& reward : mission->GetRewardDataList())
                EXPECT_EQ(GetRewardDescriptionString(*reward).empty(),
                          reward->m_RewardType >= QuestRewardType::GuildDiamond)
                    << what;
        }
    const auto expectLines = [](const std::string& text, const auto& levels, int none, const std::string& what)
    {
        if (std::ranges::any_of(levels.Keys(), [&](auto key) { return int(key) != none; }))
            ExpectWhole(text, what);
        else
            EXPECT_EQ(text, "") << what;
    };
    const auto expectRequirements = [&](const auto& record, const std::string& what)
    {
        expectLines(GetReqBuildingString(Holding(), record.m_ReqBuildingDict), record.m_ReqBuildingDict, -1, what);
        expectLines(GetReqTechString(Holding(), record.m_ReqTechDict, true), record.m_ReqTechDict, -1, what);
    };
    for (const BuildingType type : MembersOf<BuildingType>())
        if (const Ptr<BuildingData> building = DM::Inst().GetBuildingData(type))
            for (const auto& [level, row] : building->m_LevelDataDict)
                expectRequirements(*row, building->Name());
    for (const TechnologyType type : MembersOf<TechnologyType>())
        if (const Ptr<TechnologyData> tech = DM::Inst().GetTechData(int(type)))
            expectLines(GetReqTechString(Holding(), tech->m_ReqTechDict), tech->m_ReqTechDict, -1, tech->Name());
    for (const Ptr<ArmUnitData>& unit : DM::Inst().GetArmUnitList())
        expectRequirements(*unit, unit->Name());
    for (const auto& [type, building] : GuildTable().m_GuildBuildingDataDict)
        for (const auto& [level, row] : building->m_LevelDataDict)
            expectLines(GetReqGuildBuildingString(row->m_ReqBuildingDict), row->m_ReqBuildingDict, 0, building->Name());
}

void GameTextsTest::ExpectTextsForEveryKindOfCondition()
{
    using enum QuestEndType;
    int item = 1;
    while (!DM::Inst().GetHeroItemData(item) && item < 100000)
        ++item;
    const std::map<QuestEndType, int> things = {
        {TechLevel, 2001}, {ArmUnit, 101},          {ArmUseCount, 101},    {GuildArmUnit, 101},
        {HeroLevel, 105},  {SpicialHiredHero, 105}, {SpicialBuyItem, 101}, {TerritoryItemCount, item}};
    for (const QuestEndType type : MembersOf<QuestEndType>())
    {
        const Condition condition{type, things.contains(type) ? things.at(type) : 1, 1};
        GuildSubQuestData ofGuild = Asking<GuildSubQuestData>({condition});
        ofGuild.m_EndConditionDataDict.Set(0, "Wu");
        const std::string guilds = GetGuildQuestEndConditionString(ofGuild);
        const std::string own = GetQuestEndConditionString(Asking<UserQuestData>({condition}));
        EXPECT_EQ(IsOfGuilds(type) ? own : guilds, "") << NameOf(type);
        if (type != None)
            ExpectWhole(IsOfGuilds(type) ? guilds : own, NameOf(type));
    }
}

// Expects the members from 0 to `last` to have different names, none of them empty.
template <class Value>
void ExpectNamed(std::string (*nameOf)(Value), Value last)
{
    std::set<std::string> names;
    for (const Value value : MembersOf<Value>())
        if (int(value) >= 0 && value <= last)
            EXPECT_TRUE(names.insert(nameOf(value)).second && !names.contains("")) << NameOf(value);
}

void GameTextsTest::ExpectNames()
{
    ExpectNamed(GetPositionName, HeroLikePosition::Back);
    ExpectNamed(GetFormationName, HeroFormation::Delivery);
    ExpectNamed(GetArmSectionName, ArmSectionType::Transport);
    ExpectNamed(GetHeroSkillType, HeroSkillType::HeroBuildingDomesticBuff);
    ExpectNamed(GetKingdomLandGroup, KingdomLandGroup::AbandonTerr);
    ExpectNamed(GetItemAttriName, ItemAttribute::Wind);
    ExpectNamed(GetItemButtonLabelName, ItemButtonType::ContinuousUse);
    ExpectNamed(GetVIPBuffNameString, VIPBuffEffectType::PlusDailyQuestCount);
    ExpectNamed(GetReportString, ReportInfoType::Tech);
    ExpectNamed(GetSeasonString, EventSeasonType::Bonus);
    ExpectNamed(GetWeatherString, BattleWeatherType::Snow);
    ExpectNamed(GetTerrianString, BattleTerrainType::River);
    ExpectNamed(GetResourceString, ReqResourceType::Earth);
    ExpectNamed(GetHeroItemResourceString, ItemEnchantResourceType::Diamond);
    EXPECT_EQ(GetFormationName(HeroFormation::Siege), "");
    EXPECT_EQ(GetMainBtnStringType(MainButtonType::Collection), Caption::Main_Collection);
    EXPECT_EQ(GetMainBtnStringType(MainButtonType::Count), Caption::None);
}
} // namespace

TEST_F(GameTextsTest, EverythingHasItsTextInEveryLanguage)
{
    using enum SystemLanguage;
    for (const SystemLanguage language : {English, Korean, Japanese, French, Spanish})
    {
        SCOPED_TRACE(NameOf(language));
        App().Device().language = language;
        Restart();
        Settle();
        JoinGuild();
        ASSERT_EQ(LocalStringMgr().Language(), language);
        ExpectTextsForTheTables();
        ExpectTextsForEveryKindOfCondition();
        ExpectNames();
    }
}

TEST_F(GameTextsTest, RequirementLines)
{
    EXPECT_EQ(GetReqAchieveCountString("Camps", "", 1, 1), Met("Camps : 1/1"));
    EXPECT_EQ(GetReqAchieveCountString("Gold", "Fine", 1'000'000'000, 1500), Lacking("Gold : Fine 1,500/1,000,000K"));

    TechLevels techs;
    techs.Set(-1, 1);
    EXPECT_EQ(GetReqTechString(Holding(), techs), "");
    techs.Set(2001, 2);
    techs.Set(9999, 1);
    Holding().SetTechnologyLevel(2001, 3);
    const std::string title = Said(Caption::ReqTechnology) + " : ";
    EXPECT_EQ(GetReqTechString(Holding(), techs, true),
              Met(title + "[Basic] " + DM::Inst().GetTechData(2001)->Name() + " Lv3/Lv2") + "\n" +
                  Lacking(title + "Lv0/Lv1"));

    EXPECT_EQ(GetReqGuildShrineString(2), "");
    JoinGuild();
    EXPECT_EQ(GetReqGuildShrineString(2), Lacking(Said(Caption::ReqShrineCount) + " : 1/2"));
}

TEST_F(GameTextsTest, AMissionTellsHowFarThePlayerIs)
{
    using enum QuestEndType;
    EXPECT_EQ(GetQuestEndConditionString(Asking<UserQuestData>({})), Said(Message::QuestNoConditionMessage));

    UserQuestData quest =
        Asking<UserQuestData>({{MainQuest, 9999, 1}, {CrackCount, 2}, {Diamond, 21}, {MainQuest, MAIN, 1}});
    quest.m_ConditionCountDict.Set(1, 2);
    const std::string camps = Said(Caption::ReqCrack);
    const std::string first =
        Said(Caption::ReqClearMainQuest) + " : [" + DM::Inst().GetQuestData(MAIN)->GetMissionData(1)->Title() + "]";
    EXPECT_EQ(GetQuestEndConditionString(quest), "\n" + Met(camps + " : 2/2") + "\n" +
                                                     Lacking(Said(Caption::ReqDiamond) + " : 20/21") + "\n" +
                                                     Lacking(first));
    quest.m_ProgressType = QuestProgressType::New;
    GiveQuests({QuestRecord(1, MAIN, QuestProgressType::Finish)});
    EXPECT_THAT(GetQuestEndConditionString(quest), HasSubstr(Lacking(camps + " : 0/2")));
    EXPECT_THAT(GetQuestEndConditionString(quest), EndsWith(Met(first)));

    GiveQuests({QuestRecord(1, DAILY, QuestProgressType::Ordered)});
    UserQuestData bonus = Asking<UserQuestData>({{Daily, -1}});
    EXPECT_EQ(GetQuestEndConditionString(bonus), Lacking(Said(Caption::ReqDaily) + " : 0/1"));
    bonus.m_ProgressType = QuestProgressType::Reward;
    EXPECT_EQ(GetQuestEndConditionString(bonus), Met(Said(Caption::ReqDaily) + " : 1/1"));

    // The server may report that this quest is fulfilled before the client knows which guild the player has joined.
    UserQuestData joining = Asking<UserQuestData>({{QuestEndType::Guild, 1}});
    EXPECT_EQ(GetQuestEndConditionString(joining), Lacking(Said(Caption::ReqGuild) + " : 0/1"));
    joining.m_ProgressType = QuestProgressType::Reward;
    EXPECT_EQ(GetQuestEndConditionString(joining), Met(Said(Caption::ReqGuild) + " : 1/1"));

    const GuildSubQuestData ofGuild = Asking<GuildSubQuestData>({{GuildMember, 10}, {GuildScout, 1}});
    EXPECT_EQ(GetGuildQuestEndConditionString(ofGuild), "");
    JoinGuild();
    EXPECT_EQ(GetGuildQuestEndConditionString(ofGuild), Met(Said(Caption::GuildQuestMember) + " : 12/10") + "\n" +
                                                            Lacking(Said(Caption::GuildQuestScout) + " : 0/1"));
}

TEST_F(GameTextsTest, RewardsBuffsAndArmies)
{
    CommonRewardBase hero(QuestRewardType::TakeHeroCard, 3);
    hero.m_RewardTarget = 105;
    EXPECT_EQ(GetRewardDescriptionString(hero), DM::GetHeroUnitName(DM::Inst().GetHeroUnitData(105), "Liu"));
    EXPECT_EQ(GetRewardDescriptionString({QuestRewardType::Diamond, 1}), Said(Caption::RewardDiamond));
    EXPECT_EQ(GetRewardDescriptionString({QuestRewardType::Gold, 1500}), Said(Caption::ResGold) + "X1,500");
    EXPECT_EQ(GetRewardDescriptionString({QuestRewardType::GuildGold, 1500}), "");

    using enum GuildBuffEffectType;
    const auto yellow = [](const std::string& text) { return Colored(CLConst::TEXT_YELLOW_COLOR, text); };
    EXPECT_EQ(GetGuildBuffString(ReducingBuildingTime, 0.05), yellow("5.0%"));
    EXPECT_EQ(GetGuildBuffString(IncreasingBigCrackProbability, 0.125), yellow("12.5"));
    EXPECT_EQ(GetGuildBuffString(PlusGuildMemberCount, -3), Colored(CLConst::TEXT_RED_COLOR, "-3"));
    EXPECT_EQ(GuildResourceGetCountString(GuildResourceType::Gold, 999999, 1500),
              Said(Caption::ResGold) + " " + yellow("1,500"));

    const BuildingLevelData built(Json::Object(), 3);
    int countedEffects = 0;
    for (const auto& [type, building] : GuildTable().m_GuildBuildingDataDict)
        for (const auto& effect : building->GetLevelData(1)->GetEffectList())
            if (effect->IsShrineCountFlag() && ++countedEffects)
                EXPECT_THAT(GetShrineBuffInfoString(*building, &built),
                            HasSubstr(GetGuildBuffString(effect->m_EffectType, effect->m_EffectValue * 3)));
    EXPECT_GT(countedEffects, 0);

    ArmUnitTypeData army;
    army.SetArmUnitData(101, 12);
    const std::string text = GetArmUnitTypeString("Xu", army);
    EXPECT_THAT(
        text, testing::StartsWith("Xu\n\n" + LocalStringMgr().GetMessageString(Message::LordInfoArmUnitInfantry, 12)));
    EXPECT_EQ(std::ranges::count(text, '\n'), 8);
    Holding().m_KingdomAddress = 1024;
    EXPECT_EQ(GetKingdomLandAddressString(Holding()), "0:1024:3");
}

TEST_F(GameTextsTest, OfWhatAHeroIsDoingTheFirstIsTold)
{
    const auto hero = MakePtr<TerritoryHeroData>(*DM::Inst().GetHeroUnitData(105), Holding());
    hero->m_HiredID = 44;
    hero->m_TerritoryID = 70;
    hero->m_HitPoint = 10;
    Holding().AddHeroData(hero);
    const auto exploration = MakePtr<HeroShrineExpData>();
    exploration->m_HiredID = 44;
    exploration->m_ExplorationStatus = ExplorationStatus::Exploring;
    const auto dispatch = MakePtr<DispatchHeroData>();
    dispatch->m_HiredID = 44;
    const Json attack = Parsed(R"({"ActionIDList": [1], "ActionList": [{"ActionID": 1, "CorpsHeroList": [44]}]})");

    // Each step starts from the state that the earlier steps have left.
    const std::vector<std::tuple<std::function<void()>, Caption, Message>> steps = {
        {[] {}, Caption::HeroStateStandBy, Message::HeroIsWaiting},
        {[&] { Holding().m_HeroShrineExpDataDict.Set(1, exploration); }, Caption::HeroStateShrineExploreReady,
         Message::HeroIsExploreReady},
        {[&] { exploration->m_EndTime = NOON; }, Caption::HeroStateShrineExplore, Message::HeroIsExplore},
        {[] { Holding().m_TrainingHiredID = 44; }, Caption::HeroStateTraining, Message::HeroIsTraining},
        {[] { Holding().m_HeroPatrolDataList.Set(44, NOON); }, Caption::HeroStateExploration, Message::HeroIsPatrol},
        {[] { Holding().m_LordHeroHiredID = 44; }, Caption::HeroStateLord, Message::HeroIsHead},
        {[&] { hero->m_HitPoint = 0; }, Caption::HeroStateLord, Message::HeroIsHurt},
        {[&] { Holding().m_DispatchDataDict.Set(1, dispatch); }, Caption::HeroStateDispatch, Message::HeroIsDispatched},
        {[&] { EditUser().ExtractKingdomActionData(attack); }, Caption::HeroStateDispatch, Message::HeroIsMoving},
        {[] { EditUser().ClearTerritoryData(); }, Caption::HeroStateAttack, Message::HeroIsMoving}};
    const Ptr<TerritoryData> kept = User().CurrTerritoryData();
    for (const auto& [step, caption, message] : steps)
    {
        step();
        EXPECT_EQ(GetHeroStateNameString(*hero), Said(caption)) << NameOf(message);
        EXPECT_EQ(GetHeroStateDescString(*hero), Said(message));
    }

    TerritorySimpleData::TerrInfoData elsewhere;
    elsewhere.m_HeroTrainingHiredID = 44;
    EXPECT_EQ(GetHeroStateNameString(elsewhere, *hero, false), Said(Caption::HeroStateTraining));
    elsewhere.m_PatrolHiredIDList = {44};
    EXPECT_EQ(GetHeroStateNameString(elsewhere, *hero, false), Said(Caption::HeroStateExploration));
    elsewhere.m_LordHeroHiredID = 44;
    EXPECT_EQ(GetHeroStateNameString(elsewhere, *hero, false), Said(Caption::HeroStateLord));
}
