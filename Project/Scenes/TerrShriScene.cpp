#include "Project/Scenes/TerrShriScene.h"

#include "Engine/Core/Numbers.h"
#include "Engine/Interface/Picture.h"
#include "Engine/Scene/Camera.h"
#include "Project/Data/Hero/HeroSklllNotifyMgr.h"
#include "Project/Effect/MapEffects.h"
#include "Project/Global/Managers/Scene/SceneManager.h"
#include "Project/Popup/Screen.h"

#include <cmath>

using GLEnum::BuildingType;

namespace
{
// Half the height of the camera's view after the fade-in. On a narrow screen, the view is larger, so that the buttons
// at the screen's edges don't cover the outer lands.
float RestingZoom()
{
    constexpr float WIDE_SCREEN = 16 / 9.f, NARROW_ZOOM = 392;
    const float narrowness = (WIDE_SCREEN - GL::UIResRatio()) / (WIDE_SCREEN - Camera::NARROWEST_RATIO);
    return std::lerp(SceneBase::CAMERA_ZOOM_DEF, NARROW_ZOOM, Clamp01(narrowness));
}
} // namespace

Ref<TerrShriScene> TerrShriScene::Current()
{
    return SceneMgr().CurrScene().As<TerrShriScene>();
}

void TerrShriScene::LateLoadScene()
{
    MapScene::LateLoadScene();
    ShowMapEffects(View(m_RootObj)["MapEffects"], m_BGTexture->Size(), HOLDING_SKY);
}

void TerrShriScene::AimArrival(GLEnum::SceneType)
{
    const Shot close = ShotOf(FindFocusObject(), RestingZoom()), wide{{}, CameraMaxZoom()};
    // The camera zooms in from `m_Covered` to `m_Open`, so `m_Open` must have the smaller size. If the map is too small
    // for `close`, `wide` is the smaller one.
    std::tie(m_Open, m_Covered) = wide.size > close.size ? std::pair(close, wide) : std::pair(wide, close);
}

void TerrShriScene::AimDeparture(GLEnum::SceneType)
{
    const Shot close = ShotHere(RestingZoom()), wide = ShotHere(CameraMaxZoom());
    std::tie(m_Open, m_Covered) = wide.size > close.size ? std::pair(close, wide) : std::pair(wide, close);
}

void TerrShriScene::ShowBuilding(BuildingType type, int tabIndex, int tabSubIndex)
{
    const Ptr<TerritoryLandData> land =
        m_TerritoryData->GetLandData(type == BuildingType::Patrol ? BuildingType::Castle : type);
    if (land)
        ShowBuildingInfoPopup(type, land, tabIndex, tabSubIndex);
}

void TerrShriScene::OnFadeInEnd()
{
    MapScene::OnFadeInEnd();
    GL& gl = GL::Inst();
    const UserInfoData& user = User();
    const TerritoryData& holding = *m_TerritoryData;

    gl.ShowCrackLog();
    if (holding.IsHeroAttrDataExist())
        holding.OpenHeroAttrTransPopup();
    OfferUndeliveredPurchase();
    holding.SklllNotifyMgr().CheckHeroNewSkill();
    holding.SetNewHeroItemUIData();
    user.CheckDailyAttendance(false);
    if (holding.IsShrine())
        HttpNetMgr().ShrineExplorationList({});
    if (!holding.LandOnMap())
        HttpNetMgr().TerritoryList(Reply());
    ShowTargetHero();
    if (gl.TargetBuildingType() != BuildingType::None)
        ShowBuilding(gl.TargetBuildingType(), gl.TargetTabIndex(), gl.TargetSubTabIndex());
    gl.ForgetTargets();
}
