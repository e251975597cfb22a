#pragma once

#include "Engine/Core/Ptr.h"

#include <cstdint>

struct KingdomLandData;

// The player works on one holding at a time. Each of these is a chain of requests behind the loading cover that ends in
// the fitting scene, entered anew; a failure is told, and then he sees the holding where he is.
struct HoldingSwitch
{
    // A holding that the server refuses leads to the primary one.
    static void RequestSetCurrentTerritory(int64_t territoryID);
    static void RequestSetCurrentArmyBase(int64_t territoryID);
    static void GoToPrimary();

    // These read the current holding again.
    static void RequestTerritoryInfo();
    static void RequestArmyBaseInfo();
    static void RefreshCurrTerritoryInfo();
    // It tells that a report has come, and stays in the current type of scene.
    static void RequestTerritoryInfoForReport();

    // The player is on a map, and nothing else is under way.
    static bool IsMapAtRest();
    // After an exchange that failed. What it has changed, and in which holding it has the player, only the server
    // knows: his account, his holding, his quests, his guild and the list of his lands are read again while the screens
    // stay open, and if he is in another holding, he goes there. This waits for a map at rest, so many failures end in
    // one reading.
    static void FollowServer();

    // The kingdom's map around an own land, whose holding becomes the current one.
    static void RequestTerritoryKingdomMap(const Ptr<KingdomLandData>& targetLandData);
    // The same around any land; the current holding stays.
    static void RequestTargetKingdomMap(const Ptr<KingdomLandData>& targetLandData);

    // The current holding is no longer the player's: he is told, and goes to the primary one.
    static void ReturnBaseAlert();
    // The same for who has left his guild in its army base; this one waits until he has read it.
    static void TellOfLeaving();
    // After a refusal that says so. In any other holding nothing happens.
    static void LeaveLostShrine();
};
