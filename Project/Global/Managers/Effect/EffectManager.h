#pragma once

#include "Engine/Scene/SceneObject.h"
#include "Project/Data/GLEnum/MainScreen.h"

#include <map>

// Shows visual effects, and removes them again. An effect's component, its EffectType and its template under
// Prefabs/Effect/ all have the same name.
class EffectManager : public Component
{
public:
    static constexpr float EFFECT_DURATION = 0.8f;

    void Init();

    // Shows the effect in the next frame, or after the delay in game time. Without a parent, it appears on the main
    // effect panel. `setParameters` runs only when the effect appears, so it must capture by value:
    //     ShowEffect<BackShineEffect>(bg, [](BackShineEffect& shine) { shine.m_Scale = {2.2f, 2.2f}; });
    template <class Effect>
    void ShowEffect(
        const Ref<SceneObject>& parentObj = {}, std::function<void(Effect&)> setParameters = [](Effect&) {},
        float delayTime = 0, bool destroyBefore = false)
    {
        StartRoutine(ShowEffectInternal(
            parentObj, ValueOf<GLEnum::EffectType>(ClassNameOf(typeid(Effect))).value(),
            [setParameters](SceneObject& object) { object.Add<Effect>(setParameters); }, delayTime, destroyBefore));
    }

    // Shows the icon of a task that has just begun. The icon rises from `targetObj`.
    void ShowCommonEffect(GLEnum::CommmonPopupEffectType commonEffectType, const Ref<SceneObject>& targetObj);
    // These two show their icon at the position that was last passed to `GL::SetEffectPosition`.
    void ShowCommonEffectAtEffectPosition(GLEnum::CommmonPopupEffectType commonEffectType);
    void ShowHeroExploreAtEffectPosition();

    void DestoryEffect(const Ref<SceneObject>& obj, GLEnum::EffectType type);
    void DestoryEffects(GLEnum::EffectType type);
    void DestroyAllEffects();

    // The effects of this type that still exist, the oldest first.
    std::vector<Ref<SceneObject>> Effects(GLEnum::EffectType type) const;
    void PrintEffectList() const;

private:
    Routine ShowEffectInternal(Ref<SceneObject> parentObj, GLEnum::EffectType type,
                               std::function<void(SceneObject&)> addComponent, float delayTime, bool destroyBefore);
    void ShowCommonEffectAt(GLEnum::CommmonPopupEffectType commonEffectType, Vec2 position);

    Ref<SceneObject> m_MainEffectPanelObj;
    std::map<GLEnum::EffectType, std::vector<Ref<SceneObject>>> m_EffectListDict;
};

EffectManager& EffectMgr();
