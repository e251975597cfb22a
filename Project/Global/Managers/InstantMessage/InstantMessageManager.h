#pragma once

#include "Engine/Scene/SceneObject.h"

#include <deque>

// Queued toasts: they appear one at a time at the top of the screen, with a pause between two.
class InstantMessageManager : public Component
{
public:
    static constexpr size_t MAX_QUEUE = 10;
    static constexpr float EFFECT_GAP = 0.5f;

    void Init();

    // When the queue is full, the message is dropped.
    void AddMessage(std::string message);
    // Empties the queue, and removes the toast on the screen.
    void ClearMessage();

private:
    void ShowMessage();
    void HideMessage();
    Routine IntervalHideMessage();

    Ref<SceneObject> m_MainEffectPanelObj;
    std::deque<std::string> m_MessageQueue;
    Ref<SceneObject> m_CurMsgObj;
    RoutineHandle m_Pause;
};

InstantMessageManager& InstantMgr();
