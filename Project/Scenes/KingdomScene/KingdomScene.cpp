#include "Project/Scenes/KingdomScene/KingdomScene.h"

#include "Engine/Interface/Picture.h"
#include "Engine/Scene/Camera.h"
#include "Project/Data/Hero/HeroSklllNotifyMgr.h"
#include "Project/Data/Kingdom/KingdomAddressData.h"
#include "Project/Data/Kingdom/KingdomData.h"
#include "Project/Effect/MapEffects.h"
#include "Project/Global/Managers/Scene/SceneManager.h"
#include "Project/Network/Http/Protocol/Maps.h"
#include "Project/Popup/Lands/KingdomLandInfoPopup/KingdomLandInfoPopup.h"
#include "Project/Popup/Screen.h"
#include "Project/Scenes/KingdomScene/UI/KingdomUI.h"
#include "Project/Scenes/MainUI/MainUIManager.h"

REGISTER_SCENE(KingdomScene);

using GLEnum::KingdomLandIndex;

namespace
{
constexpr Vec2 PAGING_ARROW_GAB{50, 50};
constexpr float FOCUS_CAMERA_DURATION = 0.8f;
constexpr float FOCUS_CAMERA_DELAY = 0.2f;
} // namespace

void KingdomScene::GoKingdomScene(int worldAddress, int64_t kingdomAddress, std::optional<KingdomLandIndex> target,
                                  bool showsLandInfo, Handler<> onRefused)
{
    using enum Message;
    using Result = KingdomAddrInfoCBData;
    const auto enter = [=]
    {
        User().m_ShowLandInfo = showsLandInfo;
        User().m_KingdomLandTargeted = target.has_value();
        User().m_KingdomLandTarget = target.value_or(KingdomLandIndex::None);
        SceneMgr().Reload(GLEnum::SceneType::KingdomScene);
    };
    HttpNetMgr().KingdomAddrInfo(
        worldAddress, kingdomAddress,
        Reply(&Result::AddrResCode)
            .Then(enter)
            .Alert(Result::ADDRRES_NOADDR, InvalidAddrTitle, InvalidAddrMessage, onRefused)
            .Alert(Result::ADDRRES_BEGINNER, InvalidAddrBeginnerTitle, InvalidAddrBeginnerMessage, onRefused)
            .Failed(onRefused));
}

void KingdomScene::LoadScene()
{
    MapScene::LoadScene();
    LoadMap("Prefabs/KingdomScene/KingdomRoot", "KingdomCamera", "KingdomBG");
    m_BGTexture->SetTexture(GL::Inst().LoadResMgrKingdomBGTexture());

    const UserInfoData& user = User();
    m_KingdomData = user.CurrKingdomData();
    if (!m_KingdomData)
        m_KingdomData = MakePtr<KingdomData>();
    if (user.m_KingdomLandTargeted && std::exchange(user.m_ShowLandInfo, false))
        m_ShowLandData = m_KingdomData->GetLandDataAtIndex(user.m_KingdomLandTarget);
    m_KingdomUI = View(m_RootObj)["KingdomUI"]->Add<KingdomUI>(
        [this](KingdomUI& ui)
        {
            ui.m_KingdomScene = this;
            ui.m_KingdomData = m_KingdomData;
        });
}

void KingdomScene::LateLoadScene()
{
    MapScene::LateLoadScene();
    ShowMapEffects(View(m_RootObj)["MapEffects"], m_BGTexture->Size(), KINGDOM_SKY);
}

void KingdomScene::UpdateScene()
{
    MapScene::UpdateScene();
    m_KingdomData->Update();
    const float overshoot = ViewOvershoot(PAGING_ARROW_GAB, PAGING_ARROW_GAB).x;
    MainUIManager::Inst().ShowArrow(MapArrow::Left, overshoot < 0 && m_KingdomData->m_KingdomAddress > 0);
    MainUIManager::Inst().ShowArrow(MapArrow::Right, overshoot > 0);
}

void KingdomScene::ReadLands()
{
    std::vector<KingdomLandIndex> lands;
    for (const Ptr<KingdomLandData>& land : m_KingdomData->GetLandDataList())
        lands.push_back(land->m_LandIndex);
    if (!lands.empty())
        HttpNetMgr().KingdomLandList(m_KingdomData->m_KingdomID, lands, {});
}

void KingdomScene::OnFadeInEnd()
{
    m_TerritoryData->SklllNotifyMgr().CheckHeroNewSkill();
    if (m_ShowLandData)
        PopupMgr().EnqueuePopup<KingdomLandInfoPopup>()->m_SelectedLandData = m_ShowLandData;
}

void KingdomScene::OnArrowClick(MapArrow arrow)
{
    if (!IsFadeOut())
        GoKingdomScene(m_KingdomData->m_WorldAddress,
                       m_KingdomData->m_KingdomAddress + (arrow == MapArrow::Left ? -1 : 1));
}

void KingdomScene::FocusKingdomCamera(const Ref<SceneObject>& target) const
{
    if (target)
        GL::MoveDraggableCamera(*m_Camera, target, {.duration = FOCUS_CAMERA_DURATION, .delay = FOCUS_CAMERA_DELAY});
}

// The land that was asked for, or else the player's holding.
Ref<SceneObject> KingdomScene::FindFocusObject()
{
    const UserInfoData& user = User();
    if (!std::exchange(user.m_KingdomLandTargeted, false))
    {
        for (const Ptr<KingdomLandData>& land : m_KingdomData->GetLandDataList())
            if (land->IsCurrentTerritory())
                return m_KingdomUI->GetLandObject(land->m_LandIndex);
        return nullptr;
    }
    const KingdomLandIndex target = std::exchange(user.m_KingdomLandTarget, KingdomLandIndex::None);
    if (const Ptr<KingdomLandData> land = m_KingdomData->GetLandDataAtIndex(target))
        KingdomAddressData::SaveLand(*land);
    else
        KingdomAddressData::SaveKingdom(*m_KingdomData);
    return m_KingdomUI->GetLandObject(target);
}
