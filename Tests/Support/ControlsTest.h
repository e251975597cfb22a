#pragma once

#include "Engine/Input/Input.h"
#include "Engine/Scene/Camera.h"
#include "Programs/Support/Player.h"
#include "Tests/Support/AppTest.h"

// For tests of touch input. `Down`, `MoveTo` and `Up` make touches that `Player` can't make.
class ControlsTest : public AppTest
{
protected:
    static Input& TheInput() { return App().Single<Input>(); }

    // Points are in interface units. `Down`, `MoveTo` and `Up` step one frame each.
    void Down(Vec2 point) { TheInput().FingerDown(Camera::ViewOf().WorldToScreen(point)), Step(); }
    void MoveTo(Vec2 point) { TheInput().FingerMove(Camera::ViewOf().WorldToScreen(point)), Step(); }
    void Up() { TheInput().FingerUp(), Step(); }
    void Tap(Vec2 point) { Down(point), Up(); }

    // The message of the `Player::Failure` that the act throws, or "" if it succeeds.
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
