#include "Project/Popup/Common/PopupCommonTwinTabFrameUI.h"

#include "Engine/Interface/Anchor.h"
#include "Project/Global/GL.h"
#include "Project/Popup/Common/TabRowUI.h"

void PopupCommonTwinTabFrameUI::OnCreate()
{
    // Of these four parts, this frame has only the close button. The others stay null.
    FindParts("TitleUI", "TabUI", "TipUI", "Anchor_MM/Offset/RightTab/CloseBtn");
}

void PopupCommonTwinTabFrameUI::DoStretch()
{
    m_LeftTabs = SetUpBox("LeftTab", m_Left, -(m_Right.size.x + m_TabGap) / 2, m_Left.size.x - 20);
    m_RightTabs = SetUpBox("RightTab", m_Right, (m_Left.size.x + m_TabGap) / 2, m_Right.size.x - 82);
    m_CloseBtnObj->SetPosition(m_Right.size / 2 - Vec2{45, 45});
}

Ref<TabRowUI> PopupCommonTwinTabFrameUI::SetUpBox(std::string_view name, const Box& box, float x, float tabRoom)
{
    const Ref<SceneObject> boxObj = Node().Find("Anchor_MM/Offset")->Find(name);
    boxObj->SetX(x);
    GL::StretchUIWidget(*boxObj->Find<Widget>("BGSprite"), box.size - Vec2{0, 58});

    for (const Ref<SceneObject>& contents : box.contents)
        for (const Ref<Anchor>& anchor : contents->AllBelow<Anchor>(Hidden::Include))
            if (const Ref<SceneObject> offset = anchor->Node().Find("Offset"))
                offset->SetPosition(offset->Position() + boxObj->Position());

    const Ref<SceneObject> tabUI = boxObj->Find("TabUI");
    tabUI->SetPosition({-box.size.x / 2, box.size.y / 2 + 2.5f});
    const Ref<TabRowUI> tabs = AddTabRow(tabUI, box.onTabBtnClick);
    tabs->SetRoom(tabRoom);
    return tabs;
}

void PopupCommonTwinTabFrameUI::SetLeftTabTitles(const std::vector<std::string>& titles)
{
    m_LeftTabs->SetTabTitles(titles);
}

void PopupCommonTwinTabFrameUI::SetRightTabTitles(const std::vector<std::string>& titles)
{
    m_RightTabs->SetTabTitles(titles);
}

void PopupCommonTwinTabFrameUI::SetLeftActiveTab(int tabIndex)
{
    m_LeftTabs->SetActiveTab(tabIndex);
}

void PopupCommonTwinTabFrameUI::SetRightActiveTab(int tabIndex)
{
    m_RightTabs->SetActiveTab(tabIndex);
}
