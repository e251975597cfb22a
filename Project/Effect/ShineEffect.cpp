#include "Project/Effect/ShineEffect.h"

#include "Engine/Interface/Tweens.h"
#include "Project/Effect/Common/RotationEffect.h"

void ShineEffect::OnCreate()
{
    Node().SetPosition(m_Position);
    Node().SetScale(m_FromScale);

    const Ref<SceneObject> shine = Node().Find("ShineSprite");
    const TweenTiming swing{m_Duration > 0 ? m_Duration : DEFAULT_DURATION, 0, Ease::Out, Repeat::PingPong,
                            EffectClock()};
    // The picture has 24 rays. At more than an eighth of a turn per second, they would flash more than three times a
    // second, which may cause a seizure.
    shine->Add<RotationEffect>()->rotationsPerSecond = {0, 0, -0.1f};
    AddTween<TweenScale>(shine, m_FromScale, m_ToScale, swing);
    AddTween<TweenAlpha>(shine, 1.f, 0.3f, swing);
}
