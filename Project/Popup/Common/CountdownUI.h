#pragma once

#include "Engine/Core/DateTime.h"
#include "Engine/Scene/Component.h"

class Label;
class Slider;

// The time that is left on the server's clock: on a label, or on a bar and the label in it.
//
//     <label name="TimeLabel" style="value" countdown="yes"/>      <use template="Kit/Bar" countdown="yes"/>
//     view.Get<CountdownUI>("TimeLabel")->Until(user.m_TempleHeroUpdateTime, HANDLER(FetchHeroes));
//
// It draws at once, also while hidden, and from then on whenever the second changes. The end is reported once, in the
// first frame in which it is shown with no time left.
class CountdownUI : public Component
{
public:
    // Each replaces what was counted before.
    void Start(DateTime start, int64_t seconds, Handler<> onEnd = {});
    void Until(DateTime end, Handler<> onEnd = {});
    // The label keeps its text.
    void Stop();
    int64_t RemainingSeconds() const { return m_Remaining; }

    // Puts the seconds into words; without it they read "02:00:05", or "1d 2h".
    std::function<std::string(int64_t)> m_Wording;
    // After each drawing, with the seconds: for a price that falls with them.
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
