#pragma once

#include "Engine/Scene/SceneObject.h"
#include "Project/Scenes/SceneBase.h"

class Panel;
class Sprite;

// The base of every scene: a cover that closes when the scene is left and opens when the next one is ready, black, or
// white with clouds between two maps. All scenes share that cover and the background.
class FadableScene : public SceneBase
{
public:
    static constexpr float DEFAULT_FADEIN_DURATION = 0.5f;
    static constexpr float DEFAULT_FADEOUT_DURATION = 0.5f;

    FadableScene();

    static bool IsMap(GLEnum::SceneType type);
    // Whether the music of one scene goes on in the next.
    static bool MusicGoesOn(GLEnum::SceneType from, GLEnum::SceneType to);

    // A scene that overrides these two calls them as well.
    void LoadScene() override;
    void UpdateScene() override;
    void DestroyScene() override {}
    // Closes what is open, fades out, and asks for the switch. While it fades out, only the destination changes.
    void LaunchNextScene(GLEnum::SceneType nextSceneType, bool isReload) override;

    // A scene calls this when its content is ready.
    void DoFadeIn();
    void DoFadeOut();
    // While any of the cover is there.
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
    // Moves the clouds.
    virtual void UpdateEffect(float alpha);

    // Both are read by LoadScene.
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
