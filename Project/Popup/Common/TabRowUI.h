#pragma once

#include "Engine/Scene/SceneObject.h"
#include "Project/Data/GLStruct.h"

#include <limits>

// The tabs "TabButtons/Btn00", "Btn01", ... below this object. At a tap on a tab that isn't active, the row only calls
// its owner, which can then call SetActiveTab. Tab 0 is active at first.
class TabRowUI : public Component
{
public:
    static constexpr float SMALL_FONT_SCALE = 0.8f;

    // Shows one tab for each title, but no more than the template has.
    void SetTabTitles(const std::vector<std::string>& titles);
    void SetActiveTab(int tabIndex);
    // `width` is measured from the row's position. If the tabs don't fit, they become narrower than in the template.
    void SetRoom(float width);
    // Does nothing if this tab isn't shown or has no mark.
    void ActivateNewMark(int tabIndex, bool active);
    // Null if this tab isn't shown or has no mark.
    Ref<Sprite> GetActivateNewMarkSprite(int tabIndex) const;

    Handler<int> m_TabBtnClickCallBack;
    int m_ActivatedTabIndex = 0;
    // The scale of the active tab's title. The titles of the other tabs are smaller by 0.1.
    float m_FontScale = 1;

protected:
    void OnCreate() override;

    // The start of the sprite names of the tabs, which end in "Active" or "Back".
    std::string m_SpritePrefix = "TabBtn";

private:
    bool IsShown(int tabIndex) const { return tabIndex >= 0 && tabIndex < m_ActivatedTabCount; }
    void Arrange();
    void OnTabBtnClick(int tabIndex);

    std::vector<GLStruct::TabButton> m_TabBtns;
    int m_ActivatedTabCount = 0;
    float m_FullWidth = 0;
    float m_Room = std::numeric_limits<float>::max();
};
