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
    // How a request relates to the player's state, of which the client keeps a copy. A request that changes anything on
    // the server must be an `Order`, since all others may arrive twice. Chat messages are the only exception (`Aside`).
    enum class Role
    {
        // The request reads something else, such as a ranking. It doesn't wait for other requests, nor they for it.
        Aside,
        // The request may change that state. This is the default, so some requests that only read are orders too.
        Order,
        // The request only reads that state. It is sent at once, since the player waits for the reply. `News` requests
        // treat it like an `Order`. Otherwise an older `News` reply could replace what this request has read.
        Load,
        // The request only reads that state. It waits for pending `Order` requests, but only for a few seconds. If an
        // `Order` request is sent before the reply arrives, the reply may be out of date, so the `News` request is
        // repeated. Otherwise a price could be subtracted twice: by the server in the `News` reply, and again by the
        // client, because some `Order` replies don't contain the new count.
        News
    };

    // Whether nobody gains or loses anything if the server gets the request twice (see HttpRequest). False for requests
    // to the chat server, since a chat message must not appear twice.
    bool MayArriveTwice() const { return role != Role::Order && !isToChatServer; }

    bool isToChatServer = false;
    // The request waits until all earlier requests with this flag are answered.
    bool goesInTurn = false;
    // Runs before the callback if the reply is unreadable or contains an error code. Doesn't run after an HTTP error or
    // if there is no reply.
    Handler<> onServerError;
    Role role = Role::Order;
    // The reply contains the marches that have changed (ActionProtocolBase.h).
    bool bringsMarches = false;
    // The quest conditions that this request may fulfil. If one of the player's quests has such a condition, the client
    // then asks the server how many quests are finished. Leave this empty if the request only starts a march or a timed
    // task, since that fulfils no condition yet.
    std::vector<GLEnum::QuestEndType> deeds;
};
