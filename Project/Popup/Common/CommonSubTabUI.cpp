#include "Project/Popup/Common/CommonSubTabUI.h"

CommonSubTabUI::CommonSubTabUI()
{
    m_FontScale = SMALL_FONT_SCALE;
    m_SpritePrefix = "SubTabBtn";
}

void CommonSubTabUI::OnStart()
{
    if (!m_TabTitles.empty())
        SetTabTitles(m_TabTitles);
    SetActiveTab(m_ActivatedTabIndex);
}
