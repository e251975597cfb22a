#include "Project/Effect/GoldEffect.h"

#include "Engine/Interface/Label.h"
#include "Engine/Interface/Particles.h"
#include "Engine/Interface/Tweens.h"
#include "Project/Global/Managers/Effect/EffectManager.h"

namespace
{
constexpr float LABEL_RISE = 50;
constexpr float END_DELAY = 0.5f;
} // namespace

GoldEffect::GoldEffect()
{
    PUBLISH(UILabelEnd);
}

void GoldEffect::OnCreate()
{
    Node().Find("EffectPos")->SetPosition(m_Pos);
    const Ref<Particles> coins = Node().Find<Particles>("EffectPos/GoldEffect");
    coins->SetLimit(m_ParticleCnt);
    coins->Play();

    const Ref<SceneObject> label = Node().Find("EffectPos/EffectLabel");
    label->Get<Label>()->SetText(m_PrintString);
    const Ref<TweenPosition> rise = label->Get<TweenPosition>();
    rise->m_From = label->Position();
    rise->m_To = label->Position() + Vec2{0, LABEL_RISE};
    rise->m_OnEnd = HANDLER(EffectFinish);
    rise->SetEnabled(true);
}

void GoldEffect::EffectFinish()
{
    StartRoutine(EndSoon());
}

Routine GoldEffect::EndSoon()
{
    co_await Seconds(END_DELAY);
    EffectMgr().DestoryEffect(Node(), GLEnum::EffectType::GoldEffect);
}

void GoldEffect::UILabelEnd()
{
    Node().Find("EffectPos/EffectLabel")->SetActive(false);
}
