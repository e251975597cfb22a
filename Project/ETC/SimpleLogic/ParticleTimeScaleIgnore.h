#pragma once

#include "Engine/Scene/Component.h"

// Lets all particles in its object run in real time instead of game time: <particles-in-real-time/>.
class ParticleTimeScaleIgnore : public Component
{
private:
    void OnCreate() override;
};
