/*
 * Loads effect templates into the scene and lists them by type, so that they can be found and
 * destroyed later. ShowEffect starts the routine ShowEffectInternal, and an effect enters its list
 * only when that routine has waited and loaded it. Destroying an effect doesn't touch the lists:
 * its reference turns null, and Effects leaves such references out of the copy it returns.
 */
#include "Project/Global/Managers/Effect/EffectManager.h"

#include "Engine/Core/Format.h"
#include "Engine/Interface/Panel.h"
#include "Project/Effect/CommonPopupEffect.h"
#include "Project/Effect/ExploreEffect.h"
#include "Project/Global/GL.h"
#include "Project/Global/Managers/Manager.h"
#include "Project/Global/Managers/Resource/IResourceManager.h"

using GLEnum::EffectType;

void EffectManager::Init()
{
    // Until this has run, an effect without a parent has nowhere to appear and is skipped.
    m_MainEffectPanelObj = GL::Inst().GameUIRootObj()->Load("Prefabs/Effect/MainEffectPanel");
}

// The parameters are passed by value because the routine still needs them after its caller has
// returned.
Routine EffectManager::ShowEffectInternal(Ref<SceneObject> parentObj, EffectType type,
                                          std::function<void(SceneObject&)> addComponent, float delayTime,
                                          bool destroyBefore)
{
    const Ref<SceneObject> parent = parentObj ? parentObj : m_MainEffectPanelObj;
    co_await Seconds(delayTime);
    // The parent may have been destroyed during the delay. Then the effect isn't shown.
    if (!parent)
        co_return;
    const Ref<SceneObject> effect = parent->Load("Prefabs/Effect/" + NameOf(type), false);
    if (!effect)
        co_return;

    // This comes after the loading, so a missing template leaves the old effects in place, and
    // before push_back, so the new effect isn't destroyed with them.
    if (destroyBefore)
        DestoryEffects(type);
    std::vector<Ref<SceneObject>>& effects = m_EffectListDict[type];
    // Without this, references to destroyed effects would pile up in the list.
    std::erase(effects, nullptr);
    effects.push_back(effect);

    DestroyNow(effect->Get<Panel>());
    effect->SetPosition({});
    addComponent(*effect);
    effect->SetActive(true);
    Log::Info("EffectManager::ShowEffectInternal() : " + NameOf(type));
}

void EffectManager::ShowCommonEffect(GLEnum::CommmonPopupEffectType commonEffectType, const Ref<SceneObject>& targetObj)
{
    // The position is read now, since the target may be gone when the effect appears.
    ShowCommonEffectAt(commonEffectType, targetObj->WorldPosition());
}

void EffectManager::ShowCommonEffectAtEffectPosition(GLEnum::CommmonPopupEffectType commonEffectType)
{
    ShowCommonEffectAt(commonEffectType, GL::Inst().EffectPosition());
}

void EffectManager::ShowCommonEffectAt(GLEnum::CommmonPopupEffectType commonEffectType, Vec2 position)
{
    const auto setParameters = [=](CommonPopupEffect& effect)
    {
        effect.m_CommonPopupEffectType = commonEffectType;
        effect.m_FromPosition = position;
        // From {10, 20}, for example, the icon rises to {10, 110} while it grows by a fifth.
        effect.m_ToPosition = position + Vec2{0, 90};
        effect.m_FromScale = {1, 1};
        effect.m_ToScale = {1.2f, 1.2f};
        effect.m_Duration = EFFECT_DURATION;
    };
    ShowEffect<CommonPopupEffect>({}, setParameters);
}

void EffectManager::ShowHeroExploreAtEffectPosition()
{
    ShowEffect<ExploreEffect>({},
                              [at = GL::Inst().EffectPosition()](ExploreEffect& effect) { effect.m_StartPos = at; });
}

void EffectManager::DestoryEffect(const Ref<SceneObject>& obj, EffectType type)
{
    Destroy(obj);
    Log::Info("EffectManager::DestoryEffect() : " + NameOf(type));
}

void EffectManager::DestoryEffects(EffectType type)
{
    const std::vector<Ref<SceneObject>> effects = Effects(type);
    for (const Ref<SceneObject>& effect : effects)
        Destroy(effect);
    if (!effects.empty())
        Log::Info("EffectManager::DestoryEffects() : " + NameOf(type));
}

void EffectManager::DestroyAllEffects()
{
    // An effect that is still waiting for its delay isn't in a list yet, so it isn't destroyed
    // here.
    for (const auto& [type, effects] : m_EffectListDict)
        DestoryEffects(type);
    ResourceMgr().UnloadUnusedAssets();
}

std::vector<Ref<SceneObject>> EffectManager::Effects(EffectType type) const
{
    std::vector<Ref<SceneObject>> effects;
    // A type that was never shown has no entry, and at() would throw.
    if (m_EffectListDict.contains(type))
        effects = m_EffectListDict.at(type);
    std::erase(effects, nullptr);
    return effects;
}

void EffectManager::PrintEffectList() const
{
    for (const EffectType type : MembersOf<EffectType>())
        if (type != EffectType::None && type != EffectType::Count)
            Log::Info(Format("EffectManager::PrintEffectList({0}) : {1}", type, Effects(type).size()));
}

EffectManager& EffectMgr()
{
    return Manager<EffectManager>();
}
