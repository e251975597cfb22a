#pragma once

#include "Engine/Scene/SceneObject.h"
#include "Project/Data/GLStruct.h"

#include <limits>

// The tabs "TabButtons/Btn00", "Btn01", ... below its object. It reports a tap on a tab other than the active one, and
// restyles only when its owner names the active tab; until then that is tab 0.
class TabRowUI : public Component
{
public:
    static constexpr float SMALL_FONT_SCALE = 0.8f;

    // Shows that many tabs, as far as the template has them.
    void SetTabTitles(const std::vector<std::string>& titles);
    void SetActiveTab(int tabIndex);
    // How far the tabs may reach from the row's own place. They get narrower than the template's to keep to it.
    void SetRoom(float width);
    // Both ignore a tab that is not shown.
    void ActivateNewMark(int tabIndex, bool active);
    Ref<Sprite> GetActivateNewMarkSprite(int tabIndex) const;

    Handler<int> m_TabBtnClickCallBack;
    int m_ActivatedTabIndex = 0;
    // The size of the active caption; the others are a tenth smaller.
    float m_FontScale = 1;

protected:
    void OnCreate() override;

    // With "Active" or "Back" after it.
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
