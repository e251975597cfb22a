#pragma once

#include "Engine/Scene/SceneObject.h"

class Particles;

// Effects above every screen: the sparks of a tap, and short explanations.
class ScreenEffectScene : public Component
{
public:
    void Init();

    // The parent of short explanations. They disappear at the next tap or drag, or when a popup opens or closes.
    Ref<SceneObject> InfoParent() const { return m_SubInfoObj; }
    // Shows sparks at a place in the world. They end by themselves.
    Ref<Particles> MakeTouchEffect(Vec2 position);

private:
    void OnTouch();
    void ClearInfo();

    Ref<SceneObject> m_ScreenEffectPanelObj;
    Ref<SceneObject> m_SubInfoObj;
};

ScreenEffectScene& ScreenEffectMgr();
