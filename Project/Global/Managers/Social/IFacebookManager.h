#pragma once

#include "Engine/Scene/Component.h"

// Friends and invitations, for an edition that has them.
class IFacebookManager
{
public:
    // Whether it was done, and a text.
    using CallBack = Handler<bool, const std::string&>;

    virtual ~IFacebookManager() = default;

    virtual std::string FacebookID() const = 0;
    virtual void Init() = 0;
    virtual void Login(CallBack callBack) = 0;
    virtual void Logout() = 0;
};

// Refuses everything, after a moment.
class DummyFacebookManager : public Component, public IFacebookManager
{
public:
    static constexpr float RESPONSE_DELAY_TIME = 0.5f;

    std::string FacebookID() const override { return ""; }
    void Init() override {}
    void Login(CallBack callBack) override { StartRoutine(Refuse(callBack)); }
    void Logout() override {}

private:
    static Routine Refuse(CallBack callBack)
    {
        co_await Seconds(RESPONSE_DELAY_TIME);
        callBack.CallIfAlive(false, "The facebook features are not supported in DummyFacebookManager.");
    }
};
