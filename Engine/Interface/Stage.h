#pragma once

#include "Engine/Scene/Camera.h"

class DrawTarget;
class Widget;

// Draws the active widgets. It works only when asked, so a run without a target unpacks no page and forms no letter;
// and it builds again only what changed. The game loop calls, in Application::OnDraw:
//
//     if (Stage::Current().Refresh() || the window was uncovered) Stage::Current().Draw(*target);
class Stage
{
public:
    Stage();
    ~Stage();
    static Stage& Current();

    // Brings the batches up to date, and tells whether the picture differs from the one drawn last.
    bool Refresh();
    // Refreshes, and draws a whole picture of the screen's size.
    void Draw(DrawTarget& target);
    // Every widget is filled again: for what changes behind their backs.
    void MarkAllChanged();

private:
    friend class Panel;
    friend class Widget;
    struct Group;

    int64_t NextSerial() { return ++m_Serial; }

    int64_t m_Serial = 0;
    std::vector<std::unique_ptr<Group>> m_Groups;
};
