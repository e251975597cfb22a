#pragma once

#include "Engine/Scene/Component.h"

// Removes its object once the particles at and below it have died: <auto-destruct only-deactivate="yes"/>.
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
