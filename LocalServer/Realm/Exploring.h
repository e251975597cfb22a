// A shrine's exploration party: it gathers behind a leader, explores, gets its reward by mail, and rests. A hero is in
// the party while the hero's post is this exploration.
#pragma once

#include "LocalServer/Turn.h"

namespace LocalServer
{
// The request that answers an invitation. It declines if `hiredID` is NONE.
Json ExplorerRequest(const Exploration& party, int64_t hiredID);

// A shrine has only one party. Its record is made when it is first asked for.
Exploration& PartyOf(const Seat& shrine);
// Whether the party still has to rest, because its last exploration ended or was called off a short while ago.
bool IsResting(const Moment& moment, const Exploration& party);
// How many heroes the leader may take along.
int PlacesOf(const Book& book, const Exploration& party);
// `MembersOf`: all heroes who have joined the party, without its leader. `ChosenOf`: those of them who will go.
std::vector<Hero*> MembersOf(const Moment& moment, const Exploration& party);
std::vector<Hero*> ChosenOf(const Moment& moment, const Exploration& party);
// The hero whom this lord has sent to the party, or null. A lord sends at most one.
Hero* HeroLentBy(const Moment& moment, const Exploration& party, int64_t lordID);

// Whether the hero has no post, governs no holding, and has hit points left.
bool IsFreeToExplore(const Moment& moment, const Hero& hero);
// The first hero of this holding who is free to explore and leads no units, or null.
Hero* VolunteerOf(const Seat& seat);

// Makes this hero the party's leader. A former leader goes home. The first leader also determines the party's level,
// and starts the waiting time before the party can set out.
void Lead(const Seat& shrine, Exploration& party, Hero& leader);
// Invites the lord by mail. If the server plays this lord, `Ask` schedules the answer.
void InviteToExplore(const Seat& shrine, Exploration& party, Lord& guest);
void CloseInvitation(const Moment& moment, Exploration& party, int64_t lordID);
// The hero joins the party, and is chosen to go along until the leader decides otherwise.
void Enlist(const Moment& moment, Exploration& party, Hero& member);
// The party begins to explore. Members who were not chosen go home.
void SetOut(const Moment& moment, Exploration& party);
// All heroes go home, and the party has to rest.
void Disband(const Moment& moment, Exploration& party);

// Makes the local `host` invite `guest` to the party at the host's shrine, and returns the party. Returns null if the
// host has no shrine or no free leader, or if the party is exploring, rests, or has a hero of this guest already.
Exploration* HostExploration(const Moment& moment, Lord& host, Lord& guest);
} // namespace LocalServer
