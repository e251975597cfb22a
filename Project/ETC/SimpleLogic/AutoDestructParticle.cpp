/*
 * Checks every half second, from enabling to disabling, whether particles are still alive, then
 * removes or hides the object.
 */
#include "Project/ETC/SimpleLogic/AutoDestructParticle.h"

#include "Engine/Interface/Particles.h"
#include "Engine/Scene/Templates.h"

REGISTER_COMPONENT(AutoDestructParticle, "auto-destruct");

void AutoDestructParticle::Read(const Attributes& attributes)
{
    OnlyDeactivate = attributes.Flag("only-deactivate", OnlyDeactivate);
}

Routine AutoDestructParticle::CheckIfAlive()
{
    if (!Node().Get<Particles>())
        co_return;
    // Waits before the first check, so particles get half a second to appear.
    do
        co_await Seconds(0.5f);
    while (Particles::AnyAlive(Node()));

    if (OnlyDeactivate)
        Node().SetActive(false);
    else
        Destroy(Node());
}
