#pragma once

#include "Engine/Core/Handler.h"
#include "Engine/Core/Ptr.h"

struct TimedTask;

// What the player can do about a running construction (its land), research, drill or healing. Each is whole: the
// question, the diamonds, the request and its refusals. `onDone` follows a success, when the holding has changed.
//
//     TimedTaskActions::Cancel(land, {popup, [popup] { popup->ClosePopup(); }});
//
// TimedTaskUI is the bar with these buttons.
namespace TimedTaskActions
{
// After the discount of its kind; 0 is free.
int64_t FinishPrice(const TimedTask& task);
int64_t ShortenPrice();
// A long wait is not bought out, only shortened. A healing is always bought out.
bool OffersShorten(const TimedTask& task);
// Every kind but a healing.
bool CanCancel(const TimedTask& task);

void FinishNow(const Ptr<TimedTask>& task, Handler<> onDone = {});
void Shorten(const Ptr<TimedTask>& task, Handler<> onDone = {});
void Cancel(const Ptr<TimedTask>& task, Handler<> onDone = {});
} // namespace TimedTaskActions
