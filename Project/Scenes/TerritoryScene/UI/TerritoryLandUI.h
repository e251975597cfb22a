#pragma once

#include "Engine/Core/Ptr.h"
#include "Engine/Scene/SceneObject.h"

class Sprite;
class TerritoryData;
class UnderConstructionUI;
struct BuildingData;
struct TerritoryLandData;

// One land of the town. It follows its record by itself: the ground, the building with its name and marks, the scaffold
// while it grows, and its fall.
class TerritoryLandUI : public Component
{
public:
    // Only a free land of the building's kind takes it, and shows it blinking.
    void SetSelectedBuilding(const Ptr<BuildingData>& building);
    const Ptr<BuildingData>& SelectedBuilding() const { return m_SelectedBuilding; }
    // The building answers a tap.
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
