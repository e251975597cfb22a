#pragma once

#include "Project/Data/Common/CommonRewardBase.h"
#include "Project/Effect/Common/FlyingEffect.h"

// Shows what was gained or spent: an icon that flies up, with the name and the amount.
class CommonRewardEffect : public FlyingEffect
{
public:
    static constexpr int64_t COUNT_MAX = 999'999'999;

    CommonRewardBase m_RewardData;

private:
    void OnCreate() override;
};

// Shows a CommonRewardEffect that starts at `from`, rises by `rise`, and is scaled from `scales.x` to `scales.y`.
void FlyReward(const CommonRewardBase& reward, Vec2 from, float rise, Vec2 scales, float duration, float delay = 0);
