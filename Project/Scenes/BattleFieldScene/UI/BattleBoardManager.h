#pragma once

#include "Engine/Scene/SceneObject.h"
#include "Project/Data/Battle/BattleLogInfoData.h"

#include <map>

struct ArmSectionData;

// The board above the field, and the strategy lines beside it. On the board, each section of an army is a pile of
// chips. The pile is spread out while the section follows a strategy.
class BattleBoardManager : public Component
{
public:
    void ResetUIData(const BattleRoundData& first);
    // Without any strategy in force, the chips stay where they are.
    void UpdateStrategyUIData(const std::vector<BattleRoundData::StrategyData>& inForce);
    void SetBrokenGate();
    // Lays out a section on open ground. Its last chip is a spare, which stays hidden.
    void SetPosition(int side, GLEnum::ArmSectionType section, GLEnum::BattleFormation formation);
    void RemoveFallen(const BattleRoundData& round);

    MutablePtr<BattleLogInfoData> m_Log;

private:
    using Pile = std::vector<Ref<SceneObject>>;
    // The sections of a side that follow a strategy.
    using Tactics = std::vector<Ptr<ArmSectionData>>;

    bool IsFormationBroken(int side) const;
    void LayOut(int side, const Tactics& tactics);
    void LayOutOpenField(int side, const Tactics& tactics);

    // Indexed by side.
    std::array<std::map<GLEnum::ArmSectionType, Pile>, 2> m_Piles;
    bool m_IsBrokenGate = false;
};
