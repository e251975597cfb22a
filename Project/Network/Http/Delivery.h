#pragma once

#include "Engine/Core/Event.h"

#include <vector>

namespace GLEnum
{
enum class QuestEndType : int;
}

// How a request is sent, and how it relates to the player's state. Each request in `HttpNetworkManager` sets only what
// differs from the defaults.
struct Delivery
{
    // How a request relates to the player's state, of which the client keeps a copy.
    enum class Role
    {
        // The request changes nothing that `News` requests read.
        Aside,
        // The request may change that state.
        Order,
        // The request only reads that state, often in the background. It waits while an order is pending. If an order
        // is sent before the reply arrives, the request is repeated. Otherwise the client might subtract the order's
        // price twice.
        News
    };

    bool isToChatServer = false;
    // The request waits until all earlier requests with this flag are answered.
    bool goesInTurn = false;
    // Runs before the callback if the server's reply was an error or unreadable, but not if there was no reply.
    Handler<> onServerError;
    Role role = Role::Order;
    // The reply contains the marches that have changed (ActionProtocolBase.h).
    bool bringsMarches = false;
    // The quest conditions that this request can help to meet. If the player has a quest with such a condition, the
    // client then asks for the number of finished quests. Leave this empty for requests that start a march or a timed
    // task.
    std::vector<GLEnum::QuestEndType> deeds;
};
