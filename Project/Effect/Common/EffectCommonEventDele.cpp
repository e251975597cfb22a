#include "Project/Effect/Common/EffectCommonEventDele.h"

#include "Engine/Scene/Templates.h"
#include "Project/Global/Managers/Effect/EffectManager.h"

REGISTER_COMPONENT(EffectCommonEventDele, "effect-end");

EffectCommonEventDele::EffectCommonEventDele()
{
    PUBLISH(DestroyViaEffectManager);
    PUBLISH(DestroySelf);
}

Handler<> EffectCommonEventDele::EndOf(SceneObject& effect, GLEnum::EffectType type)
{
    const Ref<EffectCommonEventDele> relay = effect.Add<EffectCommonEventDele>();
    relay->m_ThisEffectType = type;
    return FindHandler(*relay, "DestroyViaEffectManager");
}

void EffectCommonEventDele::Read(const Attributes& attributes)
{
    m_ThisEffectType = attributes.Choice("type", m_ThisEffectType);
}

void EffectCommonEventDele::DestroyViaEffectManager()
{
    EffectMgr().DestoryEffect(Node(), m_ThisEffectType);
}

void EffectCommonEventDele::DestroySelf()
{
    Destroy(Node());
}
