#pragma once

#include "Engine/Scene/SceneObject.h"

// The part of the world that a camera shows, and where on the screen. Pixels count from the lower left.
struct CameraView
{
    Rect world;
    Rect pixels;

    float PixelsPerUnit() const { return pixels.Height() / world.Height(); }
    Vec2 ScreenToWorld(Vec2 pixel) const { return world.min + (pixel - pixels.min) / PixelsPerUnit(); }
    Vec2 WorldToScreen(Vec2 point) const { return pixels.min + (point - world.min) * PixelsPerUnit(); }

    friend bool operator==(const CameraView&, const CameraView&) = default;
};

// Shows one layer. The object that has the camera is in the middle of the view. The background layer is drawn first,
// then the scene, then the interface. If a layer has several active cameras, the one that was enabled last draws it.
//
//   <camera name="UICamera" shows="interface" size="360" bars="yes"/>
//
// By default, the camera leaves bars at the edges of a very wide or very narrow screen. With bars="no", it fills the
// whole screen.
class Camera : public Component
{
public:
    static constexpr float INTERFACE_SIZE = 360;
    static constexpr float NARROWEST_RATIO = 1.5f;
    static constexpr float WIDEST_RATIO = 2.1f;

    // The camera that draws the layer, or null.
    static Ref<Camera> Of(Layer layer);
    // The view of the camera that draws the layer. If there is none, returns the view of a default camera at (0, 0).
    static CameraView ViewOf(Layer layer = Layer::Interface);
    static Rect ScreenRect();
    // The screen without the bars at its edges. Only very wide and very narrow screens have such bars.
    static Rect BarredRect();

    // Half the height of the view, in units.
    float Size() const { return m_Size; }
    void SetSize(float size);
    Layer Shows() const { return m_Shows; }

    Rect PixelRect() const;
    void SetPixelRect(const Rect& pixels);
    float Ratio() const;
    Vec2 ViewSize() const { return {2 * m_Size * Ratio(), 2 * m_Size}; }
    Rect WorldRect() const { return Rect::Around(Node().WorldPosition(), ViewSize()); }
    CameraView View() const { return {WorldRect(), PixelRect()}; }

    // SizeToCover gives the smallest size with the picture's proportions that covers the view. SizeToFit gives the
    // largest one that fits into the view.
    Vec2 SizeToCover(Vec2 picture) const;
    Vec2 SizeToFit(Vec2 picture) const;

    void Read(const Attributes& attributes) override;

private:
    void OnEnable() override;
    void OnDisable() override;

    float m_Size = INTERFACE_SIZE;
    Layer m_Shows = Layer::Interface;
    // The part of the screen that the camera fills, as fractions of the screen's size. If not set, the camera fills
    // BarredRect().
    std::optional<Rect> m_Viewport;
};
