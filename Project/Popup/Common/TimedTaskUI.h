#pragma once

#include "Engine/Core/DateTime.h"
#include "Engine/Core/Ptr.h"
#include "Engine/Scene/Component.h"

class CountdownUI;
class Label;
struct TimedTask;

// The busy half of a row: a line of text, the bar with the time, cancel, and finish or shorten with its price. The
// buttons act by themselves, through TimedTaskActions. It fills the row's background from behind the portrait on:
//
//     <sprite name="BGSprite"> <use template="Popup/Common/TimedTaskUI" name="Task"/> </sprite>
//     m_Task->m_OnEnd = HANDLER(SetUIData);
//     m_Task->SetData(holding->GetArmUnitDrillData(unitType));
class TimedTaskUI : public Component
{
public:
    // Shown only for a task that runs, and then the answer is true. Without `info` the line is the task's description.
    bool SetData(const Ptr<TimedTask>& task, const std::string& info = {});

    // The task that it showed runs no more: finished or cancelled.
    Handler<> m_OnEnd;
    // In place of what the buttons do.
    Handler<> m_OnFinish;
    Handler<> m_OnShorten;
    Handler<> m_OnCancel;

private:
    void OnUpdate() override;
    void FindObjects();
    void StartCounting();
    void DrawPrice();

    Ptr<TimedTask> m_Task;
    // What is being counted: shortening changes the task's.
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
