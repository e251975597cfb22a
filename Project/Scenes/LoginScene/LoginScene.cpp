#include "Project/Scenes/LoginScene/LoginScene.h"

#include "Engine/Device/Analytics.h"
#include "Engine/Interface/Picture.h"
#include "Engine/Scene/Application.h"
#include "Engine/Scene/Camera.h"
#include "Project/Data/ConfigData.h"
#include "Project/Global/Build.h"
#include "Project/Global/Managers/Adverts/IGoogleADManager.h"
#include "Project/Global/Managers/Scene/SceneManager.h"
#include "Project/Global/Managers/Sound/SoundManager.h"
#include "Project/Popup/Account/CrackInfoPopup/CrackInfoPopup.h"
#include "Project/Popup/Screen.h"
#include "Project/Scenes/LoginScene/UI/LoginSceneLoginUI.h"
#include "Project/Scenes/LoginScene/UI/LoginSceneProgressUI.h"

REGISTER_SCENE(LoginScene);

namespace
{
const char* AgeRatingOf(SystemLanguage language)
{
    if (language == SystemLanguage::English)
        return "Intro_Rate_ESRB_T";
    return language == SystemLanguage::Korean ? "Intro_Logo_A12" : "Intro_Rate_IARC_12";
}

void ShowTexture(Picture& picture, const GL::TexturePtr& texture)
{
    picture.SetTexture(texture);
    picture.SetNaturalSize();
}
} // namespace

// ---- Loading and closing the scene

void LoginScene::LoadScene()
{
    m_ShowBGPattern = false;
    m_BGColor = Color::Rgb(0x000000);
    FadableScene::LoadScene();
    GL& gl = GL::Inst();
    gl.SetFrameRate(GLConst::TARGET_FRAME_RATE_MID);

    m_StartIntroObj = App().Root().Load(std::string(SCENE_RES_PATH) + "StartIntro");
    m_Camera = m_StartIntroObj->Find<Camera>("StartIntroCamera");
    m_BGTexture = m_StartIntroObj->Find<Picture>("StartIntroPanel/StartIntroBG");
    gl.AdjustCameraPixelRect(*m_Camera);

    m_LoginPanelObj = gl.GameUIRootObj()->Load(std::string(SCENE_RES_PATH) + "LoginPanel");
    m_LoginUI = m_LoginPanelObj->Find("Anchor_MM/LoginUI")->Add<LoginSceneLoginUI>();
    m_LoginUI->m_LoginScene = this;
    m_ProgressUI = m_LoginPanelObj->Find("Anchor_MM/ProgressUI")->Add<LoginSceneProgressUI>();
    m_SubProgressUI = m_LoginPanelObj->Find("Anchor_MM/SubProgressUI")->Add<LoginSceneProgressUI>();
    SetPictures();
}

void LoginScene::SetPictures()
{
    const ConfigData& config = Config();
    ShowTexture(*m_BGTexture, GL::LoadStartBGTexture(config.LastMainQuestChapter()));
    ShowTexture(*m_LoginPanelObj->Find<Picture>("Anchor_TR/LogoVorel"), GL::LoadStartIntroTexture());
    ShowTexture(*m_LoginPanelObj->Find<Picture>("Anchor_TL/LogoRating"),
                GL::LoadStartIntroBGTexture(AgeRatingOf(config.LanguageCode())));
    m_LoginPanelObj->Find("Anchor_BR/LogoGoogle")->SetActive(Build::ClientMarket() == GLEnum::MarketType::GooglePlay);
    m_LoginPanelObj->Find("Anchor_BR/LogoApple")->SetActive(Build::ClientMarket() == GLEnum::MarketType::AppleStore);
}

void LoginScene::LateLoadScene()
{
    GL& gl = GL::Inst();
    // When the game has just started, forget the last server, so that all tables and archives are loaded.
    if (SceneMgr().PrevSceneType() == GLEnum::SceneType::LogoScene)
        Config().LastServerID.Set(ConfigData::SERVER_ID_NONE);
    SoundMgr().PlaySceneSound(GLEnum::SoundPlayType::Loop, GLEnum::LoginSceneSound::BGM_LoginScene);
    gl.HideLoadingPopup();
    DoFadeIn();
    PopupMgr().PopupChangeCallBack.Add(HANDLER(PopupChangeCallBack));
    HttpNetMgr().OnSlowDownload.Add({this, [this](int64_t bytes, double) { SetProgressUIMessage(bytes); }});

    ShowProgressUI(Message::LoadingInitGameMessage, 2);
    Later(&LoginScene::InitManagers);
}

void LoginScene::DestroyScene()
{
    GL& gl = GL::Inst();
    Destroy(m_LoginPanelObj);
    Destroy(m_StartIntroObj);
    GoogleADMgr().HideBottomBanner();
    gl.SetFrameRate(Config().FrameRate());
    FadableScene::DestroyScene();
}

bool LoginScene::ShowServerWait(Result cbData)
{
    if (!IsLeaving() && !std::exchange(m_IsServerWait, true))
        PopupMgr().ShowPopup<CrackInfoPopup>()->m_CommonCBData = cbData;
    return true;
}

// ---- Progress bars and the Start button

void LoginScene::ShowProgressUI(Message messageType, int callCount)
{
    m_NTCBSuccessCount = 0;
    m_NTCallCount = callCount;
    m_ProgressUIMsg = DisplayText(messageType);
    m_LoginUI->Node().SetActive(false);
    m_ProgressUI->Show(m_ProgressUIMsg, 0);
}

void LoginScene::IncreaseProgressValue()
{
    m_ProgressUI->Show(m_ProgressUIMsg, float(++m_NTCBSuccessCount) / float(m_NTCallCount));
}

void LoginScene::SetProgressUIMessage(int64_t downloadedBytes)
{
    m_ProgressUI->SetMessage(Format("{0}\n({1})", m_ProgressUIMsg, downloadedBytes));
}

void LoginScene::ShowSubProgressUI(int step, int total, std::string msg)
{
    App().Single<Analytics>().LogEvent("autologin", {{"msg", msg}});
    m_SubProgressUI->Show("Login - " + msg, float(step) / float(std::max(total, 1)));
}

void LoginScene::ShowLoginUI()
{
    m_ProgressUI->Node().SetActive(false);
    m_SubProgressUI->Node().SetActive(false);
    m_LoginUI->ShowStart();
}

// ---- The advertising banner

void LoginScene::PopupChangeCallBack(bool isPopup)
{
    if (!isPopup)
        GoogleADMgr().ShowBottomBanner();
}

void LoginScene::ShowBannerUnlessNotice() const
{
    if (!m_IsNoticePopup)
        GoogleADMgr().ShowBottomBanner();
}
