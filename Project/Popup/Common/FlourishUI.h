#pragma once

#include "Engine/Core/NamedEnum.h"
#include "Engine/Scene/Component.h"

NAMED_ENUM(Flourish, ElectricityBall, Smoke, Firework, Fail);

// Particle effects for a change of an item or a hero, and the seal that shows success or failure.
//
//     <use template="Popup/Common/FlourishUI" name="EffectUI" at="0 120"/>
//     view.Get<FlourishUI>("EffectUI")->Play(Flourish::Smoke);
class FlourishUI : public Component
{
public:
    // Each effect ends by itself. `delay` is in seconds.
    void Play(Flourish flourish, float delay = 0);
    // Shows a seal that stands for success or failure. It grows to its full size in `duration` seconds.
    void ShowOutcome(bool isSuccess, float duration);
    void FadeOutSeal();
    void Clear();

private:
    Routine PlayLater(Flourish flourish, float delay);
};
