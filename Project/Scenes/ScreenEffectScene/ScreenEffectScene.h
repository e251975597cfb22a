#pragma once

#include "Engine/Scene/SceneObject.h"

class Particles;

// What lies over every screen: the sparks of a tap, and passing explanations that the next tap or drag clears away.
class ScreenEffectScene : public Component
{
public:
    void Init();

    // Tips are made under this.
    Ref<SceneObject> InfoParent() const { return m_SubInfoObj; }
    // At a place in the world; it ends by itself.
    Ref<Particles> MakeTouchEffect(Vec2 position);

private:
    void OnTouch();
    void ClearInfo();

    Ref<SceneObject> m_ScreenEffectPanelObj;
    Ref<SceneObject> m_SubInfoObj;
};

ScreenEffectScene& ScreenEffectMgr();
