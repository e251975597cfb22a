// A shrine's party: it gathers behind a leader, explores, is rewarded by mail, and rests. Who is in it is told by the
// heroes' posts.
#pragma once

#include "LocalServer/Turn.h"

namespace LocalServer
{
// What that request says of an invitation. Without a hero it declines.
Json ExplorerRequest(const Exploration& party, int64_t hiredID);

// A shrine has one party, from the first look at its gate on.
Exploration& PartyOf(const Seat& shrine);
// After an exploration, and after one that was called off.
bool IsResting(const Moment& moment, const Exploration& party);
// How many may go beside the leader.
int PlacesOf(const Book& book, const Exploration& party);
// All who have come but the leader; those of them who will go.
std::vector<Hero*> MembersOf(const Moment& moment, const Exploration& party);
std::vector<Hero*> ChosenOf(const Moment& moment, const Exploration& party);
// A lord lends one hero. None while he has not.
Hero* HeroLentBy(const Moment& moment, const Exploration& party, int64_t lordID);

// Without a post or an office, and on his feet.
bool IsFreeToExplore(const Moment& moment, const Hero& hero);
// The first of the lord's heroes at this holding who is, and who leads no units.
Hero* VolunteerOf(const Seat& seat);

// The former leader goes home. The first one fixes the level, and begins the wait before the start.
void Lead(const Seat& shrine, Exploration& party, Hero& leader);
// By mail. A local answers by his temper.
void InviteToExplore(const Seat& shrine, Exploration& party, Lord& guest);
void CloseInvitation(const Moment& moment, Exploration& party, int64_t lordID);
// He has come, and will go unless the leader chooses otherwise.
void Enlist(const Moment& moment, Exploration& party, Hero& member);
// Those who were not chosen go home.
void SetOut(const Moment& moment, Exploration& party);
// All go home, and the rest begins.
void Disband(const Moment& moment, Exploration& party);

// A local invites a guest to his shrine's party, which he forms if need be. None when he has no shrine or no leader, or
// when the party is out, rests or has this guest already.
Exploration* HostExploration(const Moment& moment, Lord& host, Lord& guest);
} // namespace LocalServer
