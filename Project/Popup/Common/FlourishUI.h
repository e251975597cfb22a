#pragma once

#include "Engine/Core/NamedEnum.h"
#include "Engine/Scene/Component.h"

NAMED_ENUM(Flourish, ElectricityBall, Smoke, Firework, Fail);

// The bursts with which an item or a hero changes, and the seal that tells how it went.
//
//     <use template="Popup/Common/FlourishUI" name="EffectUI" at="0 120"/>
//     view.Get<FlourishUI>("EffectUI")->Play(Flourish::Smoke);
class FlourishUI : public Component
{
public:
    // Each fades by itself.
    void Play(Flourish flourish, float delay = 0);
    // The seal grows, with its burst.
    void ShowOutcome(bool isSuccess, float duration);
    void FadeOutSeal();
    void Clear();

private:
    Routine PlayLater(Flourish flourish, float delay);
};
