#include "Project/Effect/BackShineEffect.h"

#include "Engine/Interface/Tweens.h"
#include "Project/Effect/Common/RotationEffect.h"

void BackShineEffect::ShowEffect()
{
    Node().SetPosition(m_Position);
    Node().SetScale(m_Scale);
    for (const auto& [name, turns] : {std::pair{"ShineSprite1", -0.15f}, {"ShineSprite2", 0.15f}})
    {
        const Ref<SceneObject> shine = Node().Find(name);
        shine->GetOrAdd<RotationEffect>()->rotationsPerSecond = {0, 0, turns};
        RemoveTweens<TweenAlpha>(shine);
        AddTween<TweenAlpha>(shine, 0.8f, 0.3f, {.duration = 0.3f, .repeat = Repeat::PingPong, .clock = EffectClock()});
    }
}
