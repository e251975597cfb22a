#pragma once

#include "Engine/Scene/Component.h"

// Moves its object sideways forever. When the object leaves the span on one side, it returns on the other.
//
//   <drift speed="-8" span="2200"/>
//
// `speed` is in units per second, and positive to the right. The middle of the span is the parent's origin.
class Drift : public Component
{
public:
    void Read(const Attributes& attributes) override;
    void OnAnimate() override;

private:
    float m_Speed = 0;
    float m_Span = 0;
};
