#pragma once

class Json;

// What a request has done may fulfil a quest that the player has taken. Then the counts beside Quests are asked anew.
void TellQuests(int headerID, const Json& reply);
