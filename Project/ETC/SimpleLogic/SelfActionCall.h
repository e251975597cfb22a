#pragma once

#include "Engine/Scene/Component.h"

// <self-action/> lets the end of a template's animation destroy or hide its own object.
class SelfActionCall : public Component
{
public:
    SelfActionCall();

    void DestroySelf();
    void DeactiveSelf();
};
