#include "Project/Popup/Common/TimedTaskUI.h"

#include "Engine/Input/Input.h"
#include "Engine/Interface/Label.h"
#include "Engine/Scene/Templates.h"
#include "Project/Data/Territory/Tasks.h"
#include "Project/Global/Managers/LocalString/StringUtil.h"
#include "Project/Popup/Common/CountdownUI.h"
#include "Project/Popup/Common/TimedTaskActions.h"
#include "Project/Popup/Common/View.h"

REGISTER_COMPONENT_AND_ATTRIBUTE(TimedTaskUI, "timed-task");

namespace
{
constexpr int64_t COUNT_MAX_DIA = 999'999;

// Centres the diamond icon and the price under the button's caption.
void WritePrice(Label& label, int64_t price)
{
    constexpr float HALF_ICON = 20;
    label.SetText(StringUtil::GetCountString(COUNT_MAX_DIA, price));
    label.Node().SetX(HALF_ICON - label.PrintedSize().x / 2);
    label.Node().Parent()->Find("Icon")->SetX(label.Node().Position().x - HALF_ICON);
}
} // namespace

void TimedTaskUI::FindObjects()
{
    const View view = Node();
    m_Countdown = view.Get<CountdownUI>("ProgressBar");
    m_InfoLabel = view.Get<Label>("InfoLabel");
    m_CancelBtn = view["Cancel"];
    m_ImmediateBtn = view["Immediate"];
    m_ReduceBtn = view["Reduce"];
    m_DiamondIcon = view["Immediate/Icon"];
    m_FreeLabel = view["Immediate/FreeLabel"];
    m_FinishPrice = view.Get<Label>("Immediate/PriceLabel");
    m_ShortenPrice = view.Get<Label>("Reduce/PriceLabel");

    m_Countdown->m_OnSecond = HANDLER(DrawPrice);
    view.OnTap("Immediate", {this, [this] { m_OnFinish ? m_OnFinish() : TimedTaskActions::FinishNow(m_Task); }});
    view.OnTap("Reduce", {this, [this] { m_OnShorten ? m_OnShorten() : TimedTaskActions::Shorten(m_Task); }});
    view.OnTap("Cancel", {this, [this] { m_OnCancel ? m_OnCancel() : TimedTaskActions::Cancel(m_Task); }});
}

bool TimedTaskUI::SetData(const Ptr<TimedTask>& task, const std::string& info)
{
    // If the last task has ended, the button that starts the next one may now be where "Finish" was. Ignore taps until
    // the player has seen that.
    if (m_Task && !m_Task->IsRunning())
        App().Single<Input>().SkipTaps(Node().Parent());
    m_Task = task && task->IsRunning() ? task : nullptr;
    Node().SetActive(bool(m_Task));
    if (!m_Task)
        return false;
    if (!m_Countdown)
        FindObjects();
    m_InfoLabel->SetText(info.empty() ? task->GetTaskDescription() : info);
    m_CancelBtn->SetActive(TimedTaskActions::CanCancel(*task));
    StartCounting();
    return true;
}

void TimedTaskUI::OnUpdate()
{
    if (!m_Task)
        return;
    if (!m_Task->IsRunning())
    {
        SetData(nullptr);
        m_OnEnd.CallIfAlive();
    }
    else if (m_Task->m_StartTime != m_StartTime || m_Task->m_ReqTime != m_ReqTime)
        StartCounting();
}

void TimedTaskUI::StartCounting()
{
    m_StartTime = m_Task->m_StartTime;
    m_ReqTime = m_Task->m_ReqTime;
    m_Countdown->Start(m_StartTime, m_ReqTime);
}

void TimedTaskUI::DrawPrice()
{
    const bool shortens = TimedTaskActions::OffersShorten(*m_Task);
    m_ReduceBtn->SetActive(shortens);
    m_ImmediateBtn->SetActive(!shortens);
    if (shortens)
        return WritePrice(*m_ShortenPrice, TimedTaskActions::ShortenPrice());

    const int64_t price = TimedTaskActions::FinishPrice(*m_Task);
    WritePrice(*m_FinishPrice, price);
    m_FinishPrice->Node().SetActive(price > 0);
    m_DiamondIcon->SetActive(price > 0);
    m_FreeLabel->SetActive(price == 0);
}
