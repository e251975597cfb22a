#pragma once

#include "Engine/Scene/SceneObject.h"

// Lets all particles in an object run in real time while the game is paused: <particles-in-pause of="Sparks"/>. `of` is
// the object's name (see FindNear). Without `of`, it is the component's own object.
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
