#pragma once

#include "Engine/Core/Ptr.h"
#include "Engine/Scene/SceneObject.h"

class TerritoryData;
class View;
struct TerritoryLandData;

// A place on the map of the shrine. It shows the building that stands there, or an ornament. The object's name must be
// the index of the land, such as "Land01".
class ShrineLandUI : public Component
{
public:
    // Shows the building in the "BuildingSprite" and the "NameLabel" of `view`.
    static void ShowHall(const View& view, const TerritoryLandData& land);

    // The building's effects are its smoke and lights.
    void EnableBuildingEffects();
    void DisableBuildingEffects();

    Ptr<TerritoryData> m_TerritoryData;

private:
    void OnCreate() override;

    // Returns null if there is no building. Don't store the result in a member, since a refresh of the holding replaces
    // the land's record.
    Ptr<TerritoryLandData> BuiltLand() const;
    void Draw();
    void OnClick();
};
