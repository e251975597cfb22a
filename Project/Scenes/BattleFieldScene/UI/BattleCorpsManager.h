#pragma once

#include "Engine/Scene/SceneObject.h"
#include "Project/Data/Battle/BattleLogInfoData.h"

class View;

// One army on the field: a troop for the commander, and one for each position of the formation that has units.
class BattleCorpsManager : public Component
{
public:
    // Lays out the army again, and makes it march in.
    void ResetUIData(const BattleRoundData& round);
    // Hides each troop that has no units left.
    void UpdateArmUnitData(const BattleRoundData& round);
    void SetAdvanced(bool isAdvanced);

    MutablePtr<BattleLogInfoData> m_Log;
    int m_BattleSide = 0;

private:
    int64_t GetArmUnitCount(const BattleRoundData& round, size_t place) const;
    void ShowLeader(View troop, size_t place) const;
    // Shows the leaders' names if the army is at its starting position (`isAtRest`). After an advance they are hidden,
    // since they would overlap the enemy's troops.
    void ShowNames(bool isAtRest) const;
    void MoveTo(float x, float seconds);

    // Both are indexed by place: 0 is the commander, whose section is None, and the formation's positions follow.
    std::array<GLEnum::ArmSectionType, 10> m_Sections;
    std::array<Ref<SceneObject>, 10> m_Troops;
    // How far the army moves forward for a clash. A deep formation moves less: it starts closer to the enemy, so that
    // its rear is on the screen.
    float m_Advance = 0;
};
