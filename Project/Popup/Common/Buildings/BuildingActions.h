#pragma once

#include "Engine/Core/Ptr.h"
#include "Engine/Core/Ref.h"

class PopupBase;
struct TerritoryLandData;

// The five buttons of a building: build the next level, finish the construction now, shorten it, cancel it, or demolish
// the building.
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
    // Carries out `action` for the building on `land`. After a successful Build, Cancel or Destroy, closes `popup`. The
    // caller must first ask the player to confirm a construction that takes a month or more.
    virtual void OnBuildingAction(BuildingAction action, const Ptr<TerritoryLandData>& land, Ref<PopupBase> popup) = 0;

protected:
    ~IBuildingActions() = default;
};
