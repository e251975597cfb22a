#pragma once

#include "Engine/Core/Ptr.h"

#include <cstdint>

struct KingdomLandData;

// The player works on one holding at a time, the current one. These functions send a chain of requests behind the
// loading cover and then reload the scene that fits the holding. If a request fails, an alert is shown. Then the game
// asks the server for the current holding, and shows it.
struct HoldingSwitch
{
    // These two switch to the given holding. If that fails, they switch to the primary holding instead. If the server
    // refuses, for example because maintenance has begun, the player stays on the open map.
    static void RequestSetCurrentTerritory(int64_t territoryID);
    static void RequestSetCurrentArmyBase(int64_t territoryID);
    // Takes the player home from a holding where they can't stay, for example because it is lost. If the server
    // refuses, the player signs in again.
    static void GoToPrimary();
    // Called when the server has made an army base the current holding, but refuses to describe it. The player may
    // still see another place, but orders given there would be carried out in the base. So this shows an alert, and
    // then goes to the primary holding.
    static void LeaveArmyBase();
    // Called when a request has failed that reads the current holding, or that takes the player away from one where
    // they can't stay. If the server has refused it, for example because maintenance has begun, the open map may show
    // another holding than the one where the player's orders would be carried out. So the player signs in again.
    static void SignInIfRefused(int resCode);

    // These read the current holding from the server again.
    static void RequestTerritoryInfo();
    static void RequestArmyBaseInfo();
    static void RefreshCurrTerritoryInfo();
    // Reads the current holding, shows an alert that a report has arrived, and then reloads the current scene.
    static void RequestTerritoryInfoForReport();

    // Whether the player is on a map, no other scene is about to open, and no loading cover is shown.
    static bool IsMapAtRest();
    // Called for example after a failed request, since the server may have carried it out. Waits for `IsMapAtRest`,
    // reads the player's data from the server again, and goes to the holding that is now the current one.
    static void FollowServer();

    // Opens the kingdom's map at one of the player's lands. The holding on that land becomes the current one.
    static void RequestTerritoryKingdomMap(const Ptr<KingdomLandData>& targetLandData);
    // Opens the kingdom's map at any land. The current holding stays the same.
    static void RequestTargetKingdomMap(const Ptr<KingdomLandData>& targetLandData);

    // Called when the current holding no longer belongs to the player. Shows an alert that closes by itself after a few
    // seconds, then goes to the primary holding.
    static void ReturnBaseAlert();
    // For a player who has left the guild while in its army base. Shows an alert that stays until the player closes it,
    // then goes to the primary holding.
    static void TellOfLeaving();
    // Called when the player seems to have lost the current shrine: goes to the primary holding. If the current holding
    // is no shrine, nothing happens.
    static void LeaveLostShrine();
};
