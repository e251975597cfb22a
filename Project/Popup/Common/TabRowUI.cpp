#include "Project/Popup/Common/TabRowUI.h"

#include "Engine/Interface/Button.h"
#include "Engine/Interface/Label.h"
#include "Engine/Interface/Sprite.h"
#include "Project/Global/CLConst.h"
#include "Project/Popup/Common/View.h"

namespace
{
constexpr float GAP = 8;
constexpr float CAPTION_MARGIN = 10;
constexpr float IDLE_PRESS_SCALE = 0.97f;
constexpr float IDLE_FONT_STEP = 0.1f;
} // namespace

void TabRowUI::OnCreate()
{
    for (const Ref<SceneObject>& button : Node().Find("TabButtons")->Children())
    {
        const int index = static_cast<int>(m_TabBtns.size());
        View(button).On(ButtonTrigger::OnClick, {}, {this, [this, index] { OnTabBtnClick(index); }});
        m_TabBtns.push_back({button, button->Find("NewMark"), button->Get<Button>(), button->Find<Sprite>("BGSprite"),
                             button->Find<Label>("LabelOffset/BtnLabel")});
    }
    m_ActivatedTabCount = static_cast<int>(m_TabBtns.size());
    m_FullWidth = m_TabBtns.at(0).m_TabBtnBGSprite->Size().x;
    Arrange();
}

void TabRowUI::SetTabTitles(const std::vector<std::string>& titles)
{
    m_ActivatedTabCount = static_cast<int>(std::min(titles.size(), m_TabBtns.size()));
    for (int i = 0; const GLStruct::TabButton& tab : m_TabBtns)
    {
        tab.m_TabBtnObj->SetActive(IsShown(i));
        if (IsShown(i))
            tab.m_TabBtnLabel->SetText(titles[i]);
        ++i;
    }
    Arrange();
}

void TabRowUI::SetRoom(float width)
{
    m_Room = width;
    Arrange();
}

void TabRowUI::Arrange()
{
    const float room = m_Room - Node().Find("TabButtons")->Position().x + GAP;
    const float width = std::min(m_FullWidth, std::floor(room / std::max(m_ActivatedTabCount, 1)) - GAP);
    for (float x = width / 2; const GLStruct::TabButton& tab : m_TabBtns)
    {
        tab.m_TabBtnObj->SetX(x);
        tab.m_TabBtnBGSprite->SetWidth(static_cast<int>(width));
        tab.m_TabBtnLabel->SetWidth(static_cast<int>((width - 2 * CAPTION_MARGIN) / m_FontScale));
        if (tab.m_NewBtnObj)
            tab.m_NewBtnObj->SetX(width / 2 - CAPTION_MARGIN);
        x += width + GAP;
    }
}

void TabRowUI::SetActiveTab(int tabIndex)
{
    using namespace CLConst;
    m_ActivatedTabIndex = tabIndex;
    for (int i = 0; i < m_ActivatedTabCount; ++i)
    {
        const GLStruct::TabButton& tab = m_TabBtns[i];
        const bool active = i == tabIndex;
        tab.m_TabBtnScale->m_PressScale = active ? 1 : IDLE_PRESS_SCALE;
        tab.m_TabBtnBGSprite->SetSpriteName(m_SpritePrefix + (active ? "Active" : "Back"));
        tab.m_TabBtnLabel->SetEffect(LabelEffect::Outline);
        tab.m_TabBtnLabel->SetEffectColor(active ? TABBTN_ENABLEDOUTLINE_COLOR : TABBTN_DISABLEDOUTLINE_COLOR);
        tab.m_TabBtnLabel->SetColor(active ? TABBTN_ENABLED_COLOR : TABBTN_DISABLED_COLOR);
        tab.m_TabBtnLabel->Node().SetScale(active ? m_FontScale : m_FontScale - IDLE_FONT_STEP);
    }
}

void TabRowUI::ActivateNewMark(int tabIndex, bool active)
{
    if (const Ref<Sprite> mark = GetActivateNewMarkSprite(tabIndex))
        mark->Node().SetActive(active);
}

Ref<Sprite> TabRowUI::GetActivateNewMarkSprite(int tabIndex) const
{
    return IsShown(tabIndex) && m_TabBtns[tabIndex].m_NewBtnObj ? m_TabBtns[tabIndex].m_NewBtnObj->Get<Sprite>()
                                                                : nullptr;
}

void TabRowUI::OnTabBtnClick(int tabIndex)
{
    if (tabIndex != m_ActivatedTabIndex)
        m_TabBtnClickCallBack(tabIndex);
}
