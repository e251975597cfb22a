#include "Project/Scenes/WorldScene/WorldScene.h"

#include "Engine/Interface/DraggableCamera.h"
#include "Engine/Interface/Picture.h"
#include "Engine/Scene/Camera.h"
#include "Project/Data/World/WorldData.h"
#include "Project/Effect/MapEffects.h"
#include "Project/Global/Managers/Scene/SceneManager.h"
#include "Project/Network/Http/Protocol/Maps.h"
#include "Project/Popup/ArmyBases/ArmyBaseIntroPopup/ArmyBaseIntroPopup.h"
#include "Project/Popup/Screen.h"
#include "Project/Scenes/MainUI/MainTitleUI.h"
#include "Project/Scenes/MainUI/MainUIManager.h"
#include "Project/Scenes/WorldScene/UI/WorldUI.h"

REGISTER_SCENE(WorldScene);

using GLEnum::SceneType;

namespace
{
constexpr Vec2 PAGING_ARROW_GAB{100, 100};
// The middle of the area that no button of the main display covers, as an offset from the middle of the screen.
constexpr Vec2 FREE_MIDDLE{-5, -32};

// The size of the camera's view while the world map is completely faded out. `from` is the scene from which the player
// came to the world map.
float SizeAfter(SceneType from)
{
    const bool isClose =
        from == SceneType::TerritoryScene || from == SceneType::ShrineScene || from == SceneType::KingdomScene;
    return isClose ? SceneBase::CAMERA_ZOOM_IN : SceneBase::CAMERA_ZOOM_DEF;
}
} // namespace

void WorldScene::LoadScene()
{
    MapScene::LoadScene();
    LoadMap("Prefabs/WorldScene/WorldRoot", "WorldCamera", "BGTexture00");
    const View view(m_RootObj);
    m_BGTexture->SetTexture(GL::Inst().LoadResMgrWorldBGTexture());
    view.Get<Picture>("BGTexture01")->SetTexture(m_BGTexture->GetTexture());
    view.Get<Picture>("StartBGTexture")->SetTexture(GL::Inst().LoadResMgrWorldStartBGTexture());
    m_WorldUI = view["WorldUI"]->Add<WorldUI>();
    ShowPage();
}

void WorldScene::LateLoadScene()
{
    MapScene::LateLoadScene();
    const Ref<Widget> sky = View(m_RootObj).Get<Widget>("MapEffects");
    ShowMapEffects(sky->Node(), sky->Size(), WORLD_SKY);
}

void WorldScene::UpdateScene()
{
    MapScene::UpdateScene();
    const Vec2 overshoot = ViewOvershoot(PAGING_ARROW_GAB, PAGING_ARROW_GAB);
    const int address = m_WorldData->m_WorldAddress;
    MainUIManager& display = MainUIManager::Inst();
    display.ShowArrow(MapArrow::Left, overshoot.x < 0 && m_PageIndex > 0);
    display.ShowArrow(MapArrow::Right,
                      overshoot.x > 0 && (m_PageIndex + 1) * KINGDOMCOUNT_PER_PAGE < m_WorldData->m_TotalKingdomCount);
    display.ShowArrow(MapArrow::Top, overshoot.y > 0 && address > 0);
    display.ShowArrow(MapArrow::Bottom, overshoot.y < 0 && address < Tuning().RealWorldCount() - 1);
}

void WorldScene::DestroyScene()
{
    DestroyTitle();
    MapScene::DestroyScene();
}

// ---- Camera movement while the scene fades in or out

void WorldScene::AimArrival(SceneType from)
{
    const UserInfoData& user = User();
    const bool isFromHolding = from == SceneType::TerritoryScene || from == SceneType::ShrineScene;
    Ref<SceneObject> focus;
    if (from == SceneType::WorldScene)
        focus = m_WorldUI->GetEndObject(user.m_PrevWorldPageIndex >= user.m_CurrWorldPageIndex);
    else if (from == SceneType::ArmyBaseScene)
        focus = m_WorldUI->GetCapitalObject();
    else
        focus = m_WorldUI->GetLandObject(isFromHolding || user.m_CurrKingdomID == -1 ? m_TerritoryData->m_KingdomID
                                                                                     : user.m_CurrKingdomID);
    if (!focus)
        focus = m_WorldUI->GetEndObject(false);
    m_Open = ShotOf(focus, m_RestingSize, FREE_MIDDLE);
    m_Covered = ShotOf(focus, SizeAfter(from), FREE_MIDDLE);
}

void WorldScene::AimDeparture(SceneType)
{
    m_Turning.Stop();
    const Ref<SceneObject> focus = m_WorldUI->GetLandObject(User().m_CurrKingdomID);
    m_Open = ShotHere(m_RestingSize);
    m_Covered = focus ? ShotOf(focus, SizeAfter(SceneMgr().PrevSceneType())) : m_Open;
}

// ---- Pages of the world map

void WorldScene::ShowPage()
{
    m_WorldData = User().CurrWorldData();
    if (!m_WorldData)
        m_WorldData = MakePtr<WorldData>();
    m_PageIndex = User().m_CurrWorldPageIndex;
    const bool showsCapital = m_PageIndex == 0 && m_WorldData->m_BaseInfo;
    View(m_RootObj).Show("StartBGTexture", showsCapital);
    m_WorldUI->ResetLandUI(m_WorldData, m_PageIndex * KINGDOMCOUNT_PER_PAGE, showsCapital);
}

void WorldScene::OnArrowClick(MapArrow arrow)
{
    if (!IsCovered())
        m_Turning = StartRoutine(this, TurnPage(arrow));
}

// The screen stays faded out during the request. It fades in again whatever the reply is.
Routine WorldScene::TurnPage(MapArrow arrow)
{
    using enum Message;
    using Result = WorldAddrKingdomListCBData;
    const int step = arrow == MapArrow::Left || arrow == MapArrow::Top ? -1 : 1;
    const auto answer = std::make_shared<Ptr<CommonCBData>>();
    const auto keep = [answer](const Ptr<CommonCBData>& result) { *answer = result; };
    NetCallBack tell;
    if (arrow == MapArrow::Left || arrow == MapArrow::Right)
    {
        HttpNetMgr().WorldKingdomList(m_WorldData->m_WorldID, KINGDOMCOUNT_PER_PAGE, m_PageIndex + step, keep);
        tell = Reply().Behind(Cover::None);
    }
    else
    {
        HttpNetMgr().WorldAddrKingdomList(m_WorldData->m_WorldAddress + step, KINGDOMCOUNT_PER_PAGE, m_PageIndex, keep);
        tell = Reply(&Result::AddrResCode)
                   .Alert(Result::ADDRRES_NOADDR, InvalidAddrTitle, InvalidAddrMessage)
                   .Behind(Cover::None);
    }
    m_Camera->Node().Get<DraggableCamera>()->Stop();
    m_Open = m_Covered = ShotHere(m_RestingSize);
    DoFadeOut();
    co_await Until([&] { return *answer && !IsFadeOut(); });

    if (User().CurrWorldData() != m_WorldData)
    {
        ShowPage();
        AimArrival(SceneType::WorldScene);
    }
    DoFadeIn();
    tell(*answer);
}

// ---- The world's title

void WorldScene::ShowWorldTitleUI()
{
    const WorldData& world = *m_WorldData;
    if (std::exchange(m_PreviousWorldID, world.m_WorldID) == world.m_WorldID)
        return;
    DestroyTitle();
    const Ref<MainTitleUI> title = MainUIManager::Inst().Part<MainTitleUI>();
    const std::string name = Tuning().RealWorldName(world.m_WorldID);
    if (!world.IsGuild() || world.m_BaseTaxRate <= 0)
        title->ShowTitle(name);
    else if (DM::Inst().IsShowWorldView(world.m_WorldID))
        PopupMgr().ShowPopup<ArmyBaseIntroPopup>()->m_WorldData = m_WorldData;
    else
        title->ShowTitle(
            name, Words(Caption::ArmyBaseTaxInfo, StringUtil::GetPercentString(world.m_BaseTaxRate, 0, false, false)));
}

void WorldScene::DestroyTitle()
{
    if (!MainUIManager::IsInit())
        return;
    const Ref<MainTitleUI> title = MainUIManager::Inst().Part<MainTitleUI>();
    title->DestroyTitle();
    title->DestroySubTitle();
}
