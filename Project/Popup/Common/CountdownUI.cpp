#include "Project/Popup/Common/CountdownUI.h"

#include "Engine/Core/Numbers.h"
#include "Engine/Interface/Label.h"
#include "Engine/Interface/Slider.h"
#include "Engine/Scene/Templates.h"
#include "Project/Data/Common/Wait.h"
#include "Project/Global/Managers/LocalString/StringUtil.h"
#include "Project/Global/Managers/Time/TimeManager.h"

REGISTER_COMPONENT_AND_ATTRIBUTE(CountdownUI, "countdown");

void CountdownUI::Start(DateTime start, int64_t seconds, Handler<> onEnd)
{
    if (!m_Label)
    {
        m_Bar = Node().Get<Slider>();
        m_Label = Node().Get<Label>() ? Node().Get<Label>() : Node().InChildren<Label>();
    }
    m_Start = start;
    m_Seconds = seconds;
    m_OnEnd = std::move(onEnd);
    m_IsCounting = true;
    m_Remaining = -1;
    Draw();
}

void CountdownUI::Until(DateTime end, Handler<> onEnd)
{
    const int64_t seconds = std::max(0, CeilToInt(TimeMgr().GetRemainTime(end).TotalSeconds()));
    Start(end.AddSeconds(-double(seconds)), seconds, std::move(onEnd));
}

void CountdownUI::Stop()
{
    m_IsCounting = false;
    m_OnEnd = {};
}

void CountdownUI::OnUpdate()
{
    if (m_IsCounting)
        Draw();
    if (!m_IsCounting || m_Remaining > 0)
        return;
    m_IsCounting = false;
    std::exchange(m_OnEnd, {}).CallIfAlive();
}

// Calculates the time with SecondsLeft, as the data classes do, so that the countdown and the data reach 0 in the same
// frame.
void CountdownUI::Draw()
{
    const float progress = m_Seconds > 0 ? TimeMgr().GetTimeProgressValue(m_Start, double(m_Seconds)) : 1;
    const int64_t remaining = SecondsLeft(progress, m_Seconds);
    if (std::exchange(m_Remaining, remaining) == remaining)
        return;
    if (m_Bar)
        m_Bar->SetValueQuietly(progress);
    if (m_Label)
        m_Label->SetText(m_Wording ? m_Wording(remaining)
                                   : StringUtil::GetBuildTimeString(TimeManager::GetTimeSpan(remaining)));
    m_OnSecond.CallIfAlive(remaining);
}
