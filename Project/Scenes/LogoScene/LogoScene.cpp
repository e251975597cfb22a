#include "Project/Scenes/LogoScene/LogoScene.h"

#include "Engine/Draw/Texture.h"
#include "Engine/Interface/Picture.h"
#include "Engine/Interface/Sprite.h"
#include "Engine/Scene/Application.h"
#include "Project/Global/Build.h"
#include "Project/Global/GL.h"
#include "Project/Global/Managers/Scene/SceneManager.h"
#include "Project/Global/Managers/Sound/SoundManager.h"

REGISTER_SCENE(LogoScene);

void LogoScene::LoadScene()
{
    m_ShowBGPattern = false;
    m_BGColor = Color::Rgb(0x000000);
    FadableScene::LoadScene();
    m_LogoPanelObj = GL::Inst().GameUIRootObj()->Load("Prefabs/LogoScene/LogoPanel");
    if (Build::ClientMarket() == GLEnum::MarketType::GooglePlay)
        m_LogoDataList.push_back({"Logo_GooglePlay"});
    m_LogoDataList.push_back({"Logo_Vorel"});
    GL::Inst().HideLoadingPopup();
}

void LogoScene::LateLoadScene()
{
    SoundMgr().PlaySceneSound(GLEnum::SoundPlayType::OneShot, GLEnum::LogoSceneSound::EFM_Logo);
}

void LogoScene::UpdateScene()
{
    FadableScene::UpdateScene();
    if (m_CurrLogoIndex >= m_LogoDataList.size() || IsFadeIn() || IsFadeOut())
        return;
    if (!m_CurrDeltaTime)
        ShowLogo(m_LogoDataList[m_CurrLogoIndex]);
    if (*m_CurrDeltaTime < SHOW_DURATION)
    {
        *m_CurrDeltaTime += App().Time().Delta();
        return;
    }

    m_CurrDeltaTime.reset();
    if (++m_CurrLogoIndex < m_LogoDataList.size())
        DoFadeOut();
    else
        LaunchNextScene(GLEnum::SceneType::LoginScene, false);
}

void LogoScene::DestroyScene()
{
    GL::Inst().InitLang();
    Destroy(m_LogoPanelObj);
}

// Only pictures are supported. For any other kind of logo the background stays empty.
void LogoScene::ShowLogo(const LogoData& data)
{
    const Ref<Picture> logo = m_LogoPanelObj->Find<Picture>("LogoTexture");
    logo->SetTexture(data.m_LogoType == LogoType::Image ? Texture::Find("Textures/Logo/" + data.m_SpriteName)
                                                        : nullptr);
    logo->SetNaturalSize();
    if (data.m_StretchMethod == StretchMethod::Fill)
        GL::Inst().StretchToFill(*logo);
    else if (data.m_StretchMethod == StretchMethod::Fit)
        GL::Inst().StretchToFit(*logo);
    m_LogoPanelObj->Find<Sprite>("BGSprite")->SetColor(data.m_BGColor);
    m_CurrDeltaTime = 0;
    DoFadeIn();
}
