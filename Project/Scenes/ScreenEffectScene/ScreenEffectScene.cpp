#include "Project/Scenes/ScreenEffectScene/ScreenEffectScene.h"

#include "Engine/Input/Input.h"
#include "Engine/Interface/Particles.h"
#include "Engine/Scene/Application.h"
#include "Project/Data/ConfigData.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Global/GL.h"
#include "Project/Global/Managers/Manager.h"
#include "Project/Global/Managers/PopupManager/PopupManager.h"

void ScreenEffectScene::Init()
{
    m_ScreenEffectPanelObj = GL::Inst().GameUIRootObj()->Load("Prefabs/Effect/ScreenEffectPanel");
    m_SubInfoObj = m_ScreenEffectPanelObj->Find("SubInfo");
    App().Single<Input>().OnClick.Add(HANDLER(OnTouch));
    App().Single<Input>().OnDrag.Add(HANDLER(ClearInfo));
    // An explanation must not outlast its popup, which the back key closes without a tap.
    PopupMgr().PopupChangeCallBack.Add(HANDLER(ClearInfo));
}

Ref<Particles> ScreenEffectScene::MakeTouchEffect(Vec2 position)
{
    const Ref<SceneObject> burst = m_ScreenEffectPanelObj->Find("Effect/TouchEffect")->CopyTo(*m_ScreenEffectPanelObj);
    burst->SetWorldPosition(position);
    burst->SetActive(true);
    const Ref<Particles> particles = burst->Get<Particles>();
    DestroyAfter(burst, particles->Duration());
    return particles;
}

void ScreenEffectScene::OnTouch()
{
    ClearInfo();
    if (Config().TouchEffectOn())
        MakeTouchEffect(App().Single<Input>().LastTouchSeenBy(*m_ScreenEffectPanelObj));
}

void ScreenEffectScene::ClearInfo()
{
    DestroyChildren(m_SubInfoObj);
}

ScreenEffectScene& ScreenEffectMgr()
{
    return Manager<ScreenEffectScene>();
}
