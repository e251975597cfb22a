#pragma once

#include "Engine/Core/Ptr.h"
#include "Engine/Core/Ref.h"

class PopupBase;
struct TerritoryLandData;

// The five buttons of a building: its next level, finish now, shorten, cancel, demolish.
enum class BuildingAction
{
    Build,
    Immediate,
    Reduce,
    Cancel,
    Destroy
};

// The scene in which the player builds is one of these, and a building's popup finds it by itself. In any other scene
// the five buttons do nothing.
class IBuildingActions
{
public:
    // The land is that of a standing building; the popup is closed by a start, a cancel or a demolition that succeeds.
    // The button's sound has been played, and a construction of a month or more has been confirmed.
    virtual void OnBuildingAction(BuildingAction action, const Ptr<TerritoryLandData>& land, Ref<PopupBase> popup) = 0;

protected:
    ~IBuildingActions() = default;
};
