#pragma once

#include "Engine/Core/Bytes.h"
#include "Engine/Data/Json.h"

namespace LocalServer
{
// What a test makes the server do to a request. The first three and the last take the place of the server's rule, which
// then does not run; the others let it run and spoil its reply on the way.
struct Fault
{
    // This object as the reply, packed like any other: {"LoginResCode": 15}.
    static Fault Answer(Json reply) { return {.reply = std::move(reply)}; }
    static Fault Refuse(int resCode, std::string message = "")
    {
        return Answer(Json::Object({{"ResCode", resCode}, {"ResMessage", std::move(message)}}));
    }
    // These very bytes as the body.
    static Fault Body(Bytes bytes) { return {.body = std::move(bytes)}; }
    // In seconds of the wall clock.
    static Fault Delay(float seconds) { return {.delay = seconds}; }
    // No answer before Server::Release.
    static Fault Hold() { return {.isHeld = true}; }
    // The body in so many pieces: the first at once, each further one at a Server::Release.
    static Fault Trickle(int pieces) { return {.pieces = pieces}; }
    // The connection closes after half the body, or before its first byte.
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
