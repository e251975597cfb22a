#include "Project/Effect/Common/FlyingEffect.h"

#include "Engine/Interface/Sprite.h"
#include "Engine/Interface/Tweens.h"
#include "Project/Effect/Common/EffectCommonEventDele.h"

namespace
{
constexpr float FADED_ALPHA = 0.3f;
}

void FlyingEffect::Fly(GLEnum::EffectType type, std::string_view iconName)
{
    const Ref<Sprite> icon = Node().Find<Sprite>("IconSprite");
    icon->SetSpriteName(iconName);
    icon->SetNaturalSize();

    Node().SetPosition(m_FromPosition);
    Node().SetScale(m_FromScale);
    AddTween<TweenPosition>(Node(), m_FromPosition, m_ToPosition,
                            {.duration = m_Duration, .ease = Ease::InOut, .clock = EffectClock()});
    AddTween<TweenScale>(Node(), m_FromScale, m_ToScale,
                         {.duration = m_Duration, .ease = Ease::Out, .clock = EffectClock()});
    AddTween<TweenAlpha>(Node(), 1.f, FADED_ALPHA,
                         {.duration = FADEOUT_DURATION, .delay = m_Duration, .clock = EffectClock()},
                         EffectCommonEventDele::EndOf(Node(), type));
}
