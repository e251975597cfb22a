// Sharing a link with friends in a social network. In the default implementation the service never starts.
#pragma once

#include "Engine/Device/Service.h"

class Sharing
{
public:
    // What the player shares. An empty `url` or `imageUrl` is left out.
    struct Link
    {
        std::string url;
        std::string title;
        std::string description;
        std::string imageUrl;
    };

    struct Outcome
    {
        bool isCancelled = false;
        std::string error;
    };

    virtual ~Sharing() = default;

    virtual bool IsSupported() const { return false; }
    // After `done`, IsStarted tells whether the service has started.
    virtual void Start(Handler<> done) { AnswerLater(done); }
    virtual bool IsStarted() const { return false; }
    // Tells the social network that the game is in use.
    virtual void LogActivation() {}
    // Opens the social network's own dialog.
    virtual void Share(const Link&, Handler<const Outcome&> done)
    {
        AnswerLater(done, Outcome{.error = SERVICE_UNAVAILABLE});
    }
};
