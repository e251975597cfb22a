#pragma once

#include "Engine/Scene/Component.h"

// The particles at and below its object run in real time, whatever the game's pace: <particles-in-real-time/>.
class ParticleTimeScaleIgnore : public Component
{
private:
    void OnCreate() override;
};
