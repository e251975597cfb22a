#pragma once

#include "Engine/Scene/SceneObject.h"
#include "Project/Data/Battle/BattleLogInfoData.h"

#include <map>

struct ArmSectionData;

// The board above the field, and the strategy lines beside it. Each section is a pile of chips, which fans out while it
// follows a strategy: before a wall, on open ground, or round an enemy whose formation is broken.
class BattleBoardManager : public Component
{
public:
    void ResetUIData(const BattleRoundData& first);
    // Without any, the chips stay as they lie.
    void UpdateStrategyUIData(const std::vector<BattleRoundData::StrategyData>& inForce);
    void SetBrokenGate();
    // On open ground. The last chip of a section is a spare, which stays hidden.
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

    // By side.
    std::array<std::map<GLEnum::ArmSectionType, Pile>, 2> m_Piles;
    bool m_IsBrokenGate = false;
};
