#pragma once

#include "Project/Data/GLEnum/Lands.h"
#include "Project/Scenes/MainUI/MainUIPart.h"

struct TerritoryLandData;

// The ring of buttons over a tapped building. Each tab of the building's popup has a button. In a town, there is also a
// button to assign a hero to the building, and one to upgrade it if it hasn't reached its highest level. To open the
// ring:
//     MainUIManager::Inst().Part<BuildingMenuUI>()->ShowMenu(land)
class BuildingMenuUI : public MainUIPart
{
public:
    void ShowMenu(const Ptr<TerritoryLandData>& land);
    // Does nothing during the animation of the build button.
    void CloseMenu();
    bool HandleBackKey() override;

private:
    struct Item
    {
        Ref<SceneObject> object;
        Vec2 place;
    };

    void OnCreate() override;
    void OnHoldingChanged() override;

    Ptr<TerritoryLandData> Land() const;
    void AddItem(const std::string& name, Vec2 place, const std::string& icon, const std::string& caption,
                 Handler<> onTap);
    void AddTabItems();
    void ShowFace(std::string_view name, int64_t hiredID);
    Routine Unfold(bool opens);
    void Pose(float openness);

    GLEnum::BuildState CurrentBuildState() const;
    void DrawBuildButton();
    void UpdateBuildState();
    Routine Flip();

    void OnBuildClick();
    void OnDeployClick();
    void ClickMenuIndex(int tabIndex);

    GLEnum::TerritoryLandIndex m_LandIndex{};
    GLEnum::BuildState m_BuildState{};
    bool m_IsShow = false;
    float m_Openness = 0;
    RoutineHandle m_Unfolding;
    RoutineHandle m_Flipping;
    Ref<SceneObject> m_BuildingPanelObj;
    std::vector<Item> m_MenuItemList;
};
