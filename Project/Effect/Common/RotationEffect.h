#pragma once

#include "Engine/Core/Geometry.h"
#include "Engine/Scene/Component.h"

// Rotates its object forever, in game time: <rotation turns="-0.5"/>. `turns` is in turns per second, either one number
// for the z axis or three numbers.
class RotationEffect : public Component
{
public:
    Vec3 rotationsPerSecond{0, 0, -0.5f};

    void Read(const Attributes& attributes) override;
    void OnAnimate() override;
};
