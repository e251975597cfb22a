#pragma once

#include "Engine/Scene/Component.h"
#include "Project/Global/Managers/SlowAnswer.h"

// Lists the player's friends on Facebook, and invites them to the game. So far only tests use this class.
class IFacebookManager
{
public:
    // Receives whether the call has succeeded. If it hasn't, the text is the error.
    using CallBack = Handler<bool, const std::string&>;

    virtual ~IFacebookManager() = default;

    virtual bool IsInitiated() const = 0;
    virtual bool IsLoggedIn() const = 0;
    virtual std::string FacebookID() const = 0;
    virtual void Init() = 0;
    virtual void Login(CallBack callBack) = 0;
    virtual void Logout() = 0;
    virtual void FriendsList(CallBack callBack) = 0;
    virtual void InviteFriends(const std::string& title, const std::string& message, int maxRecipients,
                               const std::vector<int64_t>& excludeIDList, CallBack callBack) = 0;
};

// Refuses everything, after a moment.
class DummyFacebookManager : public Component, public IFacebookManager
{
public:
    bool IsInitiated() const override { return false; }
    bool IsLoggedIn() const override { return false; }
    std::string FacebookID() const override { return ""; }
    void Init() override {}
    void Login(CallBack callBack) override { Refuse(callBack); }
    void Logout() override {}
    void FriendsList(CallBack callBack) override { Refuse(callBack); }
    void InviteFriends(const std::string&, const std::string&, int, const std::vector<int64_t>&,
                       CallBack callBack) override
    {
        Refuse(callBack);
    }

private:
    void Refuse(const CallBack& callBack)
    {
        AnswerSlowly(this, callBack, false,
                     std::string("The facebook features are not supported in DummyFacebookManager."));
    }
};
