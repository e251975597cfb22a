#include "Project/ETC/SimpleLogic/ParticleIgnoreTimeScale.h"

#include "Engine/Interface/FindNear.h"
#include "Engine/Interface/Particles.h"
#include "Engine/Scene/Application.h"
#include "Engine/Scene/Templates.h"

REGISTER_COMPONENT(ParticleIgnoreTimeScale, "particles-in-pause");

void ParticleIgnoreTimeScale::Read(const Attributes& attributes)
{
    m_Path = attributes.Text("of", m_Path);
}

void ParticleIgnoreTimeScale::OnStart()
{
    if (!m_ParticleSystem)
        m_ParticleSystem = m_Path.empty() ? Node() : FindNear(Node(), m_Path);
}

void ParticleIgnoreTimeScale::OnUpdate()
{
    const Clock clock = App().Time().Scale() < 0.01f ? Clock::Real : Clock::Game;
    if (m_ParticleSystem && std::exchange(m_Clock, clock) != clock)
        Particles::SetClocks(*m_ParticleSystem, clock);
}
