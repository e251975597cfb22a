#include "Project/Scenes/TerritoryScene/TerritoryScene.h"

#include "Engine/Core/Numbers.h"
#include "Engine/Interface/Picture.h"
#include "Engine/Scene/Camera.h"
#include "Project/Data/Army/ArmUnitTypeData.h"
#include "Project/Data/Building/BuildingData.h"
#include "Project/Data/Territory/Tasks.h"
#include "Project/Global/Managers/Account/AccountManager.h"
#include "Project/Global/Managers/Scene/SceneManager.h"
#include "Project/Global/Managers/Social/ISocialManager.h"
#include "Project/Global/Managers/Time/TimeManager.h"
#include "Project/Popup/Common/CountdownUI.h"
#include "Project/Popup/Screen.h"
#include "Project/Popup/Story/VNReplayListPopup/VNReplayListPopup.h"
#include "Project/Scenes/MapSigns.h"
#include "Project/Scenes/TerritoryScene/UI/TerritoryUI.h"
#include "Project/Scenes/TerritoryScene/UI/TerritoryWeatherUI.h"

REGISTER_SCENE(TerritoryScene);

using GLEnum::BuildingType;

namespace
{
constexpr GL::CameraMove FOCUS_MOVE{0.6f, 0.2f, {}};
// For how many seconds the tip about leaving the beginners' kingdom replaces the shield's countdown.
constexpr float ADVANCE_TIP_SECONDS = 6;
// While the tip moves down by this distance, the lord's name below it fades out.
constexpr float NAME_FADE = 12;

std::string ShieldTip(int64_t seconds)
{
    return Words(Message::NoticeRemainShield, StringUtil::GetBuildTimeString(TimeManager::GetTimeSpan(seconds)));
}
} // namespace

Ref<TerritoryScene> TerritoryScene::Current()
{
    return SceneMgr().CurrScene().As<TerritoryScene>();
}

void TerritoryScene::LoadScene()
{
    TerrShriScene::LoadScene();
    LoadMap("Prefabs/TerritoryScene/TerritoryRoot", "TerritoryCamera", "TerritoryBG");
    m_BGTexture->SetTexture(GL::Inst().LoadResMgrTerritoryBGTexture());

    const View view = m_RootObj;
    m_TipItemObj = view["TipItem"];
    m_TipPlace = m_TipItemObj->Position();
    m_ShieldTime = view.Get<CountdownUI>("TipLabel");
    m_ShieldTime->m_Wording = ShieldTip;
    m_TerritoryUI =
        view["TerritoryUI"]->Add<TerritoryUI>([this](TerritoryUI& ui) { ui.m_TerritoryData = m_TerritoryData; });
    view["EffectFX"]->Add<TerritoryWeatherUI>();
}

void TerritoryScene::LateLoadScene()
{
    TerrShriScene::LateLoadScene();
    User().TerritoryInfoUpdatedCallBack.Add(HANDLER(SetTipUIData));
    m_TerritoryData->CanGoingWorldCallBack.Add(HANDLER(SetCanGoingWorldTip));
    SetTipUIData();
}

void TerritoryScene::UpdateScene()
{
    TerrShriScene::UpdateScene();
    PlaceInTheClear(*m_TipItemObj, m_TipPlace);
    const float moved = m_TipItemObj->IsActive() ? m_TipPlace.y - m_TipItemObj->Position().y : 0;
    const Ptr<TerritoryLandData> seat = m_TerritoryData->GetLandData(GLEnum::BuildingType::Castle);
    if (const Ref<SceneObject> land = seat ? m_TerritoryUI->GetLandObject(seat->m_LandIndex) : nullptr)
        View(land)["UserNameLabel"]->SetAlpha(Clamp01(1 - moved / NAME_FADE));
}

void TerritoryScene::OnFadeInEnd()
{
    TerrShriScene::OnFadeInEnd();
    if (AccountMgr().IsSocialSupport())
        ReportAchievements();

    m_TerritoryData->ShowTerritoryReport();
    if (GL::IsTestServer() && GL::Inst().m_LastVNID != -1)
        PopupMgr().ShowPopup<VNReplayListPopup>()->SetActiveTab(int(GLEnum::VNReplayListType::VisualNovel));
}

void TerritoryScene::ReportAchievements() const
{
    using enum SocialConst::AchievementType;
    using Section = GLEnum::ArmSectionType;
    const UserInfoData& user = User();
    const TerritoryData& town = *m_TerritoryData;
    const ArmUnitTypeData units = town.m_TotalArmUnitData ? *town.m_TotalArmUnitData : ArmUnitTypeData();
    const std::pair<SocialConst::AchievementType, int64_t> counts[] = {
        {MultiNone, user.m_KingdomSettleMaxCount},
        {HeroNone, town.HiringHeroMaxCount()},
        {CityNone, town.m_CityCount},
        {ShrineNone, town.m_ShrineCount},
        {ScoreNone, user.m_RankingPoint},
        {InfantryNone, units.Count(Section::Infantry)},
        {ArcheryNone, units.Count(Section::Archery)},
        {CavalryNone, units.Count(Section::Cavalry)},
        {WizardryNone, units.Count(Section::Wizardry)},
        {SiegeUnitNone, units.Count(Section::SiegeUnit)},
    };
    for (const auto& [type, count] : counts)
        SocialMgr().SetAchievementCount(type, count);
    SocialMgr().CheckAchievements();
}

// ---- Tips about the town's shield and leaving the beginners' kingdom

void TerritoryScene::SetTipUIData()
{
    const TerritoryData& town = *m_TerritoryData;
    m_TipItemObj->SetActive(!town.IsNormalState());
    if (!town.IsNormalState())
        m_ShieldTime->Start(town.m_StateStartTime, town.m_StateDurationTime,
                            {this, [this] { m_TipItemObj->SetActive(false); }});
}

void TerritoryScene::SetCanGoingWorldTip()
{
    GL::MoveDraggableCamera(*m_Camera, m_TipItemObj, FOCUS_MOVE);
    m_ShieldTime->Stop();
    View(m_TipItemObj).SetText("TipLabel", Message::NoticeCanGoKingdom);
    m_TipItemObj->SetActive(true);
    StartRoutine(this, ReturnToShieldTip());
}

Routine TerritoryScene::ReturnToShieldTip()
{
    co_await Seconds(ADVANCE_TIP_SECONDS);
    // In a town without a shield, the tip about leaving the beginners' kingdom stays as long as the player can leave.
    if (m_TerritoryData->IsNormalState())
        co_await Until([this] { return !m_TerritoryData->HasOutgrownBeginners(); });
    SetTipUIData();
}

// ---- Focusing the camera

Ref<SceneObject> TerritoryScene::FindFocusObject()
{
    const Ptr<TerritoryLandData> castle = m_TerritoryData->GetLandData(BuildingType::Castle);
    const Ref<SceneObject> land = castle ? m_TerritoryUI->GetLandObject(castle->m_LandIndex) : nullptr;
    const Ref<SceneObject> forecourt = land ? land->Find("Forecourt") : nullptr;
    return forecourt ? forecourt : land;
}

void TerritoryScene::FocusTerritoryCamera(const BuildingData& building)
{
    const Ptr<TerritoryLandData> standing = m_TerritoryData->GetLandData(building.m_BuildingType);
    std::vector<Ref<SceneObject>> targets;
    for (const Ptr<TerritoryLandData>& land : m_TerritoryData->GetLandDataList())
        if (standing ? land == standing : land->m_LandType == building.m_LandType && !land->m_BuildingData)
            targets.push_back(m_TerritoryUI->GetLandObject(land->m_LandIndex));
    std::erase(targets, nullptr);
    if (!targets.empty())
        GL::MoveDraggableCamera(*m_Camera, targets, FOCUS_MOVE);
}
