#include "Project/Scenes/MapScene.h"

#include "Engine/Core/Numbers.h"
#include "Engine/Interface/DraggableCamera.h"
#include "Engine/Interface/Picture.h"
#include "Engine/Scene/Application.h"
#include "Engine/Scene/Camera.h"
#include "Project/Data/March/KingdomActionData.h"
#include "Project/Global/Managers/Chatting/ChattingManager.h"
#include "Project/Global/Managers/Scene/SceneManager.h"
#include "Project/Global/Managers/Sound/SoundManager.h"
#include "Project/Global/Managers/Time/TimeManager.h"
#include "Project/Popup/Screen.h"
#include "Project/Scenes/MainUI/MainUIManager.h"
#include "Project/Scenes/MainUI/ResourceBarUI.h"

using GLEnum::SceneType;

namespace
{
constexpr GLEnum::GlobalSound TRAVELLING_MUSIC = GLEnum::GlobalSound::BGM_KingdomWorldScene;
constexpr int FRESH_MINUTES = 10;

bool IsHolding(SceneType type)
{
    return type == SceneType::TerritoryScene || type == SceneType::ShrineScene;
}

bool IsKingdomOrWorld(SceneType type)
{
    return type == SceneType::KingdomScene || type == SceneType::WorldScene;
}

bool IsStoryOrReplay(SceneType type)
{
    return type == SceneType::VisualNovelScene || type == SceneType::BattleScene || type == SceneType::BattleFieldScene;
}
} // namespace

Ref<MapScene> MapScene::Current()
{
    const Ref<SceneBase> scene = SceneMgr().CurrScene();
    return scene ? dynamic_cast<MapScene*>(&*scene) : nullptr;
}

// ---- Loading the map

void MapScene::LoadScene()
{
    FadableScene::LoadScene();
    m_TerritoryData = CurrTerritory();
    m_StaleTime = TimeMgr().ServerTime().AddMinutes(FRESH_MINUTES);
    MainUIManager& display = MainUIManager::Inst();
    display.m_OnMainButton = HANDLER(OnMainButtonClick);
    display.m_OnArrow = HANDLER(OnArrowClick);
    display.Part<ResourceBarUI>()->m_OnCounted = {this, [this] { ResUpdateCallBack.Raise(); }};
    ChattingMgr().RegAction(GLEnum::ChattingMessageClass::ActionCheck, HANDLER(KingdomActionCheck));
}

void MapScene::LoadMap(std::string_view templatePath, std::string_view camera, std::string_view background)
{
    m_RootObj = App().Root().Load(templatePath);
    m_Camera = View(m_RootObj).Get<Camera>(camera);
    m_BGTexture = View(m_RootObj).Get<Picture>(background);
    GL::Inst().AdjustCameraPixelRect(*m_Camera);
}

void MapScene::LateLoadScene()
{
    const SceneType type = SceneMgr().CurrSceneType();
    MainUIManager::Inst().SetSceneType(type);
    TakeCurrentHolding();

    if (IsHolding(type))
        SoundMgr().PlaySceneSound(GLEnum::SoundPlayType::Loop, GLEnum::TerritorySceneSound::BGM_TerritoryScene);
    else if (!MusicGoesOn(SceneMgr().PrevSceneType(), type))
        SoundMgr().PlayGlobalSound(GLEnum::SoundPlayType::Loop, TRAVELLING_MUSIC);
    GL::Inst().HideLoadingPopup();
    // The map doesn't know the marches that ended during a story or a replay, so ask the server what they have changed.
    if (IsStoryOrReplay(SceneMgr().PrevSceneType()))
        AllMarches().CheckAll();
}

void MapScene::TakeCurrentHolding()
{
    m_TerritoryData = CurrTerritory();
    MainUIManager::Inst().SetCurrTerritoryData(m_TerritoryData);
}

void MapScene::LateLoadSceneInterval()
{
    if (m_Camera)
        AimArrival(SceneMgr().PrevSceneType());
    DoFadeIn();
}

void MapScene::ShowTargetHero() const
{
    m_TerritoryData->ShowTargetHeroInfo(GL::Inst().TargetHeroHiredID());
    GL::Inst().SetTargetHeroHiredID(-1);
}

// ---- Frame updates, pausing and quitting

void MapScene::UpdateScene()
{
    FadableScene::UpdateScene();
    // Don't check `m_TerritoryData` instead: it may still be the previous holding, while the models already use the
    // current one.
    if (!CurrTerritory())
        return;
    StepModels();
    if (TimeMgr().ServerTime() < m_StaleTime)
        return;
    m_StaleTime = TimeMgr().ServerTime().AddMinutes(FRESH_MINUTES);
    ReadLands();
}

void MapScene::KingdomActionCheck()
{
    AllMarches().CheckAll();
}

void MapScene::OnPause(bool paused)
{
    if (!paused && !GL::Inst().IsExternalProcessing())
        TimeMgr().SyncServerData(true);
}

// The game normally tells the server about moved items when the player closes a hero's card. If the player quits before
// that, tell the server now.
void MapScene::OnQuit()
{
    if (const Ptr<TerritoryData> holding = CurrTerritory())
        holding->SendItemMoves();
}

bool MapScene::HandleBackKey()
{
    return MainUIManager::Inst().HandleBackKey();
}

Vec2 MapScene::ViewOvershoot(Vec2 leftAndBottom, Vec2 rightAndTop) const
{
    const Rect map = Widget::WorldBounds(*m_Camera->Node().Get<DraggableCamera>()->m_BoundsRoot);
    return Rect{map.min + leftAndBottom, map.max - rightAndTop}.OffsetInto(m_Camera->WorldRect());
}

// ---- Leaving the map

void MapScene::LaunchNextScene(SceneType nextSceneType, bool isReload)
{
    const bool wasOpen = !IsCovered();
    FadableScene::LaunchNextScene(nextSceneType, isReload);
    if (m_Camera && wasOpen && IsFadeOut())
        AimDeparture(nextSceneType);
}

void MapScene::DestroyScene()
{
    Destroy(m_RootObj);
    m_TerritoryData = nullptr;
    const SceneType type = SceneMgr().CurrSceneType();
    const SceneType next = SceneMgr().NextSceneType();
    if (!IsMap(next))
        MainUIManager::Destroy();
    if (!IsHolding(type) && !MusicGoesOn(type, next))
        SoundMgr().StopGlobalSound(TRAVELLING_MUSIC);
}

// ---- Camera movement while the scene fades in or out

MapScene::Shot MapScene::ShotOf(const Ref<SceneObject>& focus, float size, Vec2 aside) const
{
    if (!focus)
        return {{}, size};
    const Vec2 middle = focus->WorldPosition() - aside * (2 * size / GL::Inst().UICameraScreenSize().y);
    return {m_Camera->Node().Get<DraggableCamera>()->RestingPlace(middle, size), size};
}

MapScene::Shot MapScene::ShotHere(float size) const
{
    return ShotOf(m_Camera->Node(), size);
}

void MapScene::AimArrival(SceneType from)
{
    const Ref<SceneObject> focus = FindFocusObject();
    m_Open = ShotOf(focus, m_RestingSize);
    m_Covered = IsHolding(from)          ? ShotOf(focus, CAMERA_ZOOM_IN)
                : IsKingdomOrWorld(from) ? ShotOf(focus, CameraMaxZoom())
                                         : m_Open;
}

void MapScene::AimDeparture(SceneType to)
{
    m_Open = ShotHere(m_RestingSize);
    m_Covered = IsHolding(to) ? ShotOf(FindFocusObject(), CAMERA_ZOOM_IN) : ShotHere(CameraMaxZoom());
}

void MapScene::UpdateEffect(float alpha)
{
    FadableScene::UpdateEffect(alpha);
    if (!m_Camera)
        return;
    const float share = Clamp01(alpha);
    m_Camera->SetSize(m_Open.size + (m_Covered.size - m_Open.size) * share);
    m_Camera->Node().SetPosition(m_Open.place + (m_Covered.place - m_Open.place) * share);
}
