#include "Project/ETC/SimpleLogic/SelfActionCall.h"

#include "Engine/Scene/Templates.h"

REGISTER_COMPONENT(SelfActionCall, "self-action");

SelfActionCall::SelfActionCall()
{
    PUBLISH(DestroySelf);
    PUBLISH(DeactiveSelf);
}

void SelfActionCall::DestroySelf()
{
    Destroy(Ref<SceneObject>(Node()));
}

void SelfActionCall::DeactiveSelf()
{
    Node().SetActive(false);
}
