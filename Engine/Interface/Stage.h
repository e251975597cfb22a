#pragma once

#include "Engine/Scene/Camera.h"

class DrawTarget;
class Texture;
struct StagedWidget;
struct StageGroup;

// Draws the active widgets. It works only when asked, so a run without a target unpacks no page and forms no letter;
// and it builds and paints again only what changed. The game loop calls, in Application::OnDraw:
//
//     the window was uncovered ? Stage::Current().Draw(*target) : Stage::Current().DrawChanges(*target);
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
    // The same for the target that drew last: nothing without a change, and only the parts that differ if it can.
    void DrawChanges(DrawTarget& target);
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
    void MarkDiffering(Rect pixels);
    void DrawWithin(DrawTarget& target, const Rect& pixels);
    void EndPicture(DrawTarget& target);

    int64_t m_Serial = 0;
    std::unique_ptr<StageGroup> m_Newcomers;
    // In the order of drawing.
    std::vector<std::unique_ptr<StageGroup>> m_Groups;

    // Held, so that no target takes them for idle.
    std::vector<std::shared_ptr<Texture>> m_InterfacePages;

    Rect m_Screen;
    // Where the picture differs from the one drawn last: a few rectangles of whole pixels.
    std::vector<Rect> m_Differing;
    bool m_LacksATexture = false;
    int64_t m_RefreshedIn = -1;
    // Whether the frame before this one was refreshed too: only then can a motion be seen.
    bool m_IsFilming = false;
};
