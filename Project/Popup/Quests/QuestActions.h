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

// Like `Accept`. But if the mission summons a hostile army, the player must agree first.
void ConfirmAccept(Quest quest);
// Accepts the mission. If it has a story that the player hasn't finished yet, plays the story first.
void Accept(Quest quest);
void WatchAgain(Quest quest);
void GiveUp(Quest quest);
void TakeReward(Quest quest, Handler<> onRewarded);
} // namespace QuestActions
