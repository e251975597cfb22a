#pragma once

#include "Engine/Core/DateTime.h"
#include "Engine/Scene/Component.h"

class Label;
class Slider;

// Counts down to a time on the server's clock. Shows the remaining time on a label, or on a bar with a label.
//
//     <label name="TimeLabel" style="value" countdown="yes"/>      <use template="Kit/Bar" countdown="yes"/>
//     view.Get<CountdownUI>("TimeLabel")->Until(user.m_TempleHeroUpdateTime, HANDLER(FetchHeroes));
//
// Draws at once, even while hidden, and then every second while visible. The end is reported once, in the first frame
// in which the widget is visible and no time is left.
class CountdownUI : public Component
{
public:
    // Both functions replace the previous countdown.
    void Start(DateTime start, int64_t seconds, Handler<> onEnd = {});
    void Until(DateTime end, Handler<> onEnd = {});
    // The label keeps its last text.
    void Stop();
    int64_t RemainingSeconds() const { return m_Remaining; }

    // Turns the remaining seconds into text. If not set, the text is "02:00:05", or "1d 2h" if at least a day is left.
    std::function<std::string(int64_t)> m_Wording;
    // Called after each redraw with the remaining seconds, for example to update a price that depends on them.
    Handler<int64_t> m_OnSecond;

private:
    void OnUpdate() override;
    void Draw();

    Ref<Label> m_Label;
    Ref<Slider> m_Bar;
    DateTime m_Start;
    int64_t m_Seconds = 0;
    int64_t m_Remaining = 0;
    bool m_IsCounting = false;
    Handler<> m_OnEnd;
};
