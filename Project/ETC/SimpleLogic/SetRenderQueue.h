#pragma once

#include "Engine/Scene/Component.h"

// Puts its object's widget, mostly particles, at a fixed place of its panel's order: <render-queue queue="3200"/>.
class SetRenderQueue : public Component
{
public:
    // The queue of a widget of depth 0.
    static constexpr int INTERFACE_QUEUE = 3000;

    int renderQueue = 3200;

    void Read(const Attributes& attributes) override;

private:
    void OnStart() override;
};
