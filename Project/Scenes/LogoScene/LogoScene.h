#pragma once

#include "Project/Scenes/FadableScene.h"

// The first scene of every run: the store's logo where the market asks for it, then the maker's. Each fades in, stands
// for a moment and fades out; then the login scene follows.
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
        None, // as large as it is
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
    // How long the current logo has stood; none before it is shown.
    std::optional<float> m_CurrDeltaTime;
};
