// The locals are lords whom the server plays. They act through errands, which are requests like those of a player. So
// the same rules serve both.
#pragma once

#include "LocalServer/Turn.h"

namespace LocalServer
{
// Makes the lord send this request from this holding at this time. If the request is refused, a warning is logged. If
// `namedID` is set, the request gets the name of that lord as its "NickName".
void SendOnErrand(const Seat& seat, DateTime time, int protocolID, Json request, int64_t namedID = NONE);

// Returns a KINGDOM_ACTION_START request. If the march gains a town or a shrine, the first hero becomes its governor.
Json MarchRequest(KingdomActionType type, Place target, const std::vector<int64_t>& hiredIDs);

struct Answer
{
    int protocolID = 0;
    Json request;
};

// Schedules the lord's answer to a question if the server plays this lord. A friendly lord answers `yes`, a proud lord
// answers `no`, and a silent lord doesn't answer.
void Ask(const Seat& asked, const Answer& yes, const Answer& no, double thinkingSeconds = 10);
// Cancels the answer that `Ask` has scheduled.
void TakeBackQuestion(const Moment& moment, int64_t askedLordID, const Answer& yes, const Answer& no);

// Call it when a beginner has become a real lord (`Lord::IsReal`). The neighbours send a letter, a caravan, and
// invitations to their family and guild.
void GreetNewcomer(const Seat& seat);
// Call it when a lord has founded a guild. Two lords apply to join, one guild offers an alliance, and another demands
// that the new guild become its vassal.
void GreetFounder(const Seat& seat);
// Call it when a player has signed in. Once a day, friendly neighbours then send caravans and support, and enemies may
// attack.
void CallOn(const Seat& seat);
} // namespace LocalServer
