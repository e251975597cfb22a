#pragma once
// What the player can do to a quest, from the journal, at the peddler's or at the hell gate. Each asks the server,
// tells a refusal, and goes on to its end even if the popup closes meanwhile; the screens follow through the user's
// quest events.

#include "Engine/Core/Handler.h"
#include "Engine/Core/Ptr.h"

struct UserQuestData;

namespace QuestActions
{
using Quest = const Ptr<UserQuestData>&;

// A mission that calls the bandits up asks first.
void ConfirmAccept(Quest quest);
// A story that the player has not finished is played first, and takes the mission at its end.
void Accept(Quest quest);
void WatchAgain(Quest quest);
void GiveUp(Quest quest);
// `onRewarded` shows the rewards flying. When they have flown, the quests are loaded anew.
void TakeReward(Quest quest, Handler<> onRewarded);
} // namespace QuestActions
