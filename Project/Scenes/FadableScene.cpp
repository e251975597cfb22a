#include "Project/Scenes/FadableScene.h"

#include "Engine/Core/Easing.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Device/Analytics.h"
#include "Engine/Interface/DraggableCamera.h"
#include "Engine/Interface/Panel.h"
#include "Engine/Interface/Sprite.h"
#include "Engine/Interface/Stage.h"
#include "Engine/Scene/Camera.h"
#include "Project/Data/Common/IHolding.h"
#include "Project/Data/ConfigData.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Global/GL.h"
#include "Project/Global/Managers/Effect/EffectManager.h"
#include "Project/Global/Managers/InstantMessage/InstantMessageManager.h"
#include "Project/Global/Managers/PopupManager/PopupManager.h"
#include "Project/Global/Managers/Scene/SceneManager.h"
#include "Project/Global/Managers/Sound/SoundManager.h"

using GLEnum::SceneType;

namespace
{
struct Cloud
{
    const char* name;
    Vec2 open;
    Vec2 closed;
    // 2 for the clouds at the sides, which are already closed when the cover's alpha is 0.5.
    float speed = 1;
};

constexpr Cloud CLOUDS[] = {
    {"CloudLeft", {-1500, 0}, {-700, 0}, 2},
    {"CloudRight", {1500, 0}, {700, 0}, 2},
    {"CloudTop", {0, 900}, {0, 300}},
    {"CloudBottom", {0, -900}, {0, -300}},
    {"CloudTopLeft", {-700, 300}, {-300, 180}},
    {"CloudTopRight", {700, 300}, {375, 225}},
    {"CloudBottomLeft", {-700, -300}, {-500, -300}},
    {"CloudBottomRight", {700, -300}, {750, -450}},
};

// Without a holding the game can only start over.
SceneType SceneOfHolding()
{
    if (const IHolding* holding = CurrentHolding())
        return holding->IsShrine() ? SceneType::ShrineScene : SceneType::TerritoryScene;
    Log::Warning("FadableScene::LaunchNextScene:CurrTerritoryData is NULL!!!");
    return SceneType::LogoScene;
}
} // namespace

FadableScene::FadableScene()
{
    const SceneManager& scenes = SceneMgr();
    SetCloudMode(scenes.PrevSceneType(), scenes.CurrSceneType());
}

bool FadableScene::IsMap(SceneType type)
{
    using enum SceneType;
    return type == TerritoryScene || type == KingdomScene || type == WorldScene || type == ShrineScene ||
           type == ArmyBaseScene;
}

// Whether the music of the scene `from` continues in the scene `to`. When the map of army bases opens, the music always
// starts again.
bool FadableScene::MusicGoesOn(SceneType from, SceneType to)
{
    using enum SceneType;
    if (from == KingdomScene || from == WorldScene || from == ArmyBaseScene)
        return to == KingdomScene || to == WorldScene;
    return from == to && from != VisualNovelScene;
}

void FadableScene::LoadScene()
{
    PrepareLoadScene();
    SoundMgr().SetMusicVolume(1);
    FindPanel();
    ShowClouds();
    m_FadablePlane->SetColor(m_FadeColor);

    const Ref<SceneObject> background = GL::Inst().GameUIRootObj()->Find("BGPanel");
    background->Find("BGSprite")->SetActive(m_ShowBGPattern);
    m_EmptyBGSprite = background->Find<Sprite>("EmptyBGSprite");
    SetEmptyBGColor(m_BGColor);
}

void FadableScene::PrepareLoadScene()
{
    SoundMgr().MakeSceneSoundList(SceneMgr().CurrSceneType());
}

void FadableScene::FindPanel()
{
    const Ref<SceneObject> root = GL::Inst().GameUIRootObj();
    if (!root->Find("FadablePanel"))
        root->Load("Prefabs/FadableScene/FadablePanel");
    m_FadablePanel = root->Find<Panel>("FadablePanel");
    m_FadablePlane = root->Find<Sprite>("FadablePanel/FadablePlane");
}

void FadableScene::SetEmptyBGColor(Color color)
{
    m_BGColor = color;
    if (m_EmptyBGSprite)
        m_EmptyBGSprite->SetColor(color);
}

void FadableScene::LaunchNextScene(SceneType nextSceneType, bool isReload)
{
    GL& gl = GL::Inst();
    if (gl.IsInitManager())
        App().Single<Analytics>().SetCurrentScreen(NameOf(nextSceneType));
    if (nextSceneType == SceneMgr().CurrSceneType() && !isReload)
        return;

    // At a time scale of 0 the fade would never end.
    App().Time().SetScale(1);
    const SceneType next = nextSceneType == SceneType::TerritoryScene ? SceneOfHolding() : nextSceneType;
    // The cover is plain black or has clouds. Don't change that while the player sees the cover.
    if (!IsCovered())
    {
        SetCloudMode(SceneMgr().CurrSceneType(), next);
        ShowClouds();
    }
    PopupMgr().CloseAllPopup();
    EffectMgr().DestroyAllEffects();
    InstantMgr().ClearMessage();
    if (!IsFadeOut())
        DoFadeOut();
    // `true` loads the scene even if it is already open. Otherwise the screen would stay faded out.
    SceneMgr().LaunchScene(next, m_FadeOutDuration, true);
}

Vec2 FadableScene::GetTargetPos(const Ref<SceneObject>& focusObj, const Ref<SceneObject>& camObj, float size)
{
    if (!focusObj)
        return {};
    camObj->Get<Camera>()->SetSize(CAMERA_ZOOM_DEF);
    return camObj->Get<DraggableCamera>()->RestingPlace(focusObj->WorldPosition(), size);
}

// ---- Fading in and out

bool FadableScene::IsCovered()
{
    const Ref<SceneObject> cover = GL::Inst().GameUIRootObj()->Find("FadablePanel");
    return cover && cover->IsActive();
}

// Does nothing once the scene is being left.
void FadableScene::DoFadeIn()
{
    if (SceneMgr().NextSceneType() == SceneType::None)
        StartFade(Fade::In);
}

void FadableScene::DoFadeOut()
{
    if (!IsCovered())
        m_FadablePanel->SetAlpha(0);
    StartFade(Fade::Out);
}

void FadableScene::StartFade(Fade fade)
{
    m_Fade = fade;
    m_FadeDeltaTime = 0;
    m_FadablePlane->SetColor(m_FadeColor);
    m_FadablePanel->Node().SetActive(true);
}

void FadableScene::UpdateScene()
{
    if (m_Fade == Fade::None)
        return;
    const bool isIn = IsFadeIn();
    // The cover stays closed until the scene's textures are loaded, or the player would see them appear.
    if (isIn && m_FadeDeltaTime == 0 && Stage::Current().LacksATexture())
        return;
    const float duration = isIn ? m_FadeInDuration : m_FadeOutDuration;
    const bool isOver = m_FadeDeltaTime >= duration;
    m_FadeDeltaTime += App().Time().Delta();

    // Clamped, since after a long frame the sine would already fall again.
    const float share = isOver ? 1 : MathUtil::SinusoidalOut(Clamp01(m_FadeDeltaTime / duration));
    // A fade-out never makes the cover more transparent than it already is.
    const float alpha = isIn ? 1 - share : std::max(share, m_FadablePanel->Alpha());
    m_FadablePanel->SetAlpha(alpha);
    UpdateEffect(alpha);
    const SceneType next = SceneMgr().NextSceneType();
    if (!isIn && next != SceneType::None)
        SoundMgr().SetMusicVolume(MusicGoesOn(SceneMgr().CurrSceneType(), next) ? 1 : 1 - share);
    if (!isOver)
        return;

    m_Fade = Fade::None;
    m_FadablePanel->Node().SetActive(!isIn);
    isIn ? OnFadeInEnd() : OnFadeOutEnd();
}

// ---- Clouds during a fade

void FadableScene::SetCloudMode(SceneType from, SceneType to)
{
    m_IsCloudMode = Config().SceneEffectOn() && IsMap(from) && IsMap(to);
    m_FadeColor = Color::Rgb(m_IsCloudMode ? 0xFFFFFF : 0x000000);
}

void FadableScene::ShowClouds() const
{
    m_FadablePanel->Node().Find("CloudPlane")->SetActive(m_IsCloudMode);
    m_FadablePanel->Node().Find("DecoObject")->SetActive(m_IsCloudMode);
}

void FadableScene::UpdateEffect(float alpha)
{
    if (!m_IsCloudMode)
        return;
    const Ref<SceneObject> plane = m_FadablePanel->Node().Find("CloudPlane");
    for (const Cloud& cloud : CLOUDS)
        plane->Find(cloud.name)->SetPosition(cloud.open + (cloud.closed - cloud.open) * Clamp01(alpha * cloud.speed));
    m_FadablePlane->SetAlpha(alpha);
}
