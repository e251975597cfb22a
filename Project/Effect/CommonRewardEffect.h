#pragma once

#include "Project/Data/Common/CommonRewardBase.h"
#include "Project/Effect/Common/FlyingEffect.h"

// What was gained or spent flies up with its icon, name and amount.
class CommonRewardEffect : public FlyingEffect
{
public:
    static constexpr int64_t COUNT_MAX = 999'999'999;

    // Of a derived record, pass its RewardCount(): the copy is a plain one.
    CommonRewardBase m_RewardData;

private:
    void OnCreate() override;
};
