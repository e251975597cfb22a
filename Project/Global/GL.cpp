#include "Project/Global/GL.h"

#include "Engine/Device/Analytics.h"
#include "Engine/Device/Display.h"
#include "Engine/Draw/Typeface.h"
#include "Engine/Scene/Application.h"
#include "Engine/Scene/Camera.h"
#include "Project/Data/ConfigData.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Global/AtLaunch.h"
#include "Project/Global/Managers/Account/AccountManager.h"
#include "Project/Global/Managers/Adverts/IGoogleADManager.h"
#include "Project/Global/Managers/Chatting/ChattingManager.h"
#include "Project/Global/Managers/DataRefresh/DataRefreshManager.h"
#include "Project/Global/Managers/Effect/EffectManager.h"
#include "Project/Global/Managers/InstantMessage/InstantMessageManager.h"
#include "Project/Global/Managers/LocalString/LocalStringManager.h"
#include "Project/Global/Managers/Network/HttpNetworkManager.h"
#include "Project/Global/Managers/Notification/INotificationManager.h"
#include "Project/Global/Managers/PopupManager/PopupManager.h"
#include "Project/Global/Managers/Resource/IResourceManager.h"
#include "Project/Global/Managers/Scene/SceneManager.h"
#include "Project/Global/Managers/Sound/SoundManager.h"
#include "Project/Global/Managers/Time/TimeManager.h"
#include "Project/Scenes/MainUI/FeedbackUI.h"
#include "Project/Scenes/ScreenEffectScene/ScreenEffectScene.h"

GL& GL::Inst()
{
    return App().Single<GL>();
}

GL::GL()
{
    App().Single<Display>().keepsAwake = true;
    App().Single<Display>().fullScreen = true;
}

// ---- Starting the game in stages
// The first call for a manager creates it, and managers are updated in the order of creation.

void GL::Start()
{
    GameUIRootObj();
    SoundMgr();
    PopupMgr();
    ResourceMgr();
    SceneMgr();
    EffectMgr();
    InstantMgr();
    AtLaunch::RunAll();

    m_VibrateOn = Config().VibrateOn();
    SetFrameRate(Config().FrameRate());
    SceneMgr().LaunchScene(GLEnum::SceneType::LogoScene, 0, false);
    GetTitleFont();
}

void GL::InitLang()
{
    HttpNetMgr();
    LocalStringMgr();
}

void GL::InitManagers()
{
    if (std::exchange(m_InitManager, true))
        return;
    App().Single<Analytics>().Start(TimeSpan::FromMinutes(30));
    TimeMgr();
    ChattingMgr();
    AccountMgr();
    NotifyMgr();
    DataRefreshMgr();
    ScreenEffectMgr();
    FeedbackMgr();
}

void GL::InitAfterManagers()
{
    GoogleADMgr().Init();
}

// ---- Font for titles

void GL::GetTitleFont()
{
    const SystemLanguage saved = Config().SavedLanguageCode();
    const bool isJapanese =
        (saved == SystemLanguage::Unknown ? Config().LanguageCode() : saved) == SystemLanguage::Japanese;
    SetFontRegion(isJapanese ? FontRegion::Japanese : FontRegion::Korean);
    SetTitleFont(isJapanese ? "Fonts/CustomFonts/AoyagireisyosimoVorel" : "Fonts/CustomFonts/JejuHallasanVorel");
}

// ---- Root object of the interface

Ref<SceneObject> GL::GameUIRootObj()
{
    if (!m_GameUIRootObj)
    {
        m_GameUIRootObj = App().Root().Load("Prefabs/UI/GameUIRoot");
        m_GameUIRootObj->Load("Prefabs/UI/BGPanel");
        m_UICamera = m_GameUIRootObj->Find<Camera>("UICamera");
    }
    return m_GameUIRootObj;
}
