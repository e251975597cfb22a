#pragma once

#include "Engine/Scene/Camera.h"

class DrawTarget;
class Texture;
struct StagedWidget;
struct StageGroup;

// Draws the active widgets. It does nothing until asked, so a run without a draw target unpacks no textures and renders
// no glyphs. Only what has changed is rebuilt and repainted. The game loop calls, in Application::OnDraw:
//
//     the window was uncovered ? Stage::Current().Draw(*target) : Stage::Current().DrawChanges(*target);
class Stage
{
public:
    Stage();
    ~Stage();
    static Stage& Current();

    // Makes the target unpack all pages of the interface atlas at once, and waits. Every picture needs these pages.
    static void Prepare(DrawTarget& target);
    // Brings the batches up to date, and tells whether the picture differs from the one drawn last.
    bool Refresh();
    // Calls Refresh and draws a picture of the screen's size. Textures that are still being unpacked are left out. The
    // next call of Refresh then returns true, so that the picture is drawn again.
    void Draw(DrawTarget& target);
    // Like Draw, for the target that drew last. Does nothing without a change, and repaints only the changed parts if
    // the target keeps its picture.
    void DrawChanges(DrawTarget& target);
    // Whether the picture drawn last had to leave a texture out.
    bool LacksATexture() const { return m_LacksATexture; }
    // Rebuilds every widget, after a change that widgets don't notice, such as another font.
    void MarkAllChanged();

private:
    friend class Panel;
    friend class Widget;

    int64_t NextSerial() { return ++m_Serial; }
    // Adds a widget. Also called for a widget that may now belong to another group.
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

    // Kept, so that no target drops them as unused.
    std::vector<std::shared_ptr<Texture>> m_InterfacePages;

    Rect m_Screen;
    // Where the picture differs from the one drawn last: a few rectangles of whole pixels.
    std::vector<Rect> m_Differing;
    bool m_LacksATexture = false;
    int64_t m_RefreshedIn = -1;
    // Whether the previous frame was refreshed too, as in the game loop. A test may refresh only a single frame.
    bool m_IsFilming = false;
};
