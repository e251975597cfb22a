#include "Project/Popup/Town/CastleInfoPopup/CastleDeployItemUI.h"

#include "Engine/Interface/Button.h"
#include "Project/Popup/Common/Buildings/BuildingWidgets.h"
#include "Project/Popup/Common/Buildings/HeroPosts.h"
#include "Project/Popup/Common/Buildings/PopupCommonBuildingHeroUI.h"
#include "Project/Popup/Common/Heroes/HeroViews.h"
#include "Project/Popup/Common/Heroes/PopupCommonHeroProfileUI.h"
#include "Project/Popup/Screen.h"
#include "Project/Popup/Town/CastleInfoPopup/CastleHeroItemUI.h"

using namespace HeroViews;
using GLEnum::BuildingType;

namespace
{
constexpr int64_t COUNT_MAX_INFO = 99'999;
// The total width of a row's portraits and buttons.
constexpr float BESIDE_SLATE = 500;
constexpr float PATROL_STEP = 112;
constexpr float PATROL_MARGIN = 126;
} // namespace

void CastleDeployItemUI::FindObjects()
{
    RecyclerRow::FindObjects();
    const View view = Node();
    view.OnTap("ChangeBtn", HANDLER(OnChangeBtnClick));
    view.OnTap("ReleaseBtn", HANDLER(OnReleaseBtnClick));
    view.On(ButtonTrigger::OnClick, "LordUI", HANDLER(OnTabBtnClick));
}

bool CastleDeployItemUI::IsLordsSeat() const
{
    const BuildingType type = m_Data->m_BuildingData->m_BuildingType;
    return type == BuildingType::Castle || type == BuildingType::Shrine;
}

bool CastleDeployItemUI::IsPatrol() const
{
    return m_Data->m_BuildingData->m_BuildingType == BuildingType::Patrol;
}

void CastleDeployItemUI::SetUIData()
{
    const TerritoryData& holding = *CurrTerritory();
    const Ptr<BuildingData>& building = m_Data->m_BuildingData;
    const View view = Node();
    view.Get<PopupCommonBuildingProfileUI>("Building")->SetData(building);
    const auto portrait = view.Get<PopupCommonBuildingHeroProfileUI>("Posted");
    portrait->SetData(building);
    const Hero hero = portrait->Hero();

    view.SetText("PostedReadyUI", IsPatrol() ? Caption::ReadyPatrol : Caption::ReadyDeploy);
    const DateTime since =
        IsPatrol() ? holding.m_PatrolMasterDeployTime : holding.GetDeployLandDeployTime(building->m_BuildingType);
    m_ReadyMarks = {{view["PostedReadyUI"], hero ? since : DateTime()}};

    view.SetText("MessageLabel", hero         ? DisplayText()
                                 : IsPatrol() ? Message::HeroPatrolDesc
                                              : Message::CanDeploy2HeroMessage);
    view.Show("LordUI", hero && IsLordsSeat());
    view.Show("PatrolUI", hero && IsPatrol());
    view.Show("DeployUI", hero && !IsLordsSeat() && !IsPatrol());
    if (hero && IsLordsSeat())
        ShowLordFigures(view.At("LordUI"), m_StretchXWidth - BESIDE_SLATE, *hero, m_ShowsMilitary, COUNT_MAX_INFO);
    else if (hero && IsPatrol())
        DrawPatrol(view);
    else if (hero)
        view.SetText("EffectsLabel", HeroPosts::EffectsOf(*hero, *building));

    const Caption changeLord = holding.IsShrine() ? Caption::ChangeLord : Caption::ChangeHead;
    view.Show("ChangeBtn", hero || IsLordsSeat());
    view.SetText("ChangeBtn", IsLordsSeat() ? changeLord
                              : IsPatrol()  ? Caption::ChangePatrolHero
                                            : Caption::ChangeHero);
    view.Show("ReleaseBtn", hero && !IsLordsSeat());
    view.SetText("ReleaseBtn", IsPatrol() ? Caption::ReleaseAll : Caption::Deselect);
    view.Show("VacantMark", !hero);
    OnUpdate();
}

void CastleDeployItemUI::DrawPatrol(const View& view)
{
    const TerritoryData& holding = *CurrTerritory();
    const std::vector<Hero> heroes = holding.GetHeroPatrolAllHeroDataList();
    const float room = m_StretchXWidth - BESIDE_SLATE - PATROL_MARGIN;
    const float step = std::min(PATROL_STEP, room / std::max(float(heroes.size()) - 1, 1.f));
    view.Repeat("Member", heroes.size(), {step, 0},
                [&](View member, size_t index)
                {
                    member.Get<PopupCommonHeroProfileUI>()->SetData(heroes[index]);
                    m_ReadyMarks.emplace_back(member["ReadyUI"], holding.GetPatrolDepolyTime(heroes[index]->m_HiredID));
                });
}

void CastleDeployItemUI::OnUpdate()
{
    if (const Ptr<UserInfoData>& user = DM::Inst().UserInfoData(); user && user->CurrTerritoryData())
        for (const auto& [mark, since] : m_ReadyMarks)
            mark->SetActive(since > user->CurrTerritoryData()->m_ReportUpdateTime);
}

void CastleDeployItemUI::OnChangeBtnClick()
{
    PopupCommonBuildingHeroProfileUI::ShowDeployPopup(m_Data->m_BuildingData);
}

void CastleDeployItemUI::OnReleaseBtnClick()
{
    if (IsPatrol())
        Confirm(Message::PatrolDeployCancelTitle, Message::PatrolDeployCancelMessage,
                [] { HeroPosts::DeployPatrol({}); });
    else
        HeroPosts::OfferRelease(m_Data->m_BuildingData);
}

void CastleDeployItemUI::OnTabBtnClick()
{
    m_ShowsMilitary = !m_ShowsMilitary;
    SetUIData();
}
