#pragma once

#include "Project/Popup/Common/TabRowUI.h"

// A bar of two tabs inside a screen's own contents; the template "Popup/Common/CommonSubTabUI" has its objects. The
// owner sets the titles and the first active tab before the first frame.
class CommonSubTabUI : public TabRowUI
{
public:
    CommonSubTabUI();

    std::vector<std::string> m_TabTitles;

private:
    void OnStart() override;
};
