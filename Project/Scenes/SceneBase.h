#pragma once

#include "Engine/Core/Handler.h"
#include "Engine/Core/Ptr.h"
#include "Engine/Core/Ref.h"
#include "Project/Data/GLEnum/Application.h"

class Camera;
class Picture;
struct CommonCBData;

// What the player sees as a scene. The scene manager makes it, loads it in one frame, late-loads it in the next, and
// updates it from the frame after.
class SceneBase : public Object
{
public:
    // Sizes of a map camera: default, closest, farthest.
    static constexpr float CAMERA_ZOOM_DEF = 320;
    static constexpr float CAMERA_ZOOM_IN = 200;
    static constexpr float CAMERA_ZOOM_OUT = 400;

    virtual void LoadScene() = 0;
    virtual void DestroyScene() = 0;
    virtual void LateLoadScene() {}
    // A tenth of a second after the late load.
    virtual void LateLoadSceneInterval() {}
    virtual void UpdateScene() {}
    virtual void UpdateGUI() {}
    virtual void OnPause(bool /*paused*/) {}
    virtual void OnQuit() {}
    virtual void LaunchNextScene(GLEnum::SceneType /*nextSceneType*/, bool /*isReload*/) {}

    // The back key while no popup is open. Unless the scene uses it, the player is asked whether to quit.
    virtual bool HandleBackKey() { return false; }
    // The server asks to wait. Only the login scene can show that; from any other the player is taken there.
    virtual bool ShowServerWait(const Ptr<CommonCBData>& /*cbData*/) { return false; }
    // Where a shortage of resources leads; only a town has a market.
    virtual void ShowMarketInfoPopup() {}

    // The largest size at which the camera sees only the background.
    float CameraMaxZoom() const;

protected:
    Ref<Camera> m_Camera;
    Ref<Picture> m_BGTexture;
};
