#pragma once

#include "Tests/Support/LoginTest.h"

// For tests of a screen in the whole game, signed in to the local server: SignInAs("veteran"), Open, Tap, Read.
class SignedInTest : public LoginTest
{
protected:
    // Signs in as a new lord from this starting point, a file of LocalServer/Data/Lords, and waits for the first scene.
    void SignInAs(const std::string& lord);
    // Makes these heroes the only visitors of the current holding's Tavern until tomorrow.
    void InviteToTavern(const std::vector<int>& heroIDs);
    // Sends this hero of the current holding out alone, on a march of type TotalExploration.
    void SendOnTotalPatrol(int heroID);
};
