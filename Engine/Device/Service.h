// What the outside services have in common. They are reached like App().Single<Analytics>().
//
// Each is a class whose own behaviour is the honest one for a machine that lacks the service. A port to a phone, or a
// test, derives from it and gives that to App().Provide. Every answer comes on the main thread, in a later frame.
#pragma once

#include "Engine/Scene/Application.h"

// The error text of whatever this machine cannot do.
inline constexpr const char* SERVICE_UNAVAILABLE = "unavailable";

template <class... Args, class... Values>
void AnswerLater(Handler<Args...> handler, Values... values)
{
    App().Post([=] { handler(values...); });
}
