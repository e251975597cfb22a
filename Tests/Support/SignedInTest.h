#pragma once

#include "Tests/Support/LoginTest.h"

// For tests with a player who is signed in to the local server. They begin with `SignInAs`.
class SignedInTest : public LoginTest
{
protected:
    // Signs in, and waits for the first scene. `lord` names a file in LocalServer/Data/Lords, the starting point of a
    // new player.
    void SignInAs(const std::string& lord);
    // Makes these heroes the only visitors of the current holding's Tavern until tomorrow.
    void InviteToTavern(const std::vector<int>& heroIDs);
    // Sends one hero of the current holding on a march of type TotalExploration.
    void SendOnTotalPatrol(int heroID);
};
