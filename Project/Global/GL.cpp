#include "Project/Global/GL.h"

#include "Engine/Device/Adverts.h"
#include "Engine/Device/Analytics.h"
#include "Engine/Device/Display.h"
#include "Engine/Draw/Typeface.h"
#include "Engine/Scene/Application.h"
#include "Engine/Scene/Camera.h"
#include "Project/Data/ConfigData.h"
#include "Project/Data/DM.h"
#include "Project/Global/Managers/Account/AccountManager.h"
#include "Project/Global/Managers/DataRefresh/DataRefreshManager.h"
#include "Project/Global/Managers/Effect/EffectManager.h"
#include "Project/Global/Managers/InstantMessage/InstantMessageManager.h"
#include "Project/Global/Managers/LocalString/LocalStringManager.h"
#include "Project/Global/Managers/Network/HttpNetworkManager.h"
#include "Project/Global/Managers/Network/ServerConfig.h"
#include "Project/Global/Managers/PopupManager/PopupManager.h"
#include "Project/Global/Managers/Resource/BundleResManager.h"
#include "Project/Global/Managers/Scene/SceneManager.h"
#include "Project/Global/Managers/Sound/SoundManager.h"
#include "Project/Global/Managers/Time/TimeManager.h"
#include "Project/Scenes/ScreenEffectScene/ScreenEffectScene.h"

GL& GL::Inst()
{
    return App().Single<GL>();
}

GL::GL() : m_MgrScriptsObj(App().Root().CreateChild("GlobalScripts")->CreateChild("ManagerScripts"))
{
    App().Single<Display>().keepsAwake = true;
    App().Single<Display>().fullScreen = true;
}

// ---- The stages. Asking for a manager makes it, and managers update in the order in which they were made.

void GL::Start()
{
    GameUIRootObj();
    SoundMgr();
    PopupMgr();
    ResourceMgr();
    SceneMgr();
    EffectMgr();
    InstantMgr();

    m_VibrateOn = DM::Inst().ConfigData().VibrateOn();
    SetFrameRate(DM::Inst().ConfigData().FrameRate());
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
    AccountMgr();
    DataRefreshManager();
    ScreenEffectMgr();
}

void GL::InitAfterManagers()
{
    if (IsAdMobSupport())
        App().Single<Adverts>().Start();
}

void GL::GetTitleFont()
{
    const bool isJapanese = DM::Inst().ConfigData().SavedLanguageCode() == SystemLanguage::Japanese;
    SetFontRegion(isJapanese ? FontRegion::Japanese : FontRegion::Korean);
    SetTitleFont(isJapanese ? "Fonts/CustomFonts/AoyagireisyosimoVorel" : "Fonts/CustomFonts/JejuHallasanVorel");
}

// ---- What is made on first use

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

template <class T>
T& GL::Manager(Ref<T>& manager)
{
    if (!manager && m_MgrScriptsObj)
    {
        manager = m_MgrScriptsObj->Add<T>();
        if constexpr (requires { manager->Init(); })
            manager->Init();
    }
    return *manager;
}

// clang-format off
SoundManager& GL::SoundMgr() { return Manager(m_SoundMgr); }
PopupManager& GL::PopupMgr() { return Manager(m_PopupMgr); }
IResourceManager& GL::ResourceMgr() { return Manager(m_ResourceMgr); }
SceneManager& GL::SceneMgr() { return Manager(m_SceneMgr); }
EffectManager& GL::EffectMgr() { return Manager(m_EffectMgr); }
InstantMessageManager& GL::InstantMgr() { return Manager(m_InstantMgr); }
HttpNetworkManager& GL::HttpNetMgr() { return Manager(m_HttpNetworkMgr); }
LocalStringManager& GL::LocalStringMgr() { return Manager(m_LocalStringMgr); }
ServerConfig& GL::ServerCfg() { return App().Single<ServerConfig>(); }
TimeManager& GL::TimeMgr() { return Manager(m_TimeMgr); }
AccountManager& GL::AccountMgr() { return Manager(m_AccountMgr); }
DataRefreshManager& GL::DataRefreshManager() { return Manager(m_DataRefreshMgr); }
ScreenEffectScene& GL::ScreenEffectMgr() { return Manager(m_ScreenEffectMgr); }
// clang-format on
