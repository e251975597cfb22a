#include "Engine/Scene/Camera.h"

#include "Engine/Device/DeviceFacts.h"
#include "Engine/Scene/Application.h"
#include "Engine/Scene/Templates.h"

#include <algorithm>

REGISTER_COMPONENT(Camera, "camera");

namespace
{
// The active cameras, in the order in which they were enabled.
struct ActiveCameras : std::vector<Camera*>
{
};

Rect PartOfScreen(const Rect& pixels)
{
    const Vec2 screen = Camera::ScreenRect().Size();
    return {{pixels.min.x / screen.x, pixels.min.y / screen.y}, {pixels.max.x / screen.x, pixels.max.y / screen.y}};
}
} // namespace

Ref<Camera> Camera::Of(Layer layer)
{
    const ActiveCameras& cameras = App().Single<ActiveCameras>();
    const auto found = std::find_if(cameras.rbegin(), cameras.rend(), [=](Camera* c) { return c->m_Shows == layer; });
    return found != cameras.rend() ? *found : nullptr;
}

CameraView Camera::ViewOf(Layer layer)
{
    if (const Ref<Camera> camera = Of(layer))
        return camera->View();
    const Camera standard;
    return {Rect::Around({}, standard.ViewSize()), standard.PixelRect()};
}

Rect Camera::ScreenRect()
{
    const DeviceFacts& device = App().Device();
    return {{}, {float(std::max(device.screenWidth, 1)), float(std::max(device.screenHeight, 1))}};
}

Rect Camera::BarredRect()
{
    const Rect screen = ScreenRect();
    const float width = screen.Width(), height = screen.Height();
    if (width / height < NARROWEST_RATIO)
        return Rect::Around(screen.Center(), {width, width / NARROWEST_RATIO});
    if (width / height > WIDEST_RATIO)
        return Rect::Around(screen.Center(), {height * WIDEST_RATIO, height});
    return screen;
}

void Camera::SetSize(float size)
{
    if (size > 0)
        m_Size = size;
}

Rect Camera::PixelRect() const
{
    if (!m_Viewport)
        return BarredRect();
    const Vec2 screen = ScreenRect().Size();
    return {m_Viewport->min * screen, m_Viewport->max * screen};
}

void Camera::SetPixelRect(const Rect& pixels)
{
    // Don't store BarredRect() in `m_Viewport`, since it changes when the window is resized.
    if (pixels == BarredRect())
        m_Viewport.reset();
    else if (!pixels.IsEmpty())
        m_Viewport = PartOfScreen(pixels);
}

float Camera::Ratio() const
{
    const Rect pixels = PixelRect();
    return pixels.Width() / pixels.Height();
}

Vec2 Camera::SizeToCover(Vec2 picture) const
{
    const Vec2 view = ViewSize();
    const float ratio = picture.x / picture.y;
    return Ratio() > ratio ? Vec2{view.x, view.x / ratio} : Vec2{ratio * view.y, view.y};
}

Vec2 Camera::SizeToFit(Vec2 picture) const
{
    const Vec2 view = ViewSize();
    const float ratio = picture.x / picture.y;
    return Ratio() < ratio ? Vec2{view.x, view.x / ratio} : Vec2{ratio * view.y, view.y};
}

void Camera::Read(const Attributes& attributes)
{
    SetSize(attributes.Number("size", m_Size));
    m_Shows = attributes.Choice("shows", m_Shows);
    if (attributes.Has("bars"))
        m_Viewport = attributes.Flag("bars") ? std::optional<Rect>() : Rect{{0, 0}, {1, 1}};
}

void Camera::OnEnable()
{
    App().Single<ActiveCameras>().push_back(this);
}

void Camera::OnDisable()
{
    std::erase(App().Single<ActiveCameras>(), this);
}
