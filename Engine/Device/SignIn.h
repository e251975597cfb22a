// Accounts that players hold with others than the game. Here there are none: every attempt answers "unavailable".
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

    // Prepares a provider, and answers whether it could and the error text.
    virtual void Start(SignInProvider, Handler<bool, const std::string&> done)
    {
        AnswerLater(done, false, std::string(SERVICE_UNAVAILABLE));
    }

    // Asked while signed in, it fetches a fresh token.
    virtual void Authenticate(SignInProvider, Handler<const SignInResult&> done)
    {
        AnswerLater(done, SignInResult{.error = SERVICE_UNAVAILABLE});
    }

    virtual bool IsSignedIn(SignInProvider) const { return false; }
    // The error text, when the provider keeps the player signed in.
    virtual std::string SignOut(SignInProvider) { return {}; }
    // Answers "" when the provider does not tell.
    virtual void AskEmail(SignInProvider, Handler<const std::string&> done) { AnswerLater(done, std::string()); }
};
