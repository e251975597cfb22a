#pragma once

#include "Engine/Core/Ptr.h"
#include "Engine/Scene/SceneObject.h"
#include "Project/Data/GLEnum/Lands.h"

class TerritoryData;
class TerritoryLandUI;
struct BuildingData;

// The lands of the town. Each child of "LandUI" is named after its land's index.
class TerritoryUI : public Component
{
public:
    Ref<SceneObject> GetLandObject(GLEnum::TerritoryLandIndex index) const;
    // Shows a preview of the building on the free lands that suit it, until the next tap on any land. Null ends the
    // preview.
    void SetSelectedBuilding(const Ptr<BuildingData>& building);

    Ptr<TerritoryData> m_TerritoryData;

private:
    void OnCreate() override;
    void OnLandClick(Ref<TerritoryLandUI> slot);

    std::vector<Ref<TerritoryLandUI>> m_Lands;
};
