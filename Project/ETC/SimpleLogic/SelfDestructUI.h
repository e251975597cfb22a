#pragma once

#include "Engine/Scene/Component.h"

// Destroys its object after `time` seconds of game time: <self-destruct time="2"/>.
class SelfDestructUI : public Component
{
public:
    // Starts a countdown in addition to those that are already running. The first one to end destroys the object.
    void SetSelfDestructUI(float time);

    void Read(const Attributes& attributes) override;

    // If negative, no countdown starts by itself.
    float m_Time = -1;

private:
    void OnCreate() override;
};
