// The locals. They act only by errands, so the rules need not know who asks.
#pragma once

#include "LocalServer/Turn.h"

namespace LocalServer
{
// The lord will make this request from this holding at this time. A refusal is logged as a warning. Another lord whom
// it names goes into it under the name that he has by then.
void SendOnErrand(const Seat& seat, DateTime time, int protocolID, Json request, int64_t namedID = NONE);

// What that request says of a march without a load. Its first hero would govern what it wins.
Json MarchRequest(KingdomActionType type, Place target, const std::vector<int64_t>& hiredIDs);

struct Answer
{
    int protocolID = 0;
    Json request;
};

// Puts a question to a lord. A player answers for himself; of the locals, the friendly say yes after a moment, the
// proud no, and the silent nothing.
void Ask(const Seat& asked, const Answer& yes, const Answer& no, double thinkingSeconds = 10);
// He no longer thinks about it.
void TakeBackQuestion(const Moment& moment, int64_t askedLordID, const Answer& yes, const Answer& no);

// A beginner has become a real lord: the neighbours send a letter, a caravan and their invitations.
void GreetNewcomer(const Seat& seat);
// He has founded a guild: two lords apply, one guild offers an alliance, and another demands that it be its vassal.
void GreetFounder(const Seat& seat);
// A player has signed in. On the first time of a day, friendly neighbours send caravans. Unless he is shielded, one
// also helps and a rival attacks, the lord of a shrine invites him to explore, and the Yellow Turbans march on his own
// shrines.
void CallOn(const Seat& seat);
} // namespace LocalServer
