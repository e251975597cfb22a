#pragma once

#include "Engine/Scene/SceneObject.h"
#include "Project/Scenes/SceneBase.h"

class Panel;
class Sprite;

// The base of every scene. Its cover closes when the scene is left, and opens when the next scene is ready. The cover
// is black, but between two maps it is white and has clouds. All scenes share the cover and the background.
class FadableScene : public SceneBase
{
public:
    static constexpr float DEFAULT_FADEIN_DURATION = 0.5f;
    static constexpr float DEFAULT_FADEOUT_DURATION = 0.5f;

    FadableScene();

    static bool IsMap(GLEnum::SceneType type);
    static bool MusicGoesOn(GLEnum::SceneType from, GLEnum::SceneType to);

    // An override of LoadScene or UpdateScene must call the base function.
    void LoadScene() override;
    void UpdateScene() override;
    void DestroyScene() override {}
    // Closes the popups, fades out and switches the scene. A second call during the fade-out only changes the
    // destination.
    void LaunchNextScene(GLEnum::SceneType nextSceneType, bool isReload) override;

    // A scene calls this when its content is ready.
    void DoFadeIn();
    void DoFadeOut();
    // Whether the cover is visible, even if only in part.
    static bool IsCovered();
    bool IsFadeIn() const { return m_Fade == Fade::In; }
    bool IsFadeOut() const { return m_Fade == Fade::Out; }

    Color FadeColor() const { return m_FadeColor; }
    void SetFadeColor(Color color) { m_FadeColor = color; }
    float FadeInDuration() const { return m_FadeInDuration; }
    void SetFadeInDuration(float seconds) { m_FadeInDuration = seconds; }
    float FadeOutDuration() const { return m_FadeOutDuration; }
    void SetFadeOutDuration(float seconds) { m_FadeOutDuration = seconds; }
    void SetEmptyBGColor(Color color);

    // Where a map camera of this size must stand to show the object without seeing past the map.
    static Vec2 GetTargetPos(const Ref<SceneObject>& focusObj, const Ref<SceneObject>& camObj, float size);

protected:
    virtual void PrepareLoadScene();
    virtual void OnFadeInEnd() {}
    virtual void OnFadeOutEnd() {}
    // Called during a fade. `alpha` is 1 when the screen is fully covered.
    virtual void UpdateEffect(float alpha);

    // Set both before LoadScene, which reads them.
    bool m_ShowBGPattern = true;
    Color m_BGColor;

private:
    enum class Fade
    {
        None,
        In,
        Out
    };

    void SetCloudMode(GLEnum::SceneType from, GLEnum::SceneType to);
    void FindPanel();
    void StartFade(Fade fade);
    void ShowClouds() const;

    Ref<Panel> m_FadablePanel;
    Ref<Sprite> m_FadablePlane;
    Ref<Sprite> m_EmptyBGSprite;
    bool m_IsCloudMode = false;
    Color m_FadeColor;
    Fade m_Fade = Fade::None;
    float m_FadeDeltaTime = 0;
    float m_FadeInDuration = DEFAULT_FADEIN_DURATION;
    float m_FadeOutDuration = DEFAULT_FADEOUT_DURATION;
};
