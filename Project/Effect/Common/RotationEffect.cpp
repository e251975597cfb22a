#include "Project/Effect/Common/RotationEffect.h"

#include "Engine/Scene/Templates.h"

#include <cmath>

REGISTER_COMPONENT(RotationEffect, "rotation");

void RotationEffect::Read(const Attributes& attributes)
{
    const std::vector<float> turns = attributes.Numbers("turns");
    if (turns.size() == 1)
        rotationsPerSecond = {0, 0, turns[0]};
    else if (turns.size() == 3)
        rotationsPerSecond = {turns[0], turns[1], turns[2]};
    else if (!turns.empty())
        attributes.ReportBad("turns");
}

void RotationEffect::OnAnimate()
{
    const float degrees = 360 * StepSeconds(Clock::Game);
    const auto turned = [&](float angle, float speed) { return std::fmod(angle + degrees * speed, 360.f); };
    const auto [x, y, z] = Node().Angles();
    Node().SetAngles(
        {turned(x, rotationsPerSecond.x), turned(y, rotationsPerSecond.y), turned(z, rotationsPerSecond.z)});
}
