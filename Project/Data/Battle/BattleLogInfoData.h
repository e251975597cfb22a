#pragma once
// The log of one battle, and what its replays need. Each side has cards: one for each type of unit, and one for all
// heroes. The defender's wall has a card too. The board shows both sides' unit counts after each entry of the log.

#include "Project/Data/Battle/BattleBoardData.h"
#include "Project/Data/Battle/BattleUnitData.h"

class Atlas;
struct HeroUnitData;

// The attacker or the defender.
struct BattleSide
{
    // `prefix` is what the side's keys in the reply begin with: "Attack" or "Defense".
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

    // A replay changes both `m_UnitDataList` and `m_ArmInfoData`. `ResetBattleData` restores them.
    std::vector<MutablePtr<BattleUnitData>> m_UnitDataList;
    BattleArmInfoData m_ArmInfoData;
};

class BattleLogInfoData
{
public:
    BattleLogInfoData(int64_t logID, GLEnum::BattleResultType result, const Json& reply);

    BattleSide& Side(int attackFlag) { return attackFlag != 0 ? m_Attack : m_Defense; }
    const BattleSide& Side(int attackFlag) const { return attackFlag != 0 ? m_Attack : m_Defense; }
    bool IsSiege() const { return m_TerrainType == GLEnum::BattleTerrainType::None; }
    // The side's formation. In a siege, both sides have the siege formation.
    GLEnum::HeroFormation FormationOf(int attackFlag) const;
    bool IsEliminated(int attackFlag) const;
    // Returns the domination strategy if a side dominates the battle, otherwise an empty list.
    std::vector<BattleStrategy> Domination() const;
    // All strategies to show during this entry of the log, including `Domination`.
    std::vector<BattleStrategy> StrategiesOf(const BattleLogData& entry) const;
    // Whether there is anything to replay.
    bool IsTurnDataExist() const;
    GLEnum::SceneType GetLaunchSceneType() const;
    // Whether the battle was against a bandits' camp, a village or a garrison.
    bool IsExceptionFormation() const;
    Ptr<HeroUnitData> GetPositionHeroData(int attackFlag, int positionID) const;
    // The indexes of all rounds, in ascending order.
    std::vector<int> GetBattleRoundIndexList() const;
    Ptr<BattleRoundData> GetBattleRoundData(int roundIndex) const { return m_BattleRoundDict.Get(roundIndex); }

    // Restores both sides' cards and unit counts to the start of the battle. `CheckResetBattleData` does nothing if no
    // replay has run.
    void ResetBattleData();
    void CheckResetBattleData();

    int64_t m_LogID;
    GLEnum::BattleResultType m_BattleResult; // from the mail that reports the battle
    BattleSide m_Attack;                     // shown on the left of the screen
    BattleSide m_Defense;
    int m_DefenseWallHitPoint;
    GLEnum::BattleTerrainType m_TerrainType; // `None` for a siege
    GLEnum::BattleWeatherType m_WeatherType;
    int64_t m_BattleRoundCountUserID; // the player whose commander has much more leadership than the enemy's, or -1
    int m_BattleRoundCountPlus;       // how many rounds longer the battle may last
    std::vector<BattleLogHeroData> m_BattleLogHeroList;
    std::vector<BattleLogPositionData> m_BattleLogPositionList;
    std::vector<BattleLogCorpsData> m_BattleLogCorpsList;
    std::vector<BattleLogData> m_BattleLogList;
    Store<int, BattleRoundData> m_BattleRoundDict;

    // The board at the start has the key 0; the board after an entry has the entry's turn index + 1.
    Store<int, BattleBoardData> m_BattleBoardDataDict;
    OrderedMap<std::string, std::shared_ptr<Atlas>> m_BattleHeroProfileAtlasDict;
    GLEnum::BattleEliminateSide m_EliminateSide = GLEnum::BattleEliminateSide::None;

    GLEnum::SceneType m_NextSceneType{}; // where the replay returns to
    bool m_IsReqReset = false;           // a replay has run, so the data must be reset before the next one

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
    // Parses a battle's log and makes it the current one. If parsing throws, the previous log stays current.
    static void ExtractBattleLogInfoData(int64_t logID, GLEnum::BattleResultType result, const Json& reply);
};
