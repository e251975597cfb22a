// Signing in with an account at another company. The default implementation has no such accounts: every attempt fails
// with "unavailable".
#pragma once

#include "Engine/Core/NamedEnum.h"
#include "Engine/Device/Service.h"

NAMED_ENUM(SignInProvider, GooglePlay, Facebook, GameCenter, Apple);

struct SignInResult
{
    bool success = false;
    std::string error;
    std::string userID;
    // What the game server checks: an authorisation code, an access token or a refresh token.
    std::string token;
    // Game Center only.
    std::string legacyID;
    // Facebook only: what the player lets the game see.
    std::vector<std::string> permissions;
    // Apple only.
    std::string identityToken;
    std::string authorizationCode;
};

class SignIn
{
public:
    virtual ~SignIn() = default;

    // Prepares a provider. `done` gets whether that succeeded, and the error text.
    virtual void Start(SignInProvider, Handler<bool, const std::string&> done)
    {
        AnswerLater(done, false, std::string(SERVICE_UNAVAILABLE));
    }

    // Signs the player in. If the player is signed in already, gets a new token.
    virtual void Authenticate(SignInProvider, Handler<const SignInResult&> done)
    {
        AnswerLater(done, SignInResult{.error = SERVICE_UNAVAILABLE});
    }

    virtual bool IsSignedIn(SignInProvider) const { return false; }
    // Returns the error text if signing out has failed, or else "".
    virtual std::string SignOut(SignInProvider) { return {}; }
    // `done` gets the player's email address, or "" if the provider doesn't reveal it.
    virtual void AskEmail(SignInProvider, Handler<const std::string&> done) { AnswerLater(done, std::string()); }
};
