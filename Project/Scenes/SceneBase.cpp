#include "Project/Scenes/SceneBase.h"

#include "Engine/Interface/Picture.h"
#include "Project/Global/GL.h"

float SceneBase::CameraMaxZoom() const
{
    return std::min(CAMERA_ZOOM_OUT, GL::GetMaxCamSize(m_BGTexture->Size().x));
}
