#pragma once

#include "Engine/Scene/Component.h"

// Lets all particles of an object run in real time instead of game time. Templates add this component as
// <particles-in-real-time/>.
class ParticleTimeScaleIgnore : public Component
{
private:
    void OnCreate() override;
};
