#pragma once

#include "Project/Scenes/FadableScene.h"

// The first scene of every run: the store's logo where the market asks for it, then the maker's. Each fades in, stands
// for a moment and fades out; then the login scene follows.
class LogoScene : public FadableScene
{
public:
    static constexpr float SHOW_DURATION = 0.5f;

private:
    void LoadScene() override;
    void LateLoadScene() override;
    void UpdateScene() override;
    void DestroyScene() override;

    void ShowLogo(const std::string& name);

    Ref<SceneObject> m_LogoPanelObj;
    // The names of their pictures.
    std::vector<std::string> m_LogoDataList;
    size_t m_CurrLogoIndex = 0;
    // How long the current logo has stood; none before it is shown.
    std::optional<float> m_CurrDeltaTime;
};
