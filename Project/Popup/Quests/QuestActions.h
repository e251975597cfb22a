#pragma once
// What the player can do with a quest in the journal, at the peddler or at the hell gate. Each function sends a request
// and tells the player about a refusal, even if the popup closes meanwhile. The functions redraw no popup: the popups
// listen to the user's quest events.

#include "Engine/Core/Handler.h"
#include "Engine/Core/Ptr.h"

struct UserQuestData;

namespace QuestActions
{
using Quest = const Ptr<UserQuestData>&;

// Like `Accept`, but asks the player first if the mission summons a hostile army.
void ConfirmAccept(Quest quest);
// If the mission has a story that the player has not finished, plays the story, which accepts the mission at its end.
void Accept(Quest quest);
void WatchAgain(Quest quest);
void GiveUp(Quest quest);
// `onRewarded` starts the animation of the rewards. When that is over, the quests are read again.
void TakeReward(Quest quest, Handler<> onRewarded);
} // namespace QuestActions
