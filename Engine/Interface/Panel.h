#pragma once

#include "Engine/Scene/SceneObject.h"

// A draw group: panels are drawn in the order of their depth, and each widget with the nearest panel at or above it.
//
//   <object name="List" panel="2" clip="0 0 1200 540"/>
//
// `panel` is the depth; `clip` is "width height", or "x y width height" with the centre first.
class Panel : public Component
{
public:
    Panel();

    // The depth of the nearest panel at or above the object; 0 without one.
    static int DepthAt(const SceneObject& object);

    int Depth() const { return m_Depth; }
    void SetDepth(int depth) { m_Depth = depth; }
    // Of equal depths, the higher number is drawn later.
    int64_t Serial() const { return m_Serial; }

    // Acts on its own widgets, not on nested panels. Above 1 it is shown as 1.
    float Alpha() const { return m_Alpha; }
    void SetAlpha(float alpha) { m_Alpha = alpha; }

    // ---- The clip area, in the space of the panel's object. Giving it a size switches it on.

    bool Clips() const { return m_Clips; }
    Vec2 ClipSize() const { return m_ClipSize; }
    void SetClip(Vec2 center, Vec2 size);
    // Added to the centre: a scroll view moves the object one way and this the other.
    Vec2 ClipOffset() const { return m_ClipOffset; }
    void SetClipOffset(Vec2 offset) { m_ClipOffset = offset; }
    // With the offset.
    Rect LocalClip() const { return Rect::Around(m_ClipCenter + m_ClipOffset, m_ClipSize); }
    // Where drawing and taps end: this clip area cut by those above. None when nothing clips.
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
