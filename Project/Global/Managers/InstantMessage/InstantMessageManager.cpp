/*
 * Shows messages in a cycle: ShowMessage turns the front message into a toast, the toast's end
 * callback runs HideMessage, and that starts a pause which ends in ShowMessage again. The cycle
 * stops when the queue is empty, and the next AddMessage restarts it. m_CurMsgObj and m_Pause tell
 * whether a toast or a pause is under way.
 */
#include "Project/Global/Managers/InstantMessage/InstantMessageManager.h"

#include "Engine/Core/Format.h"
#include "Engine/Interface/Tweens.h"
#include "Project/Effect/Common/ToastBase.h"
#include "Project/Global/GL.h"
#include "Project/Global/Managers/Effect/EffectManager.h"
#include "Project/Global/Managers/Manager.h"

namespace
{
class InstanceMessageUI : public ToastBase
{
public:
    static constexpr Vec2 START_POS{0, 20};

    Handler<> m_EndCallBack;

private:
    void OnCreate() override
    {
        Show("Anchor_TM/Offset/BGSprite", 350, "Anchor_TM/Offset/BGSprite/MessageLabel", 370, m_EndCallBack);
        AddTween<TweenPosition>(Node().Find("Anchor_TM/Offset/BGSprite"), START_POS, {},
                                {.duration = FADEOUT_DURATION});
    }
};
} // namespace

void InstantMessageManager::Init()
{
    // Create the effect manager first, since it creates the panel.
    EffectMgr();
    m_MainEffectPanelObj = GL::Inst().GameUIRootObj()->Find("MainEffectPanel");
}

void InstantMessageManager::AddMessage(std::string message)
{
    // The toast on the screen has already left the queue, so ten more can wait behind it.
    if (m_MessageQueue.size() >= MAX_QUEUE)
        return Log::Warning(Format("Instance Messgae Queue is Over : {0}", MAX_QUEUE));
    m_MessageQueue.push_back(std::move(message));
    if (!m_CurMsgObj && !m_Pause.IsRunning())
        ShowMessage();
}

void InstantMessageManager::ClearMessage()
{
    m_MessageQueue.clear();
    // Otherwise the next message would have to wait for the rest of the old pause.
    m_Pause.Stop();
    Destroy(m_CurMsgObj);
}

void InstantMessageManager::ShowMessage()
{
    if (m_MessageQueue.empty())
        return;
    m_CurMsgObj = m_MainEffectPanelObj->Load("Prefabs/Effect/InstantMessage", false);
    const Ref<InstanceMessageUI> toast = m_CurMsgObj->Add<InstanceMessageUI>();
    toast->m_Message = std::move(m_MessageQueue.front());
    // OnCreate passes this handler on, so it must be set before the toast becomes active.
    toast->m_EndCallBack = HANDLER(HideMessage);
    m_MessageQueue.pop_front();
    m_CurMsgObj->SetActive(true);
}

void InstantMessageManager::HideMessage()
{
    Destroy(m_CurMsgObj);
    m_Pause = StartRoutine(IntervalHideMessage());
}

Routine InstantMessageManager::IntervalHideMessage()
{
    // Real time, so the speed of the game doesn't change the gap.
    co_await RealSeconds(EFFECT_GAP);
    ShowMessage();
}

InstantMessageManager& InstantMgr()
{
    return Manager<InstantMessageManager>();
}
