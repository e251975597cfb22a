#pragma once

#include "Engine/Scene/Component.h"

// Carries its object across the sky for ever: what leaves the span on one side comes back on the other.
//
//   <drift speed="-8" span="2200"/>     units a second, to the right; the span lies around the parent's origin
class Drift : public Component
{
public:
    void Read(const Attributes& attributes) override;
    void OnAnimate() override;

private:
    float m_Speed = 0;
    float m_Span = 0;
};
