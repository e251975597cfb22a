#pragma once

#include "Tests/Support/LoginTest.h"

// The game in play against the local server, for the test of a screen: SignInAs("veteran"), Open, Tap, Read.
class SignedInTest : public LoginTest
{
protected:
    // As a starting point, in its first scene.
    void SignInAs(const std::string& lord);
    // This hero of the current holding sets out alone.
    void SendOnTotalPatrol(int heroID);
};
