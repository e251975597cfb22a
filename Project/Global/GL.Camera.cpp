#include "Project/Global/GL.h"
#include "Engine/Draw/Atlas.h"
#include "Engine/Interface/DraggableCamera.h"
#include "Engine/Interface/Picture.h"
#include "Engine/Interface/Sprite.h"
#include "Engine/Interface/TouchArea.h"
#include "Engine/Scene/Camera.h"

namespace
{
constexpr float SHADOW_OFFSET = 8;
}

Camera& GL::UICamera()
{
    GameUIRootObj();
    return *m_UICamera;
}

Ref<SceneObject> GL::UICameraObj()
{
    return UICamera().Node();
}

float GL::UICameraSize()
{
    return UICamera().Size();
}

float GL::UICameraRatio()
{
    return UICamera().Ratio();
}

Vec2 GL::UICameraScreenSize()
{
    return UICamera().ViewSize();
}

float GL::SysResRatio()
{
    const Rect screen = Camera::ScreenRect();
    return screen.Width() / screen.Height();
}

float GL::UIResRatio()
{
    return std::clamp(SysResRatio(), Camera::NARROWEST_RATIO, Camera::WIDEST_RATIO);
}

void GL::AdjustUICameraPixelRect(Camera& camera)
{
    camera.SetPixelRect(Camera::BarredRect());
}

void GL::AdjustCameraPixelRect(Camera& camera)
{
    camera.SetPixelRect(UICamera().PixelRect());
}

float GL::GetMaxCamSize(float width)
{
    return width / UIResRatio() * 0.5f;
}

Vec2 GL::StretchToFill(const Camera& camera, Vec2 size)
{
    return camera.SizeToCover(size);
}

Vec2 GL::StretchToFit(const Camera& camera, Vec2 size)
{
    return camera.SizeToFit(size);
}

void GL::StretchToFill(Widget& widget, float widthOffset)
{
    StretchUIWidget(widget, UICamera().SizeToCover(widget.Size()) + Vec2{widthOffset, 0});
}

void GL::StretchToFit(Widget& widget)
{
    StretchUIWidget(widget, UICamera().SizeToFit(widget.Size()));
}

void GL::StretchToFitRenderCam(const Camera& camera, Widget& widget)
{
    StretchUIWidget(widget, camera.SizeToCover(widget.Size()));
}

void GL::StretchToFullScren(const Camera& camera, Widget& widget, Vec2 offSetPos)
{
    StretchUIWidget(widget, camera.ViewSize() + Vec2{std::abs(offSetPos.x), std::abs(offSetPos.y)});
}

void GL::StretchUIWidget(Widget& widget, float width, bool isShadowOffset)
{
    // The height is multiplied by the scale because Stretch divides by it; so the height stays the same.
    StretchUIWidget(widget, Vec2{width, widget.Size().y * widget.Node().Scale().y}, isShadowOffset);
}

void GL::StretchUIWidget(Widget& widget, Vec2 size, bool isShadowOffset)
{
    widget.Stretch(size);
    const Ref<TouchArea> area = widget.Node().Get<TouchArea>();
    if (!area)
        return;
    const Vec2 touchSize = widget.Size() + Vec2{1, 1} * (isShadowOffset ? SHADOW_OFFSET : 0);
    area->SetSize(touchSize);
    area->SetCenter((Vec2{0.5f, 0.5f} - FractionOf(widget.GetPivot())) * touchSize);
}

void GL::FixedSpriteRatio(Sprite& sprite)
{
    sprite.KeepRatio();
}

void GL::FixedSpriteRatioFitWidth(Picture& picture)
{
    picture.KeepRatio();
}

bool GL::HasAtlasSprite(const AtlasPtr& atlas, std::string_view spriteName)
{
    return HasSprite(atlas, spriteName);
}

void GL::MoveDraggableCamera(Camera& camera, Vec2 targetWorldPosition, const CameraMove& move)
{
    camera.Node().GetOrAdd<DraggableCamera>()->MoveTo(targetWorldPosition, {.duration = move.duration,
                                                                            .delay = move.delay,
                                                                            .ease = move.method.value_or(Ease::InOut),
                                                                            .clock = Clock::Game});
}

void GL::MoveDraggableCamera(Camera& camera, ObjectRef targetObj, const CameraMove& move)
{
    MoveDraggableCamera(camera, targetObj->WorldPosition(), move);
}

void GL::MoveDraggableCamera(Camera& camera, const std::vector<Loaded>& targetObjs, const CameraMove& move)
{
    std::optional<Rect> around;
    for (const Ref<SceneObject>& target : targetObjs)
    {
        const Rect place{target->WorldPosition(), target->WorldPosition()};
        around = around.value_or(place).Union(place);
    }
    MoveDraggableCamera(camera, around.value_or(Rect()).Center(), move);
}
