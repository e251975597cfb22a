#pragma once

#include "Engine/Scene/SceneObject.h"

// While the game practically stands still, particles go on in real time: those at and below its own object, or the one
// that it names (see FindNear): <particles-in-pause of="Sparks"/>.
class ParticleIgnoreTimeScale : public Component
{
public:
    Ref<SceneObject> m_ParticleSystem;

    void Read(const Attributes& attributes) override;
    void OnUpdate() override;

private:
    void OnStart() override;

    std::string m_Path;
    Clock m_Clock = Clock::Game;
};
