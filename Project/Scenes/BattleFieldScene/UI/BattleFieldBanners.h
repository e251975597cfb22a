#pragma once

#include "Engine/Scene/SceneObject.h"
#include "Project/Data/Battle/BattleRecords.h"

// The banners over the field, and the dust, swords and flashes of a clash. The template has the animations with which
// they appear.
class BattleFieldBanners : public Component
{
public:
    // SNConst finds the picture of a banner by its number. The numbers below 99 are values of `ArmSectionType`.
    enum class Banner
    {
        BrokenGate = 99,
        Clash,
        Siege
    };

    // Replaces the current banner.
    void ShowBattleEffectUI(Banner banner);
    void HideBattleEffectUI();
    // Shows a banner for each strategy, one after another. These banners disappear by themselves.
    void ShowBattleSubEffectUI(const std::vector<BattleRoundData::StrategyData>& strategies);

private:
    Ref<SceneObject> NewBanner(std::string_view original, int section) const;
    Routine Flash();
    Routine Announce(BattleRoundData::StrategyData strategy, Vec2 place, float delay);

    Ref<SceneObject> m_Banner;
    RoutineHandle m_Flashing;
};
