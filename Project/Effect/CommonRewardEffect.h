#pragma once

#include "Project/Data/Common/CommonRewardBase.h"
#include "Project/Effect/Common/FlyingEffect.h"

// What was gained or spent flies up with its icon, name and amount.
class CommonRewardEffect : public FlyingEffect
{
public:
    static constexpr int64_t COUNT_MAX = 999'999'999;

    CommonRewardBase m_RewardData;

private:
    void OnCreate() override;
};

// Shows this effect: it starts at `from`, rises by `rise`, and is scaled from the first of `scales` to the second.
void FlyReward(const CommonRewardBase& reward, Vec2 from, float rise, Vec2 scales, float duration, float delay = 0);
