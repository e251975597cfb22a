#include "Project/Scenes/ArmyBaseScene/ArmyBaseScene.h"

#include "Engine/Interface/Picture.h"
#include "Engine/Scene/Camera.h"
#include "Project/Data/ArmyBase/ArmyBaseData.h"
#include "Project/Data/Hero/HeroSklllNotifyMgr.h"
#include "Project/Effect/MapEffects.h"
#include "Project/Global/Managers/Scene/SceneManager.h"
#include "Project/Popup/Screen.h"
#include "Project/Scenes/ArmyBaseScene/UI/ArmyBaseUI.h"
#include "Project/Scenes/MainUI/MainUIManager.h"

REGISTER_SCENE(ArmyBaseScene);

namespace
{
constexpr float CAMERA_ARMYBASE_DEF = 280;
constexpr float FOCUS_CAMERA_DURATION = 0.8f;
constexpr float FOCUS_CAMERA_DELAY = 0.2f;
constexpr float PAGING_ARROW_GAB = 50;
constexpr float PAGING_ARROW_TOP_GAB = 250;
constexpr float PAGING_ARROW_BOTTOM_GAB = 150;
} // namespace

void ArmyBaseScene::LoadScene()
{
    MapScene::LoadScene();
    m_RestingSize = CAMERA_ARMYBASE_DEF;
    LoadMap("Prefabs/ArmyBaseScene/ArmyBaseRoot", "ArmyBaseCamera", "ArmyBaseBG");
    m_BGTexture->SetTexture(GL::Inst().LoadResMgrArmyBaseBGTexture(0));
    m_ArmyBaseUI = View(m_RootObj)["BaseUI"]->Add<ArmyBaseUI>();
}

void ArmyBaseScene::LateLoadScene()
{
    MapScene::LateLoadScene();
    User().TerritoryInfoUpdatedCallBack.Add(HANDLER(TakeCurrentHolding));
    ShowMapEffects(View(m_RootObj)["MapEffects"], m_BGTexture->Size(), WORLD_SKY);
}

void ArmyBaseScene::UpdateScene()
{
    MapScene::UpdateScene();
    const ArmyBaseData& map = *User().m_ArmyBaseData;
    const Vec2 overshoot =
        ViewOvershoot({PAGING_ARROW_GAB, PAGING_ARROW_BOTTOM_GAB}, {PAGING_ARROW_GAB, PAGING_ARROW_TOP_GAB});
    MainUIManager::Inst().ShowArrow(MapArrow::Left, overshoot.x < 0 && overshoot.y > 0 && map.m_LeftWorldID != -1);
    MainUIManager::Inst().ShowArrow(MapArrow::Right, overshoot.x > 0 && overshoot.y < 0 && map.m_RightWorldID != -1);
}

void ArmyBaseScene::ReadLands()
{
    HttpNetMgr().ArmyBaseAddrInfo(User().m_ArmyBaseData->CurrBaseWorldID(), -1, {});
}

void ArmyBaseScene::OnFadeInEnd()
{
    OfferUndeliveredPurchase();
    m_TerritoryData->SklllNotifyMgr().CheckHeroNewSkill();
    User().CheckDailyAttendance(false);
    ShowTargetHero();
}

// The map of the neighbouring world opens on the land that is connected with this world.
void ArmyBaseScene::OnArrowClick(MapArrow arrow)
{
    if (IsFadeOut())
        return;
    const ArmyBaseData& map = *User().m_ArmyBaseData;
    if (arrow == MapArrow::Left)
        GoToArmyBases(map.m_LeftWorldID, map.m_LeftLandID);
    else
        GoToArmyBases(map.m_RightWorldID, map.m_RightLandID);
}

// The land that was asked for, or else the player's base, or else the capital.
Ref<SceneObject> ArmyBaseScene::FindFocusObject()
{
    const ArmyBaseData& map = *User().m_ArmyBaseData;
    if (map.IsTargetLand())
    {
        const int target = map.m_TargetLandIndex;
        map.ResetTargetLandIndex();
        return m_ArmyBaseUI->GetLandObject(target);
    }
    const Ptr<ArmyBaseLandData> own = map.GetCurrArmyBaseData();
    const Ptr<ArmyBaseLandData> land = own ? own : map.m_CapitalLandData;
    return land ? m_ArmyBaseUI->GetLandObject(land->LandID()) : nullptr;
}

void ArmyBaseScene::MoveFocusLandID(int landID)
{
    if (const Ref<SceneObject> tile = m_ArmyBaseUI->GetLandObject(landID))
        GL::MoveDraggableCamera(*m_Camera, tile, {.duration = FOCUS_CAMERA_DURATION, .delay = FOCUS_CAMERA_DELAY});
}
