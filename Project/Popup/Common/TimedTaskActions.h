#pragma once

#include "Engine/Core/Handler.h"
#include "Engine/Core/Ptr.h"

struct TimedTask;

// What the player can do with a running construction, research, drill or healing. A construction is passed as the
// `TerritoryLandData` of its land.
//
// FinishNow, Shorten and Cancel ask the player for confirmation, send the request, and show a message if it fails.
// FinishNow doesn't ask if finishing is free. `onDone` is called after a success, when the holding is already up to
// date.
//
//     TimedTaskActions::Cancel(land, {popup, [popup] { popup->ClosePopup(); }});
//
// TimedTaskUI is the bar with these buttons.
namespace TimedTaskActions
{
// In diamonds, after the discount for this kind of task. 0 means free.
int64_t FinishPrice(const TimedTask& task);
int64_t ShortenPrice();
// Whether the player gets a button that shortens the task instead of one that finishes it. True while much time is
// left, but never for a healing.
bool OffersShorten(const TimedTask& task);
// True for every kind of task except a healing.
bool CanCancel(const TimedTask& task);

void FinishNow(const Ptr<TimedTask>& task, Handler<> onDone = {});
void Shorten(const Ptr<TimedTask>& task, Handler<> onDone = {});
void Cancel(const Ptr<TimedTask>& task, Handler<> onDone = {});
} // namespace TimedTaskActions
