#pragma once

#include "Engine/Core/Handler.h"
#include "Engine/Core/Ptr.h"
#include "Engine/Core/Ref.h"
#include "Project/Data/GLEnum/Application.h"

class Camera;
class Picture;
struct CommonCBData;

// The base of all scenes. The scene manager creates a scene, loads it in one frame, calls LateLoadScene in the next,
// and updates it from the frame after.
class SceneBase : public Object
{
public:
    // Half the height of a map camera's view, in units: default, closest, farthest.
    static constexpr float CAMERA_ZOOM_DEF = 320;
    static constexpr float CAMERA_ZOOM_IN = 200;
    static constexpr float CAMERA_ZOOM_OUT = 400;

    virtual void LoadScene() = 0;
    virtual void DestroyScene() = 0;
    virtual void LateLoadScene() {}
    // Called a tenth of a second after LateLoadScene.
    virtual void LateLoadSceneInterval() {}
    virtual void UpdateScene() {}
    virtual void UpdateGUI() {}
    virtual void OnPause(bool /*paused*/) {}
    virtual void OnQuit() {}
    virtual void LaunchNextScene(GLEnum::SceneType /*nextSceneType*/, bool /*isReload*/) {}

    // Called for the back key while no popup is open. If this returns false, the player is asked whether to quit.
    virtual bool HandleBackKey() { return false; }
    // Called when the server asks the player to wait. Returns false if the scene can't show that. The login scene is
    // then opened to show it.
    virtual bool ShowServerWait(const Ptr<CommonCBData>& /*cbData*/) { return false; }
    // Opens the market, where the player can buy resources. Only a town has a market.
    virtual void ShowMarketInfoPopup() {}

    // Half the height of the camera's largest view. This view shows nothing beyond the edges of the background.
    float CameraMaxZoom() const;

protected:
    Ref<Camera> m_Camera;
    Ref<Picture> m_BGTexture;
};
