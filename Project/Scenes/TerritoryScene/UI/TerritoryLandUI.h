#pragma once

#include "Engine/Core/Ptr.h"
#include "Engine/Scene/SceneObject.h"

class Sprite;
class TerritoryData;
class UnderConstructionUI;
struct BuildingData;
struct TerritoryLandData;

// Shows one land of the town: the ground, the building with its name and marks, the scaffold during a construction, and
// the demolition. It redraws itself when the land's data changes.
class TerritoryLandUI : public Component
{
public:
    // Shows a blinking preview of the building if the land is free and suits it. Null ends the preview.
    void SetSelectedBuilding(const Ptr<BuildingData>& building);
    const Ptr<BuildingData>& SelectedBuilding() const { return m_SelectedBuilding; }
    // Animates the building after a tap.
    void Bounce();

    Ptr<TerritoryData> m_TerritoryData;
    Ptr<TerritoryLandData> m_LandData;

private:
    struct Look
    {
        const BuildingData* building = nullptr;
        int level = 0;
        bool isRunning = false;

        bool operator==(const Look&) const = default;
    };

    void OnCreate() override;
    void OnUpdate() override;

    void DrawBuilding();
    void DrawMarks();
    void RaiseScaffold();
    void RemoveScaffold();
    void ShowBuildingEffects(bool isShown);
    Routine BlinkPreview();

    std::optional<Look> m_Drawn;
    Ptr<BuildingData> m_SelectedBuilding;
    RoutineHandle m_Blinking;
    Ref<Sprite> m_LandDecoSprite;
    Ref<SceneObject> m_BuildingParentObj;
    Ref<Sprite> m_BuildingSprite;
    Ref<UnderConstructionUI> m_UnderConstUI;
};
