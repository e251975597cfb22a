#pragma once

#include "Engine/Core/Ptr.h"
#include "Engine/Scene/SceneObject.h"

class TerritoryData;
class View;
struct TerritoryLandData;

// One court of the shrine; its object is named for its land's index. It shows the hall that stands there, with its name
// and its mark, and opens its menu. A court without a hall shows its ornament.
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

    // None without a hall. A refresh of the holding makes its records anew, so this one isn't kept.
    Ptr<TerritoryLandData> BuiltLand() const;
    void Draw();
    void OnClick();
};
