#pragma once

#include "Project/Scenes/BattleScene/ReplayScene.h"

class BattleUnitProfileUI;
struct BattleLogData;
struct TurnData;

// Replays a battle blow by blow. Cards stand for the units, the heroes and the wall.
class BattleScene : public ReplayScene
{
public:
    BattleScene() : ReplayScene("Prefabs/BattleScene/BattleRoot") {}

private:
    void SetUp() override;
    void OnStartClick() override;
    GLEnum::SceneType ReturnScene() const override;
    void SetSpeed(size_t step);
    void ShowLand(int side) const;
    void ShowTallies() const;
    void ShowStrategyIcons(const BattleLogData* entry) const;

    Routine LineUp(bool thenPlay);
    void DealCards();
    Routine Play();
    void Attack(const TurnData& turn, const BattleLogData& entry);
    void OnHit(int side, const BattleUnitProfileUI& card, int64_t lost);
    void CloseRanks();

    // The cards on each side of the field.
    std::array<std::vector<Ref<BattleUnitProfileUI>>, 2> m_Cards;
    size_t m_SpeedStep = 0;
};
