#pragma once

#include "Engine/Core/Bytes.h"
#include "Engine/Data/Json.h"

namespace LocalServer
{
// An error that a test causes when the server replies to a request. With `Answer`, `Refuse`, `Body` and `Status`, the
// server doesn't carry out the request. With the others, the server carries it out, but the reply is late, incomplete
// or missing.
struct Fault
{
    // Replies with this object, such as {"LoginResCode": 15}, packed like any other reply.
    static Fault Answer(Json reply) { return {.reply = std::move(reply)}; }
    static Fault Refuse(int resCode, std::string message = "")
    {
        return Answer(Json::Object({{"ResCode", resCode}, {"ResMessage", std::move(message)}}));
    }
    // Replies with exactly these bytes as the body.
    static Fault Body(Bytes bytes) { return {.body = std::move(bytes)}; }
    // Waits this many seconds of real time before the server carries out the request.
    static Fault Delay(float seconds) { return {.delay = seconds}; }
    // Doesn't carry out the request before the next `Server::Release`.
    static Fault Hold() { return {.isHeld = true}; }
    // Sends the body in this many pieces: the first at once, and each further one at a `Server::Release`.
    static Fault Trickle(int pieces) { return {.pieces = pieces}; }
    // Closes the connection after half of the body. `Drop` closes it before the first byte.
    static Fault Cut() { return {.sentShare = 0.5f}; }
    static Fault Drop() { return {.sentShare = 0}; }
    static Fault Status(int httpStatus) { return {.status = httpStatus}; }

    std::optional<Json> reply;
    std::optional<Bytes> body;
    int status = 0;
    float delay = 0;
    bool isHeld = false;
    int pieces = 1;
    float sentShare = 1;
};
} // namespace LocalServer
