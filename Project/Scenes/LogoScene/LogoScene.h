#pragma once

#include "Project/Scenes/FadableScene.h"

// The first scene of every run. Shows the logo of the game's maker. In builds for some stores, the store's logo comes
// first. Then the login scene follows.
class LogoScene : public FadableScene
{
public:
    static constexpr float SHOW_DURATION = 0.5f;

    enum class LogoType
    {
        None = -1,
        Image,
        Video
    };
    enum class StretchMethod
    {
        None, // natural size
        Fit,
        Fill
    };
    struct LogoData
    {
        std::string m_SpriteName;
        Color m_BGColor{};
        LogoType m_LogoType = LogoType::Image;
        StretchMethod m_StretchMethod = StretchMethod::None;
    };

private:
    void LoadScene() override;
    void LateLoadScene() override;
    void UpdateScene() override;
    void DestroyScene() override;

    void ShowLogo(const LogoData& data);

    Ref<SceneObject> m_LogoPanelObj;
    std::vector<LogoData> m_LogoDataList;
    size_t m_CurrLogoIndex = 0;
    // In seconds: how long the current logo has been fully visible. Empty before it is shown.
    std::optional<float> m_CurrDeltaTime;
};
