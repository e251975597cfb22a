#pragma once

#include "Engine/Scene/SceneObject.h"

// A group of widgets that are drawn together. A widget belongs to the panel of its own object or, if that has none, to
// the nearest panel above it in the tree. Panels are drawn in the order of their depth.
//
//   <object name="List" panel="2" clip="0 0 1200 540"/>
//
// `panel` is the depth; `clip` is "width height", or "x y width height" with the centre first.
class Panel : public Component
{
public:
    Panel();

    // The depth of the panel to which the object's widgets belong; 0 without one.
    static int DepthAt(const SceneObject& object);

    int Depth() const { return m_Depth; }
    void SetDepth(int depth) { m_Depth = depth; }
    // Of two panels with equal depth, the one with the higher number is drawn later.
    int64_t Serial() const { return m_Serial; }

    // Applies to the panel's own widgets, but not to nested panels. Values above 1 count as 1.
    float Alpha() const { return m_Alpha; }
    void SetAlpha(float alpha) { m_Alpha = alpha; }

    // ---- The clip area
    // It is in the space of the panel's object. Giving it a size switches it on.

    bool Clips() const { return m_Clips; }
    Vec2 ClipSize() const { return m_ClipSize; }
    void SetClip(Vec2 center, Vec2 size);
    // An offset that is added to the centre of the clip area. A scroll view moves the object in one direction and this
    // offset in the other, so that the clip area stays in place.
    Vec2 ClipOffset() const { return m_ClipOffset; }
    void SetClipOffset(Vec2 offset) { m_ClipOffset = offset; }
    Rect LocalClip() const { return Rect::Around(m_ClipCenter + m_ClipOffset, m_ClipSize); }
    // The area to which drawing and taps are limited: the overlap of the clip areas of this panel and the panels above
    // it in the tree. Returns nullopt if none of them has a clip area.
    std::optional<Rect> WorldClip() const;

    void Read(const Attributes& attributes) override;

private:
    void OnCreate() override;
    void OnDestroy() override;

    int m_Depth = 0;
    int64_t m_Serial = 0;
    float m_Alpha = 1;
    bool m_Clips = false;
    Vec2 m_ClipCenter;
    Vec2 m_ClipSize;
    Vec2 m_ClipOffset;
};
