#pragma once

#include "Engine/Scene/Component.h"

// With <self-action/>, an animation in a template can destroy or hide its own object when it ends.
class SelfActionCall : public Component
{
public:
    SelfActionCall();

    void DestroySelf();
    void DeactiveSelf();
};
