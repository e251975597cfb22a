#pragma once

#include "Engine/Core/Handler.h"
#include "Engine/Scene/Routine.h"

// The delay before a dummy service answers, in seconds of game time.
inline constexpr float RESPONSE_DELAY_TIME = 0.5f;

inline Routine AfterAMoment(Handler<> answer)
{
    co_await Seconds(RESPONSE_DELAY_TIME);
    answer();
}

// Calls `handler` after a short delay, unless `owner` has been destroyed by then. `owner` may be null.
template <class... Args, class... Values>
void AnswerSlowly(Object* owner, Handler<Args...> handler, Values... values)
{
    StartRoutine(owner, AfterAMoment([=] { handler.CallIfAlive(values...); }));
}
