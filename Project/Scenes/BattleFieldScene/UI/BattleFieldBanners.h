#pragma once

#include "Engine/Scene/SceneObject.h"
#include "Project/Data/Battle/BattleRecords.h"

// The banners over the field, and the dust, swords and flashes of a clash. How each comes in is in the template.
class BattleFieldBanners : public Component
{
public:
    // Numbered on from the sections, as their pictures are.
    enum class Banner
    {
        BrokenGate = 99,
        Clash,
        Siege
    };

    // In place of the one that is there.
    void ShowBattleEffectUI(Banner banner);
    void HideBattleEffectUI();
    // One after another, each on its side; they go by themselves.
    void ShowBattleSubEffectUI(const std::vector<BattleRoundData::StrategyData>& strategies);

private:
    Ref<SceneObject> NewBanner(std::string_view original, int section) const;
    Routine Flash();
    Routine Announce(BattleRoundData::StrategyData strategy, Vec2 place, float delay);

    Ref<SceneObject> m_Banner;
    RoutineHandle m_Flashing;
};
