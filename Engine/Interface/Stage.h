#pragma once

#include "Engine/Scene/Camera.h"

class DrawTarget;
class Texture;
struct StagedWidget;
struct StageGroup;

// Draws the active widgets. It does nothing until asked, so a run without a draw target unpacks no textures and renders
// no glyphs. Only what has changed is rebuilt and repainted.
//
// Call `DrawChanges` in every frame, or `Draw` if the window has lost its picture.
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
    // Draws only if the picture has changed since it was last drawn. Pass the target on which it was last drawn.
    void DrawChanges(DrawTarget& target);
    // Whether the picture drawn last had to leave a texture out.
    bool LacksATexture() const { return m_LacksATexture; }
    // Rebuilds every widget, after a change that widgets don't notice, such as another font.
    void MarkAllChanged();

private:
    friend class Panel;
    friend class Widget;

    int64_t NextSerial() { return ++m_Serial; }
    // Adds a widget. Called again when its group or its depth may have changed.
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

    // Holds the pages of the interface atlas, so that draw targets keep them unpacked.
    std::vector<std::shared_ptr<Texture>> m_InterfacePages;

    Rect m_Screen;
    // Where the picture differs from the one drawn last: a few rectangles of whole pixels.
    std::vector<Rect> m_Differing;
    bool m_LacksATexture = false;
    int64_t m_RefreshedIn = -1;
    // Whether Refresh was also called in the previous frame, as in the running game. False for a single picture, such
    // as a screenshot.
    bool m_IsFilming = false;
};
