#pragma once

#include "Engine/Scene/SceneObject.h"

class Flipbook;
class Label;
class Slider;
class Sprite;
struct TimedTask;

// The scaffold of a building under construction, with the builders, their noise and the progress bar.
class UnderConstructionUI : public Component
{
public:
    void ShowProgress(const TimedTask& work);
    // Fades out while the building appears, calls `onGone` and destroys itself.
    void FadeOut(Handler<> onGone) { StartRoutine(Fade(std::move(onGone))); }

    // The building's picture, which is hidden during the construction, or null.
    Ref<Sprite> m_BuildingSprite;

private:
    void OnCreate() override;
    void OnUpdate() override;
    void OnDestroy() override { FallSilent(); }
    void FallSilent();
    Routine Fade(Handler<> onGone);

    Ref<SceneObject> m_Site;
    Ref<Flipbook> m_Animation;
    Ref<Slider> m_ProgressBar;
    Ref<Label> m_TimeLabel;
    int64_t m_ShownSeconds = -1;
    bool m_HasStruck = false;
    bool m_IsNoisy = false;
};
