#pragma once

#include "Engine/Core/Ptr.h"
#include "Engine/Scene/SceneObject.h"

class TouchArea;
struct WorldData;
struct WorldKingdomData;

// The tiles of one page of a world, and its capital. A tap on a tile enters that kingdom.
class WorldUI : public Component
{
public:
    void ResetLandUI(const Ptr<WorldData>& world, int64_t firstAddress, bool showsCapital);

    // GetLandObject and GetCapitalObject return null if there is no such object on this page.
    Ref<SceneObject> GetLandObject(int64_t kingdomID) const;
    Ref<SceneObject> GetCapitalObject() const;
    Ref<SceneObject> GetEndObject(bool isLast) const { return (isLast ? m_Tiles.back() : m_Tiles.front()).object; }

private:
    struct Tile
    {
        Ref<SceneObject> object;
        Ptr<WorldKingdomData> kingdom;
    };

    void OnCreate() override;
    // Fades out the plaques that the buttons of the main display would partly cover.
    void OnUpdate() override;
    void UpdateLandUI();
    void InitLandUI(const Tile& tile) const;
    void SetBaseUIData() const;

    Ptr<WorldData> m_WorldData;
    std::vector<Tile> m_Tiles;
    // The plaques of all tiles, followed by the plaque of the capital.
    std::vector<Ref<SceneObject>> m_Plaques;
    Ref<TouchArea> m_CapitalTouch;
};
