// What the services outside the game, such as adverts and billing, have in common. The game gets a service with
// App().Single<Analytics>() and the like.
//
// The default implementation of each service suits a machine that lacks the service. A port to a phone, or a test,
// passes a derived class to App().Provide. All callbacks run on the main thread, in a later frame.
#pragma once

#include "Engine/Scene/Application.h"

// The error text of every service that this machine lacks.
inline constexpr const char* SERVICE_UNAVAILABLE = "unavailable";

template <class... Args, class... Values>
void AnswerLater(Handler<Args...> handler, Values... values)
{
    App().Post([=] { handler(values...); });
}
