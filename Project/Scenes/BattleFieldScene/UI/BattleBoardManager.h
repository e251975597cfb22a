#pragma once

#include "Engine/Scene/SceneObject.h"
#include "Project/Data/Battle/BattleLogInfoData.h"

#include <map>

struct ArmSectionData;

// The board above the battlefield, and the texts beside the board that describe the strategies. On the board, each
// section of an army is a pile of chips. The pile is spread out while the section follows a strategy.
class BattleBoardManager : public Component
{
public:
    void ResetUIData(const BattleRoundData& first);
    // If `inForce` is empty, no chip moves, so a pile that is spread out stays spread out.
    void UpdateStrategyUIData(const std::vector<BattleRoundData::StrategyData>& inForce);
    void SetBrokenGate();
    // Arranges the chips of `section` for a battle without a wall, or after its gate has broken. The last chip is
    // hidden, since only some strategies use it.
    void SetPosition(int side, GLEnum::ArmSectionType section, GLEnum::BattleFormation formation);
    void RemoveFallen(const BattleRoundData& round);

    MutablePtr<BattleLogInfoData> m_Log;

private:
    using Pile = std::vector<Ref<SceneObject>>;
    // The sections of one side that are using a strategy.
    using Tactics = std::vector<Ptr<ArmSectionData>>;

    bool IsFormationBroken(int side) const;
    void LayOut(int side, const Tactics& tactics);
    void LayOutOpenField(int side, const Tactics& tactics);

    // Index 0 is the defender, 1 the attacker.
    std::array<std::map<GLEnum::ArmSectionType, Pile>, 2> m_Piles;
    bool m_IsBrokenGate = false;
};
