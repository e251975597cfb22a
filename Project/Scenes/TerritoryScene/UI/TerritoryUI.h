#pragma once

#include "Engine/Core/Ptr.h"
#include "Engine/Scene/SceneObject.h"
#include "Project/Data/GLEnum/Lands.h"

class TerritoryData;
class TerritoryLandUI;
struct BuildingData;

// The lands of the town: each child of "LandUI" is named for its index.
class TerritoryUI : public Component
{
public:
    Ref<SceneObject> GetLandObject(GLEnum::TerritoryLandIndex index) const;
    // The free lands that suit it show it until the next tap on any land. None ends that.
    void SetSelectedBuilding(const Ptr<BuildingData>& building);

    Ptr<TerritoryData> m_TerritoryData;

private:
    void OnCreate() override;
    void OnLandClick(Ref<TerritoryLandUI> slot);

    std::vector<Ref<TerritoryLandUI>> m_Lands;
};
