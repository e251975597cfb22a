#pragma once

#include "Engine/Core/Event.h"

#include <vector>

namespace GLEnum
{
enum class QuestEndType : int;
}

// What kind a request is and how it goes out, where that differs from the rest. Its operation says so.
struct Delivery
{
    // What a request has to do with that which the client knows of the player.
    enum class Role
    {
        // It goes on beside the rest, and changes nothing that the news tell.
        Aside,
        // It may change it.
        Order,
        // It only looks for what is new, which the game also does by itself while the player goes on. It stands back
        // while an order is under way: not every reply tells what the order has cost, so the client takes that off by
        // itself, and must not do so twice. If an order has left by the time of its own reply, or later news have been
        // read, that is old, and it asks anew.
        News
    };

    bool isToChatServer = false;
    // It waits until the earlier ones that go in turn are answered.
    bool goesInTurn = false;
    // Runs before the callback when the server has answered with an error or with nonsense, but not when no answer
    // came.
    Handler<> onServerError;
    Role role = Role::Order;
    // Its reply brings the marches that have changed (ActionProtocolBase.h).
    bool bringsMarches = false;
    // What it does, unless it is refused, for the quests that the player has taken. One may be fulfilled, so the counts
    // beside Quests are asked anew. Marches and works tell by themselves when they have ended.
    std::vector<GLEnum::QuestEndType> deeds;
};
