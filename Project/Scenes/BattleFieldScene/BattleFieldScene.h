#pragma once

#include "Project/Data/Battle/BattleRecords.h"
#include "Project/Scenes/BattleScene/ReplayScene.h"

class BattleBoardManager;
class BattleCorpsManager;
class BattleFieldBanners;

// Replays a battle round by round. It shows the two armies on a field, and how many units each of them has left.
class BattleFieldScene : public ReplayScene
{
public:
    BattleFieldScene() : ReplayScene("Prefabs/BattleFieldScene/BattleFieldRoot") {}

private:
    void SetUp() override;
    void OnStartClick() override;
    void ShowWeather() const;
    void ShowGround(std::string_view picture, bool isGateBroken) const;
    void SetReset();

    Routine Play();
    Routine BreakGate();
    Routine CountDown(Ptr<BattleRoundData> round, Ptr<BattleRoundData> next);
    void FollowStrategies(const BattleRoundData& round);
    void ShowTotals(const BattleRoundData& round, const BattleRoundData& next, float progress) const;
    void SetAdvanced(bool isAdvanced) const;

    // The last round is not played: it has the counts at the end of the battle.
    std::vector<Ptr<BattleRoundData>> m_Rounds;
    std::vector<BattleRoundData::StrategyData> m_CurStrategyDataList;
    bool m_HasPlayed = false;
    bool m_IsBrokenGate = false;

    // Index 0 is the defender, 1 the attacker.
    std::array<Ref<BattleCorpsManager>, 2> m_Armies;
    Ref<BattleBoardManager> m_Board;
    Ref<BattleFieldBanners> m_Banners;
};
