#pragma once

#include "Engine/Scene/Component.h"

// Draws its object's widget, usually particles, at a fixed depth in its panel: <render-queue queue="3200"/>.
class SetRenderQueue : public Component
{
public:
    // The queue number of a widget with depth 0.
    static constexpr int INTERFACE_QUEUE = 3000;

    int renderQueue = 3200;

    void Read(const Attributes& attributes) override;

private:
    void OnStart() override;
};
