#pragma once
// The log of one battle, with what its replays need worked out: the cards of both sides, and the board after each
// entry.

#include "Project/Data/Battle/BattleBoardData.h"
#include "Project/Data/Battle/BattleUnitData.h"

class Atlas;
struct HeroUnitData;

// The attacker or the defender.
struct BattleSide
{
    // `prefix` begins each of the side's keys.
    BattleSide(const Json& reply, const std::string& prefix);

    std::string NickName() const { return FormatText(m_NickNameValue); }

    int64_t m_UserID;
    std::string m_NickNameValue;
    int m_MasterHeroID; // -1 for none
    GLEnum::KingdomLandType m_KingdomLandType;
    GLEnum::HeroFormation m_FormationID;
    int m_MarkID;
    int m_MarkColorID;
    int m_FlagID;
    int m_FlagColorID;
    int m_HeroCorpsFlagID; // -1 for none

    // These change while a replay runs. The cards are in the order of their priority.
    std::vector<MutablePtr<BattleUnitData>> m_UnitDataList;
    BattleArmInfoData m_ArmInfoData;
};

class BattleLogInfoData
{
public:
    // What the tables don't know is left off the cards and the boards.
    BattleLogInfoData(int64_t logID, GLEnum::BattleResultType result, const Json& reply);

    BattleSide& Side(int attackFlag) { return attackFlag != 0 ? m_Attack : m_Defense; }
    const BattleSide& Side(int attackFlag) const { return attackFlag != 0 ? m_Attack : m_Defense; }
    bool IsSiege() const { return m_TerrainType == GLEnum::BattleTerrainType::None; }
    // In a siege both sides stand in that of a siege.
    GLEnum::HeroFormation FormationOf(int attackFlag) const;
    bool IsEliminated(int attackFlag) const;
    // The one caption that holds in every round, or none; and all those of an entry.
    std::vector<BattleStrategy> Domination() const;
    std::vector<BattleStrategy> StrategiesOf(const BattleLogData& entry) const;
    // Whether there is anything to replay.
    bool IsTurnDataExist() const;
    GLEnum::SceneType GetLaunchSceneType() const;
    // Against cracks, villages and garrisons formations don't count.
    bool IsExceptionFormation() const;
    Ptr<HeroUnitData> GetPositionHeroData(int attackFlag, int positionID) const;
    // Rising.
    std::vector<int> GetBattleRoundIndexList() const;
    Ptr<BattleRoundData> GetBattleRoundData(int roundIndex) const { return m_BattleRoundDict.Get(roundIndex); }

    // Both sides as they stood at the start; the second only when a replay has run.
    void ResetBattleData();
    void CheckResetBattleData();

    int64_t m_LogID;
    GLEnum::BattleResultType m_BattleResult; // as the mail tells it
    BattleSide m_Attack;                     // on the left
    BattleSide m_Defense;
    int m_DefenseWallHitPoint;
    GLEnum::BattleTerrainType m_TerrainType; // None for a siege
    GLEnum::BattleWeatherType m_WeatherType;
    int64_t m_BattleRoundCountUserID; // who dominated the field; -1 for nobody
    int m_BattleRoundCountPlus;
    std::vector<BattleLogHeroData> m_BattleLogHeroList;
    std::vector<BattleLogPositionData> m_BattleLogPositionList;
    std::vector<BattleLogCorpsData> m_BattleLogCorpsList;
    std::vector<BattleLogData> m_BattleLogList;
    Store<int, BattleRoundData> m_BattleRoundDict;

    // The start under 0, and the board after an entry under its turn index + 1.
    Store<int, BattleBoardData> m_BattleBoardDataDict;
    OrderedMap<std::string, std::shared_ptr<Atlas>> m_BattleHeroProfileAtlasDict;
    GLEnum::BattleEliminateSide m_EliminateSide = GLEnum::BattleEliminateSide::None;

    GLEnum::SceneType m_NextSceneType{}; // where the replay returns to
    bool m_IsReqReset = false;           // a replay has run

private:
    void LineUp(int attackFlag);
    BattleUnitData::BattleHeroAtlasInfo KeepPortrait(int heroID);
    void BuildBoards();
    BattleBoardData BoardAfter(const BattleLogData& entry, const BattleBoardData& before) const;
    int64_t HeroHitPointsLeft(int attackFlag);
};

class BattleLogDataExtractor
{
public:
    // Makes it the current log, once it has been read whole.
    static void ExtractBattleLogInfoData(int64_t logID, GLEnum::BattleResultType result, const Json& reply);
};
