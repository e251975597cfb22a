#pragma once

#include "Project/Popup/Common/TabRowUI.h"

// A bar of two tabs inside a screen's contents, with the template "Popup/Common/CommonSubTabUI". The owner sets the
// titles and the first active tab before the first frame.
class CommonSubTabUI : public TabRowUI
{
public:
    CommonSubTabUI();

    std::vector<std::string> m_TabTitles;

private:
    void OnStart() override;
};
