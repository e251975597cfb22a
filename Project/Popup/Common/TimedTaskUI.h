#pragma once

#include "Engine/Core/DateTime.h"
#include "Engine/Core/Ptr.h"
#include "Engine/Scene/Component.h"

class CountdownUI;
class Label;
struct TimedTask;

// Shows a running task in a list row: a line of text, a bar with the remaining time, and buttons to cancel, shorten or
// finish the task. The buttons work by themselves, through TimedTaskActions. Place the widget in the row's background:
//
//     <sprite name="BGSprite"> <use template="Popup/Common/TimedTaskUI" name="Task"/> </sprite>
//     m_Task->m_OnEnd = HANDLER(SetUIData);
//     m_Task->SetData(holding->GetArmUnitDrillData(unitType));
class TimedTaskUI : public Component
{
public:
    // Shows the widget and returns true if the task is running; otherwise hides it and returns false. Without `info`,
    // the line of text is the task's description.
    bool SetData(const Ptr<TimedTask>& task, const std::string& info = {});

    // Called when the task has been finished or cancelled.
    Handler<> m_OnEnd;
    // If set, these handlers replace what the buttons do.
    Handler<> m_OnFinish;
    Handler<> m_OnShorten;
    Handler<> m_OnCancel;

private:
    void OnUpdate() override;
    void FindObjects();
    void StartCounting();
    void DrawPrice();

    Ptr<TimedTask> m_Task;
    // The task's start and length when the countdown was started. If the task's own values differ from them, the task
    // has been shortened, and the countdown must be started again.
    DateTime m_StartTime;
    int64_t m_ReqTime = 0;

    Ref<CountdownUI> m_Countdown;
    Ref<Label> m_InfoLabel;
    Ref<SceneObject> m_CancelBtn;
    Ref<SceneObject> m_ImmediateBtn;
    Ref<SceneObject> m_ReduceBtn;
    Ref<SceneObject> m_DiamondIcon;
    Ref<SceneObject> m_FreeLabel;
    Ref<Label> m_FinishPrice;
    Ref<Label> m_ShortenPrice;
};
