#pragma once

#include "Engine/Scene/Component.h"

// Destroys its object after seconds of game time: <self-destruct time="2"/>.
class SelfDestructUI : public Component
{
public:
    // Starts one more countdown; the first to end counts.
    void SetSelfDestructUI(float time);

    void Read(const Attributes& attributes) override;

    // Below 0: no countdown starts by itself.
    float m_Time = -1;

private:
    void OnCreate() override;
};
