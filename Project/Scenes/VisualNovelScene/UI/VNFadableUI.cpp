#include "Project/Scenes/VisualNovelScene/UI/VNFadableUI.h"

#include "Engine/Core/Easing.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Interface/Widget.h"
#include "Engine/Scene/Application.h"
#include "Project/Data/Story/VNSceneData.h"
#include "Project/Global/GL.h"
#include "Project/Global/Managers/Sound/SoundManager.h"
#include "Project/Scenes/FadableScene.h"

using enum GLEnum::VNSpriteFadeType;

namespace
{
bool IsFadeOutAnim(GLEnum::VNSpriteFadeType type)
{
    constexpr std::array LEAVING = {LeftOut,   RightOut,      FadeOut,   ShakeOut,       TopOut,
                                    BottomOut, DoubleFadeOut, FadeInOut, ZoomOutFadeOut, ZoomInFadeOut};
    return std::ranges::count(LEAVING, type) > 0;
}
} // namespace

void VNFadableUI::OnCreate()
{
    m_InitialPosition = Node().Position();
    m_InitialScale = Node().Scale();
    m_Offstage = (Widget::LocalBounds(Node()).Size() + GL::Inst().UICameraScreenSize()) * 0.5f;
    if (m_SpriteFadeType == Invert)
        Node().SetAngles({0, 180, 0});
    StartRoutine(Play());
}

Routine VNFadableUI::Play()
{
    Apply(0);
    if (m_EffectDelay > 0)
        Node().SetAlpha(0);
    else if (m_SpriteFadeType == Vibrate)
        GL::Inst().Vibrate();
    // A story begins behind a closed cover, where nobody would see the effect.
    co_await Until([] { return !FadableScene::IsCovered(); });
    co_await Seconds(m_EffectDelay);

    Node().SetAlpha(1);
    if (m_SpriteFadeType == Vibrate)
        GL::Inst().Vibrate();
    if (!m_Sound.empty())
        SoundMgr().PlaySceneSound(GLEnum::SoundPlayType::OneShot, m_Sound);

    const float duration = VNSceneEffectData::FadeDuration(m_SpriteFadeType);
    for (float elapsed = 0; elapsed < duration; elapsed += App().Time().Delta())
    {
        Apply(elapsed / duration);
        co_await NextFrame();
    }
    Apply(1);
    if (IsFadeOutAnim(m_SpriteFadeType))
        Destroy(Ref<SceneObject>(Node()));
}

void VNFadableUI::Apply(float progress)
{
    const Vec2 home = m_InitialPosition;
    const auto coming = [=](float from, float to) { return MathUtil::QuinticOut(progress, from, to - from); };
    const auto going = [=](float from, float to) { return MathUtil::QuinticIn(progress, from, to - from); };
    SceneObject& object = Node();
    switch (m_SpriteFadeType)
    {
    case Shake:
    case ShakeOut: return object.SetScale(m_InitialScale + Vec2{1, 1} * MathUtil::Punch(progress, 0.2f));
    case LeftIn: return object.SetX(coming(-m_Offstage.x, home.x));
    case RightIn: return object.SetX(coming(m_Offstage.x, home.x));
    case TopIn: return object.SetY(coming(m_Offstage.y, home.y));
    case BottomIn: return object.SetY(coming(-m_Offstage.y, home.y));
    case LeftOut: return object.SetX(going(home.x, -m_Offstage.x));
    case RightOut: return object.SetX(going(home.x, m_Offstage.x));
    case TopOut: return object.SetY(going(home.y, m_Offstage.y));
    case BottomOut: return object.SetY(going(home.y, -m_Offstage.y));
    case FadeIn: return object.SetAlpha(progress);
    case FadeOut: return object.SetAlpha(1 - progress);
    case DoubleFadeOut: return object.SetAlpha(1 - std::fmod(2 * progress, 1.f));
    case FadeInOut: return object.SetAlpha(std::min({progress / 0.3f, 1.f, (1 - progress) / 0.2f}));
    case ZoomOutFadeOut: return Zoom(1 - progress, 1 - progress);
    case ZoomOutFadeIn: return Zoom(progress, 2 - progress);
    case ZoomInFadeOut: return Zoom(1 - progress, 1 + progress);
    case ZoomInFadeIn: return Zoom(MathUtil::SpringProgress(progress), MathUtil::SpringProgress(progress));
    default: return;
    }
}

void VNFadableUI::Zoom(float alpha, float scale)
{
    Node().SetAlpha(Clamp01(alpha));
    Node().SetScale(m_InitialScale * scale);
}
