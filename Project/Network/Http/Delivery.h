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
        // The request doesn't change that state, and doesn't wait for requests that change it.
        Aside,
        // The request may change that state.
        Order,
        // The request only reads that state. It waits for pending `Order` requests, but only for a few seconds. If an
        // `Order` request is sent before the reply arrives, the reply may be out of date, so the `News` request is
        // repeated. Otherwise a price could be subtracted twice: by the server in the `News` reply, and again by the
        // client, because some `Order` replies don't contain the new count.
        News
    };

    // Set this only if the request reads and changes nothing, so that the server may get it twice. A far server then
    // answers sooner (see HttpRequest). `Role::News` implies this.
    bool mayArriveTwice = false;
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
