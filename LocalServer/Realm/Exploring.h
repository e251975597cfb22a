// The party that explores from a shrine. Its heroes can belong to several lords. There is no list of them: each hero's
// `Post` says whether the hero is in the party.
#pragma once

#include "LocalServer/Turn.h"

namespace LocalServer
{
// Builds the request with which an invited lord joins the exploration with the hero `hiredID`, or declines if that is
// NONE.
Json ExplorerRequest(const Exploration& party, int64_t hiredID);

// Returns the shrine's party. The first call creates it.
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

// Makes this hero the party's leader. A former leader goes home. If the party had no leader, it gets the present level
// of the shrine's gate, and must wait for some time before it can set out.
void Lead(const Seat& shrine, Exploration& party, Hero& leader);
// Invites the lord by mail.
void InviteToExplore(const Seat& shrine, Exploration& party, Lord& guest);
void CloseInvitation(const Moment& moment, Exploration& party, int64_t lordID);
// The hero joins the party. Before the party sets out, the shrine's lord can still decide to leave the hero behind.
void Enlist(const Moment& moment, Exploration& party, Hero& member);
// The party begins to explore. Members who were not chosen go home.
void SetOut(const Moment& moment, Exploration& party);
// All heroes go home, and the party has to rest.
void Disband(const Moment& moment, Exploration& party);

// Makes `host`, a lord whom the server plays, invite `guest` to the party at the host's shrine. Returns the party, or
// null if the invitation isn't possible now.
Exploration* HostExploration(const Moment& moment, Lord& host, Lord& guest);
} // namespace LocalServer
