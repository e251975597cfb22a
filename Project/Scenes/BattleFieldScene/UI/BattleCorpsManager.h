#pragma once

#include "Engine/Scene/SceneObject.h"
#include "Project/Data/Battle/BattleLogInfoData.h"

class View;

// One army on the field: a troop for the commander, and one for each position of the formation that has units.
class BattleCorpsManager : public Component
{
public:
    // Lays it out anew, and lets it march in.
    void ResetUIData(const BattleRoundData& round);
    // A troop without units is gone until the next reset.
    void UpdateArmUnitData(const BattleRoundData& round);
    void SetAdvanced(bool isAdvanced);

    MutablePtr<BattleLogInfoData> m_Log;
    int m_BattleSide = 0;

private:
    int64_t GetArmUnitCount(const BattleRoundData& round, size_t place) const;
    void ShowLeader(View troop, size_t place) const;
    // Once an army has advanced, the enemy stands there.
    void ShowNames(bool isAtRest) const;
    void MoveTo(float x, float seconds);

    // Both by place: 0 is the commander's, whose section is None, and the positions follow.
    std::array<GLEnum::ArmSectionType, 10> m_Sections;
    std::array<Ref<SceneObject>, 10> m_Troops;
    // From its camp to the clash: less in a deep formation, so that at rest the rear still stands in the view.
    float m_Advance = 0;
};
