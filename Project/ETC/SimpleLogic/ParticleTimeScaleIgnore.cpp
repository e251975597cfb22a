#include "Project/ETC/SimpleLogic/ParticleTimeScaleIgnore.h"

#include "Engine/Interface/Particles.h"
#include "Engine/Scene/Templates.h"

REGISTER_COMPONENT(ParticleTimeScaleIgnore, "particles-in-real-time");

void ParticleTimeScaleIgnore::OnCreate()
{
    Particles::SetClocks(Node(), Clock::Real);
}
