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
    shine->Add<RotationEffect>();
    AddTween<TweenScale>(shine, m_FromScale, m_ToScale, swing);
    AddTween<TweenAlpha>(shine, 1.f, 0.3f, swing);
}
