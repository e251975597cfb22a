#include "Project/Scenes/MainUI/QuickButtonTaskUI.h"

#include "Engine/Input/Input.h"
#include "Engine/Interface/Label.h"
#include "Engine/Interface/ScrollView.h"
#include "Engine/Interface/Tweens.h"
#include "Engine/Scene/Application.h"
#include "Project/Data/Territory/Tasks.h"
#include "Project/Popup/Common/View.h"

namespace
{
constexpr float TIMELABEL_UPDATE_INTERVAL = 0.25f;
constexpr float ROW_GAP = 2;

// Once the task is finished, the label keeps its last time.
Routine CountDown(Ref<Label> label, Ptr<IQuickButtonTaskData> task)
{
    label->SetText(task->GetTaskRemainingTime());
    while (task->GetTaskProgressValue() < 1)
    {
        co_await Seconds(TIMELABEL_UPDATE_INTERVAL);
        label->SetText(task->GetTaskRemainingTime());
    }
}

void FillRow(View row, size_t index, const Ptr<IQuickButtonTaskData>& task)
{
    row.SetText("TitleLabel", task->GetTaskTitle());
    row.SetText("DescLabel", task->GetTaskDescription());
    const Ref<Label> time = row.Get<Label>("TimeLabel");
    time->StartRoutine(CountDown(time, task));

    const Ref<SceneObject> object = row[""];
    const TweenTiming timing{.duration = 0.1f, .delay = 0.02f * float(index)};
    object->SetAlpha(0);
    AddTween<TweenAlpha>(object, 0.f, 1.f, timing);
    AddTween<TweenPosition>(object, object->Position() - Vec2{10, 0}, object->Position(), timing);
}
} // namespace

void QuickButtonTaskUI::OnCreate()
{
    App().Single<Input>().OnClick.Add(HANDLER(OnTouch));
    App().Single<Input>().OnDrag.Add(HANDLER(OnDrag));
}

void QuickButtonTaskUI::ShowTaskUI(const Ref<SceneObject>& button, const Tasks& tasks)
{
    if (button == m_Button || tasks.empty())
        return void(Close());
    m_Button = button;
    // The second of two quick taps must not close the list again.
    App().Single<Input>().SkipTapsAt(App().Single<Input>().LastTap());
    const View view(Node());
    view.Show("TaskItemParent", true);
    view.Repeat("TaskItemUI", tasks.size(), {0, -view.Get<Widget>("TaskItemUI")->Size().y - ROW_GAP},
                [&](View row, size_t index) { FillRow(row, index, tasks[index]); });
    view.Get<ScrollView>("TaskItemParent")->ResetPosition();
}

bool QuickButtonTaskUI::Close()
{
    if (!std::exchange(m_Button, nullptr))
        return false;
    const Ref<SceneObject> list = View(Node())["TaskItemParent"];
    DestroyChildren(list);
    list->SetActive(false);
    return true;
}

// Called for each tap anywhere on the screen. A tap on `m_Button` is left to that button's own handler, which runs
// after this function and closes the list.
void QuickButtonTaskUI::OnTouch(Ref<SceneObject> touched)
{
    if (Holds(touched))
        PlayButtonSound();
    if (touched != m_Button)
        Close();
}

void QuickButtonTaskUI::OnDrag(Ref<SceneObject> dragged, Vec2)
{
    if (!Holds(dragged))
        Close();
}
