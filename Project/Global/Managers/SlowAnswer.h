#pragma once

#include "Engine/Core/Handler.h"
#include "Engine/Scene/Routine.h"

// What stands in for an outside service takes its time like one: half a second of the game's.
inline constexpr float RESPONSE_DELAY_TIME = 0.5f;

inline Routine AfterAMoment(Handler<> answer)
{
    co_await Seconds(RESPONSE_DELAY_TIME);
    answer();
}

// No answer comes once this owner is gone.
template <class... Args, class... Values>
void AnswerSlowly(Object* owner, Handler<Args...> handler, Values... values)
{
    StartRoutine(owner, AfterAMoment([=] { handler.CallIfAlive(values...); }));
}
