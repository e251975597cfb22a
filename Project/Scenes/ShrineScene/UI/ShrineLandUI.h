#pragma once

#include "Engine/Core/Ptr.h"
#include "Engine/Scene/SceneObject.h"

class TerritoryData;
class View;
struct TerritoryLandData;

// One court of the shrine; its object is named after its land's index. It shows the hall that stands there, with its
// name and its mark, and a tap opens the hall's menu. A court without a hall shows an ornament.
class ShrineLandUI : public Component
{
public:
    // Fills a "BuildingSprite" and a "NameLabel".
    static void ShowHall(const View& view, const TerritoryLandData& land);

    // The smoke and lights of its hall, which are on at first.
    void EnableBuildingEffects();
    void DisableBuildingEffects();

    Ptr<TerritoryData> m_TerritoryData;

private:
    void OnCreate() override;

    // Null if the court has no hall. Not stored, since a refresh of the holding replaces its records.
    Ptr<TerritoryLandData> BuiltLand() const;
    void Draw();
    void OnClick();
};
