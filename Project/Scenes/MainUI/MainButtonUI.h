#pragma once

#include "Project/Data/GLEnum/Application.h"
#include "Project/Data/GLEnum/MainScreen.h"
#include "Project/Data/GLEnum/Popups.h"
#include "Project/Scenes/MainUI/MainUIPart.h"

#include <set>

// The menu: a column of buttons at the right edge, in the order that the player has chosen for this kind of map.
class MainButtonUI : public MainUIPart
{
public:
    using Buttons = std::vector<GLEnum::MainButtonType>;

    // Empty for a scene that is no map.
    static Buttons DefaultButtons(GLEnum::SceneType sceneType);
    // The kind of menu that this scene has. The settings keep the player's order of buttons for each kind. `None` for
    // army bases, whose order isn't kept.
    static GLEnum::GameMenuMngPopupType MenuKindOf(GLEnum::SceneType sceneType);

    // Builds the scene's menu. If buttons are missing in the player's stored order, that order is deleted.
    void SetSceneType(GLEnum::SceneType sceneType);

    Handler<GLEnum::MainButtonType> m_OnClick;

private:
    void OnCreate() override;
    void MakeMainButton();
    void SetBtnIconActive(GLEnum::MainButtonType btnType, bool isActive);
    void ScrollToButton(GLEnum::MainButtonType btnType);

    Buttons m_Buttons;
    // The marked buttons. They keep their marks when the menu is built again.
    std::set<GLEnum::MainButtonType> m_Marked;
};
