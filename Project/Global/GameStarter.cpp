#include "Project/Global/GameStarter.h"

#include "Engine/Input/Input.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Global/GL.h"
#include "Project/Global/Managers/Adverts/IGoogleADManager.h"
#include "Project/Global/Managers/PopupManager/PopupManager.h"
#include "Project/Global/Managers/Scene/SceneManager.h"
#include "Project/Global/Managers/Sound/SoundManager.h"

void GameStarter::Launch()
{
    App().Root().CreateChild("GameStarter")->Add<GameStarter>();
}

void GameStarter::OnStart()
{
    GL::Inst().Start();
}

void GameStarter::OnUpdate()
{
    const Input& input = App().Single<Input>();
    if (input.WentDown(Key::Back))
        CheckEscapeKey();
    if (input.WentDown(Key::Menu))
        SoundMgr().ToggleSound();
}

void GameStarter::CheckEscapeKey()
{
    GL& gl = GL::Inst();
    if (PopupMgr().HasPopup())
        return PopupMgr().CloseLastPopup();
    const Ref<SceneBase> scene = SceneMgr().CurrScene();
    if (!scene || scene->HandleBackKey())
        return;
    GoogleADMgr().ShowBottomBanner();
    gl.ShowConfirmPopup(Message::QuitGameConfirmTitle, Message::QuitGameConfirmMessage, HANDLER(QuitGameCallBack));
}

void GameStarter::QuitGameCallBack(bool quit)
{
    GoogleADMgr().HideBottomBanner();
    if (quit)
        GL::ApplicationExit();
}
