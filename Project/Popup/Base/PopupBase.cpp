#include "Project/Popup/Base/PopupBase.h"

#include "Project/Global/Managers/Sound/SoundManager.h"

void PlayButtonSound()
{
    SoundMgr().PlayGlobalSound(GLEnum::SoundPlayType::OneShot, GLEnum::GlobalSound::EFM_ButtonNormal);
}
