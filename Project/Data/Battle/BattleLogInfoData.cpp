#include "Project/Data/Battle/BattleLogInfoData.h"

#include "Engine/Core/Numbers.h"
#include "Engine/Draw/Atlas.h"
#include "Engine/Scene/Application.h"
#include "Project/Data/Army/ArmUnitData.h"
#include "Project/Data/Common/Counts.h"
#include "Project/Data/Common/ReplyReading.h"
#include "Project/Data/DM.h"
#include "Project/Data/Edit.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Data/Hero/HeroUnitData.h"
#include "Project/Global/Managers/LocalString/LocalStringManager.h"
#include "Project/Global/Managers/Resource/IResourceManager.h"

using namespace GLEnum;

namespace
{
// Whether the land is a bandits' camp (`Crack`) or a village. Battles there are never shown in BattleFieldScene.
bool IsSkirmishAt(KingdomLandType land)
{
    return (land >= KingdomLandType::Crack && land <= KingdomLandType::FarmVil) || land == KingdomLandType::BigCrack;
}

// Calls `visit` for each hit. The first argument is the side that was hit: 1 for the attacker, 0 for the defender.
template <class Visit>
void ForEachHit(const BattleLogData& entry, Visit visit)
{
    for (const TurnData& turn : entry.m_TurnDataList)
        if (turn.m_TurnAttackData)
            for (const TurnAttackTargetData& hit : turn.m_TurnAttackTargetList)
                visit(turn.m_TurnAttackData->m_AttackFlag == 1 ? 0 : 1, hit);
}
} // namespace

// ---- The battle log that was loaded last

const MutablePtr<BattleLogInfoData>& DM::BattleLogInfoData() const
{
    return App().Single<MutablePtr<::BattleLogInfoData>>();
}

void DM::SetBattleLogInfoData(MutablePtr<::BattleLogInfoData> log)
{
    App().Single<MutablePtr<::BattleLogInfoData>>() = std::move(log);
}

BattleLogDataExtractor& DM::BattleLogDataExtractor() const
{
    return App().Single<::BattleLogDataExtractor>();
}

void BattleLogDataExtractor::ExtractBattleLogInfoData(int64_t logID, BattleResultType result, const Json& reply)
{
    EditDM().SetBattleLogInfoData(MakePtr<BattleLogInfoData>(logID, result, reply));
}

// ---- Reading a battle log

BattleSide::BattleSide(const Json& reply, const std::string& prefix)
    : m_UserID(reply.GetLong(prefix + "UserID")), m_NickNameValue(reply.GetString(prefix + "NickNameValue")),
      m_MasterHeroID(reply.GetInt(prefix + "MasterHeroID")),
      m_KingdomLandType(reply.GetEnum<KingdomLandType>(prefix + "KingdomLandType")),
      m_FormationID(reply.GetEnum<HeroFormation>(prefix + "FormationID")), m_MarkID(reply.GetInt(prefix + "MarkID")),
      m_MarkColorID(reply.GetInt(prefix + "MarkColorID")), m_FlagID(reply.GetInt(prefix + "FlagID")),
      m_FlagColorID(reply.GetInt(prefix + "FlagColorID")),
      m_HeroCorpsFlagID(reply.GetInt(prefix + "HeroCorpsFlagID", -1))
{
}

BattleLogInfoData::BattleLogInfoData(int64_t logID, BattleResultType result, const Json& reply)
    : m_LogID(logID), m_BattleResult(result), m_Attack(reply, "Attack"), m_Defense(reply, "Defense"),
      m_DefenseWallHitPoint(reply.GetInt("DefenseWallHitPoint")),
      m_TerrainType(reply.GetEnum<BattleTerrainType>("TerrainType")),
      m_WeatherType(reply.GetEnum<BattleWeatherType>("WeatherType")),
      m_BattleRoundCountUserID(reply.GetLong("BattleRoundCountUserID")),
      m_BattleRoundCountPlus(reply.GetInt("BattleRoundCountPlus")),
      m_BattleLogHeroList(ReadRows<BattleLogHeroData>(reply, "BattleLogHeroList")),
      m_BattleLogPositionList(ReadRows<BattleLogPositionData>(reply, "BattleLogPositionList")),
      m_BattleLogCorpsList(ReadRows<BattleLogCorpsData>(reply, "BattleLogCorpsList")),
      m_BattleLogList(ReadRows<BattleLogData>(reply, "BattleLogList")),
      m_BattleRoundDict(ReadStore<BattleRoundData>(reply, "BattleRoundList", &BattleRoundData::m_TurnIndex,
                                                   "BattleLogInfoData::AddBattleRoundData"))
{
    ResetBattleData();
    BuildBoards();
    if (HeroHitPointsLeft(1) != 0)
        m_EliminateSide = BattleEliminateSide::Defense;
    else
        m_EliminateSide = HeroHitPointsLeft(0) == 0 ? BattleEliminateSide::Both : BattleEliminateSide::Attack;
}

// ---- Heroes and units on each side

void BattleLogInfoData::ResetBattleData()
{
    LineUp(1);
    LineUp(0);
    m_IsReqReset = false;
}

void BattleLogInfoData::CheckResetBattleData()
{
    if (m_IsReqReset)
        ResetBattleData();
}

void BattleLogInfoData::LineUp(int attackFlag)
{
    BattleSide& side = Side(attackFlag);
    std::vector<MutablePtr<BattleUnitData>> cards;
    if (attackFlag == 0 && m_DefenseWallHitPoint > 0)
        cards.push_back(BattleUnitData::Wall(m_DefenseWallHitPoint));

    const auto heroes = BattleUnitData::Heroes(side.m_MasterHeroID);
    for (const BattleLogHeroData& hero : m_BattleLogHeroList)
        if (&Side(hero.m_AttackFlag) == &side)
        {
            heroes->AddBattleHeroData(hero);
            heroes->AddHeroProfileInfo(hero.m_HeroID, KeepPortrait(hero.m_HeroID));
        }
    if (side.m_MasterHeroID != -1)
        cards.push_back(heroes);

    side.m_ArmInfoData = {};
    for (const BattleLogCorpsData& corps : m_BattleLogCorpsList)
        if (&Side(corps.m_AttackFlag) == &side)
            if (const Ptr<ArmUnitData> unit = DM::Inst().GetArmUnitData(corps.m_ArmUnitType))
            {
                cards.push_back(BattleUnitData::Units(corps, *unit));
                side.m_ArmInfoData.InitAddArmUnit(unit->m_ArmSectionType, corps.m_ArmUnitCount);
            }
    side.m_UnitDataList = Sorted(std::move(cards));
}

BattleUnitData::BattleHeroAtlasInfo BattleLogInfoData::KeepPortrait(int heroID)
{
    const Ptr<HeroUnitData> hero = DM::Inst().GetHeroUnitData(heroID);
    if (!hero)
        return {};
    const std::shared_ptr<Atlas> atlas = ResourceMgr().GetHeroProfileAtlas(ATLAS_FOLDER, hero->m_ProfileSpriteName);
    if (atlas)
        m_BattleHeroProfileAtlasDict.Set(atlas->Name(), atlas);
    return {atlas ? atlas->Name() : "", hero->m_ProfileSpriteName};
}

// ---- The battle's state after each turn

void BattleLogInfoData::BuildBoards()
{
    auto board = MakePtr<BattleBoardData>();
    for (const ArmSectionType section : BattleBoardData::ARM_SECTIONS)
        for (const int attackFlag : {1, 0})
            board->AddArmData(attackFlag, section, Side(attackFlag).m_ArmInfoData.GetArmUnitCount(section));
    board->m_WallHitPoint = m_DefenseWallHitPoint;
    m_BattleBoardDataDict.Set(0, board);

    for (const BattleLogData& entry : m_BattleLogList)
    {
        board = MakePtr<BattleBoardData>(BoardAfter(entry, *board));
        m_BattleBoardDataDict.Add(Low32(int64_t(entry.m_TurnIndex) + 1), board, "BattleLogInfoData::BuildBoards");
    }
}

BattleBoardData BattleLogInfoData::BoardAfter(const BattleLogData& entry, const BattleBoardData& before) const
{
    BattleBoardData board = before.Clone();
    ForEachHit(entry,
               [&](int attackFlag, const TurnAttackTargetData& hit)
               {
                   if (hit.IsWall())
                       board.m_WallHitPoint = ToInt(double(board.m_WallHitPoint) - hit.m_ATKTGReducedHitPoint);
                   else if (!hit.IsHero())
                       board.AddArmData(attackFlag, hit.m_ATKTGSectionType,
                                        SaturatedDifference(0, hit.m_ATKTGKilledCount));
               });
    board.m_BattleStrategyList = Domination();
    board.AddStrategiesOf(entry);
    return board;
}

std::vector<BattleStrategy> BattleLogInfoData::Domination() const
{
    if (m_BattleRoundCountUserID == -1)
        return {};
    using enum Message;
    const LocalStringManager& texts = LocalStringMgr();
    return {{m_BattleRoundCountUserID == m_Attack.m_UserID ? 1 : 0, BattleStrategyType::DominationRound,
             texts.GetMessageString(BattleStrategyRound),
             m_BattleRoundCountPlus > 0 ? texts.GetMessageString(BattleStrategyAppendRound, m_BattleRoundCountPlus)
                                        : texts.GetMessageString(BattleStrategyNoAppendRound)}};
}

int64_t BattleLogInfoData::HeroHitPointsLeft(int attackFlag)
{
    int64_t left = 0;
    for (const MutablePtr<BattleUnitData>& card : Side(attackFlag).m_UnitDataList)
        if (card->m_BattleUnitType == BattleUnitType::Hero)
            left = card->m_MaxHP;
    for (const BattleLogData& entry : m_BattleLogList)
        ForEachHit(entry,
                   [&](int hitFlag, const TurnAttackTargetData& hit)
                   {
                       if (hitFlag == attackFlag && hit.IsHero())
                           left -= hit.m_ATKTGReducedHitPoint;
                   });
    return left;
}

// ---- Formations, strategies and rounds for the replay screens

HeroFormation BattleLogInfoData::FormationOf(int attackFlag) const
{
    return IsSiege() ? HeroFormation::Siege : Side(attackFlag).m_FormationID;
}

bool BattleLogInfoData::IsEliminated(int attackFlag) const
{
    // After a draw both sides still stand.
    if (m_BattleResult == BattleResultType::Draw)
        return false;
    return m_EliminateSide == BattleEliminateSide::Both ||
           m_EliminateSide == (attackFlag != 0 ? BattleEliminateSide::Attack : BattleEliminateSide::Defense);
}

std::vector<BattleStrategy> BattleLogInfoData::StrategiesOf(const BattleLogData& entry) const
{
    const Ptr<BattleBoardData> after = m_BattleBoardDataDict.Get(Low32(int64_t(entry.m_TurnIndex) + 1));
    return after ? after->m_BattleStrategyList : Domination();
}

bool BattleLogInfoData::IsTurnDataExist() const
{
    return !m_BattleLogList.empty() && !m_BattleLogList.front().m_TurnDataList.empty();
}

SceneType BattleLogInfoData::GetLaunchSceneType() const
{
    const bool hasField = !IsSkirmishAt(m_Defense.m_KingdomLandType) && m_BattleRoundDict.Count() >= 2;
    return hasField ? SceneType::BattleFieldScene : SceneType::BattleScene;
}

bool BattleLogInfoData::IsExceptionFormation() const
{
    return IsSkirmishAt(m_Defense.m_KingdomLandType) ||
           m_Defense.m_KingdomLandType == KingdomLandType::MilitaryGarrison;
}

Ptr<HeroUnitData> BattleLogInfoData::GetPositionHeroData(int attackFlag, int positionID) const
{
    for (const BattleLogPositionData& position : m_BattleLogPositionList)
        if (position.m_AttackFlag == attackFlag && position.m_PositionID == positionID)
        {
            const Ptr<HeroUnitData> hero = DM::Inst().GetHeroUnitData(position.m_HeroID);
            if (!hero)
                Log::Warning("BattleLogInfoData::GetPositionHeroData is null");
            return hero;
        }
    return nullptr;
}

std::vector<int> BattleLogInfoData::GetBattleRoundIndexList() const
{
    std::vector<int> indexes = m_BattleRoundDict.Keys();
    std::ranges::sort(indexes);
    return indexes;
}
