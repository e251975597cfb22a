#pragma once

#include "Engine/Core/Ptr.h"
#include "Engine/Core/Ref.h"

class PopupBase;
struct TerritoryLandData;

// The five buttons of a building: build the next level, finish now, shorten, cancel, demolish.
enum class BuildingAction
{
    Build,
    Immediate,
    Reduce,
    Cancel,
    Destroy
};

// Implemented by the scene in which the player can build. A building's popup passes the taps on its five buttons to the
// current scene. In a scene that doesn't implement this class, the buttons do nothing.
class IBuildingActions
{
public:
    // Closes `popup` after a successful Build, Cancel or Destroy. Before the call, the caller plays the button's sound,
    // and asks the player to confirm a construction of a month or more.
    virtual void OnBuildingAction(BuildingAction action, const Ptr<TerritoryLandData>& land, Ref<PopupBase> popup) = 0;

protected:
    ~IBuildingActions() = default;
};
