#pragma once

#include "Engine/Core/Geometry.h"
#include "Engine/Scene/Component.h"

// Turns its object for ever, in game time: <rotation turns="-0.5"/>, with one number (about z) or three.
class RotationEffect : public Component
{
public:
    Vec3 rotationsPerSecond{0, 0, -0.5f};

    void Read(const Attributes& attributes) override;
    void OnAnimate() override;
};
