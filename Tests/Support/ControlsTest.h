#pragma once

#include "Engine/Input/Input.h"
#include "Engine/Scene/Camera.h"
#include "Programs/Support/Player.h"
#include "Tests/Support/AppTest.h"

// For tests of what is touched: a player, and a finger for what no player's act spells out. Each call takes a frame.
class ControlsTest : public AppTest
{
protected:
    static Input& TheInput() { return App().Single<Input>(); }

    // At points of the interface.
    void Down(Vec2 point) { TheInput().FingerDown(Camera::ViewOf().WorldToScreen(point)), Step(); }
    void MoveTo(Vec2 point) { TheInput().FingerMove(Camera::ViewOf().WorldToScreen(point)), Step(); }
    void Up() { TheInput().FingerUp(), Step(); }
    void Tap(Vec2 point) { Down(point), Up(); }

    // Why the act can't be done; "" when it can.
    static std::string FailureOf(const std::function<void()>& act)
    {
        try
        {
            act();
            return "";
        }
        catch (const Player::Failure& failure)
        {
            return failure.what();
        }
    }

    Player m_Player;
};

MATCHER_P(IsAt, point, "")
{
    *result_listener << "which is (" << arg.x << ", " << arg.y << ")";
    return (arg - point).Length() < 0.05f;
}
