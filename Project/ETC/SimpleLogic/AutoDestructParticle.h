#pragma once

#include "Engine/Scene/Component.h"

// Destroys its object when all particles in it are gone, or only hides it: <auto-destruct only-deactivate="yes"/>.
class AutoDestructParticle : public Component
{
public:
    bool OnlyDeactivate = false;

    void Read(const Attributes& attributes) override;

private:
    void OnEnable() override { m_Check = StartRoutine(CheckIfAlive()); }
    void OnDisable() override { m_Check.Stop(); }
    Routine CheckIfAlive();

    RoutineHandle m_Check;
};
