#pragma once

#include "Engine/Scene/SceneObject.h"

class Button;
class Label;
class Sprite;

namespace GLStruct
{
struct TabButton
{
    Ref<SceneObject> m_TabBtnObj;
    Ref<SceneObject> m_NewBtnObj;
    Ref<Button> m_TabBtnScale;
    Ref<Sprite> m_TabBtnBGSprite;
    Ref<Label> m_TabBtnLabel;
};
} // namespace GLStruct

// The tabs "TabButtons/Btn00", "Btn01", ... below its object. It reports a tap on a tab other than the active one, and
// restyles only when its owner names the active tab; until then that is tab 0.
class TabRowUI : public Component
{
public:
    // Shows that many tabs, as far as the template has them.
    void SetTabTitles(const std::vector<std::string>& titles);
    void SetActiveTab(int tabIndex);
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
    void OnTabBtnClick(Ref<SceneObject> button);

    std::vector<GLStruct::TabButton> m_TabBtns;
    int m_ActivatedTabCount = 0;
};
