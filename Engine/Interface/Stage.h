#pragma once

#include "Engine/Scene/Camera.h"

class DrawTarget;
struct StagedWidget;
struct StageGroup;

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

    // Has the target unpack the interface atlas, all pages at once, and waits for it: no picture is whole without.
    static void Prepare(DrawTarget& target);
    // Brings the batches up to date, and tells whether the picture differs from the one drawn last.
    bool Refresh();
    // Refreshes, and draws a picture of the screen's size. A texture that the target has not ready is left out, and
    // the picture then counts as differing until it is drawn with it.
    void Draw(DrawTarget& target);
    // Whether the picture drawn last had to leave a texture out.
    bool LacksATexture() const { return m_LacksATexture; }
    // Every widget is filled again: for what changes behind their backs.
    void MarkAllChanged();

private:
    friend class Panel;
    friend class Widget;

    int64_t NextSerial() { return ++m_Serial; }
    // Also for one that is there already, and may now belong to another group.
    void Enter(StagedWidget& staged);
    static void Leave(StagedWidget& staged);
    static void MarkMoved(StagedWidget& staged);

    void GroupNewcomers();
    void Rebuild(StageGroup& group);
    void Place(StagedWidget& staged);
    float DensityToFillFor(StagedWidget& staged, float density);

    int64_t m_Serial = 0;
    std::unique_ptr<StageGroup> m_Newcomers;
    // In the order of drawing.
    std::vector<std::unique_ptr<StageGroup>> m_Groups;

    // The groups before this one lie under something opaque: they are neither built nor drawn.
    size_t m_FirstSeen = 0;

    Rect m_Screen;
    bool m_DiffersFromDrawn = true;
    bool m_LacksATexture = false;
    int64_t m_RefreshedIn = -1;
    // Whether the frame before this one was refreshed too: only then can a motion be seen.
    bool m_IsFilming = false;
};
