#include "Project/Popup/Common/FlourishUI.h"

#include "Engine/Interface/Particles.h"
#include "Engine/Interface/Tweens.h"
#include "Engine/Scene/Templates.h"
#include "Project/Popup/Common/View.h"

REGISTER_COMPONENT_AND_ATTRIBUTE(FlourishUI, "flourish");

void FlourishUI::Play(Flourish flourish, float delay)
{
    StartRoutine(PlayLater(flourish, delay));
}

Routine FlourishUI::PlayLater(Flourish flourish, float delay)
{
    co_await Seconds(delay);
    Particles::PlayAll(*View(Node())[NameOf(flourish) + "Effect"]);
}

void FlourishUI::ShowOutcome(bool isSuccess, float duration)
{
    Play(isSuccess ? Flourish::Firework : Flourish::Fail);
    const Ref<SceneObject> seal = View(Node())[isSuccess ? "SuccessSprite" : "FailSprite"];
    seal->SetScale(0);
    seal->SetAlpha(1);
    seal->SetActive(true);
    AddTween<TweenScale>(seal, Vec2{}, {1, 1}, {.duration = duration, .ease = Ease::Out});
}

void FlourishUI::FadeOutSeal()
{
    AddTween<TweenAlpha>(View(Node())["SuccessSprite"], 1.f, 0.f, {.duration = 1.5f, .delay = 5});
}

void FlourishUI::Clear()
{
    RemoveTweensBelow(&Node());
    Particles::StopAll(Node());
    Particles::ClearAll(Node());
    for (const char* seal : {"SuccessSprite", "FailSprite"})
        View(Node()).Show(seal, false);
}
