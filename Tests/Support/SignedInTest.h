#pragma once

#include "Tests/Support/LoginTest.h"

// The game in play against the local server, for the test of a screen: SignInAs("veteran"), Open, Tap, Read.
class SignedInTest : public LoginTest
{
protected:
    // As a starting point, in its first scene.
    void SignInAs(const std::string& lord);
    // These heroes, and no others, visit the Tavern of the current holding until tomorrow.
    void InviteToTavern(const std::vector<int>& heroIDs);
    // This hero of the current holding sets out alone.
    void SendOnTotalPatrol(int heroID);
};
