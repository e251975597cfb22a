#include "Project/Popup/Army/MilitaryPopup/MilitaryRows.h"

#include "Project/Data/Army/FormationData.h"
#include "Project/Data/Hero/HeroCorpsData.h"
#include "Project/Data/Hero/TerritoryHeroData.h"
#include "Project/Data/Kingdom/KingdomLandData.h"
#include "Project/Data/Territory/TerritorySimpleData.h"
#include "Project/Global/HoldingSwitch.h"
#include "Project/Popup/Army/ArmyFigures.h"
#include "Project/Popup/Army/MilitaryCorpsPopup/MilitaryCorpsPopup.h"
#include "Project/Popup/Common/Corps/PopupCommonCorpsProfileUI.h"
#include "Project/Popup/Common/CountdownUI.h"
#include "Project/Popup/Common/Heroes/PopupCommonHeroProfileUI.h"
#include "Project/Popup/Heroes/CorpsCreatePopup/CorpsCreatePopup.h"
#include "Project/Popup/Screen.h"

using enum Message;

namespace
{
constexpr int64_t COUNT_MAX_PROP = 9'999'999;
constexpr float MEMBER_STEP = 66;
} // namespace

// ---- Rows of heroes

void MilitaryHeroItemRowUI::SetUIData()
{
    DrawCell(View(Node())["Left"], m_Data->HeroData);
    DrawCell(View(Node())["Right"], m_Data->HeroData2);
}

void MilitaryHeroItemRowUI::DrawCell(const View& cell, const Ptr<TerritoryHeroData>& hero)
{
    cell.Show("", bool(hero));
    if (!hero)
        return;
    ShowHeroArmy(cell, hero, {hero->GetCorpsAttackPoint(), hero->GetCorpsArmorPoint(), hero->GetCorpsUnitCount()});
    cell.OnTap("", {this, [hero] { PopupMgr().ShowPopup<MilitaryCorpsPopup>()->m_SelectedHeroData = hero; }});
}

// ---- Rows of corps

void MilitaryCorpsInfoItemUI::FindObjects()
{
    RecyclerRow::FindObjects();
    const View view = Node();
    view.Get<PopupCommonHeroProfileUI>("Commander")->SetProfileClickCallback({this, [this] {
                                                                                  ShowProfileAction(m_Commander);
                                                                              }});
    view.OnTap("Change", HANDLER(OnChangeBtnClick));
    view.OnTap("Visit", {this, [this] { HoldingSwitch::RequestSetCurrentTerritory(m_Commander->m_TerritoryID); }});
}

void MilitaryCorpsInfoItemUI::SetUIData()
{
    const View view = Node();
    const bool isDisbanded = m_Data->CorpsState() == HeroCorpsData::State::None;
    m_Commander = m_TerritoryData->GetHeroData(m_Data->m_MasterHiredID);
    view.Get<PopupCommonCorpsProfileUI>("Flag")->SetFlag(m_Data->m_CorpsFlagID);
    view.Show("Waiting", isDisbanded);
    view.Show("Standing", bool(m_Commander));
    const auto countdown = view.Get<CountdownUI>("Waiting/Bar");
    countdown->Stop();
    if (isDisbanded)
        countdown->Start(m_Data->m_CreatedTime, Tuning().m_HeroCorpsAssignInterval, m_ReloadCallBack);
    if (!m_Commander)
        return;

    const View standing = view["Standing"];
    const Ptr<FormationData> formation = DM::Inst().GetFormationData(m_Data->m_FormationID);
    standing.Show("Formation", bool(formation));
    if (formation)
    {
        standing.SetSprite("Formation/Icon", formation->m_ProfileSpriteName);
        standing.SetText("Formation/ValueLabel", formation->Title());
    }
    standing.SetText("Level/ValueLabel", std::to_string(m_Data->GetAvgLevel()));
    standing.SetText("Count/ValueLabel", StringUtil::GetCountString(COUNT_MAX_PROP, m_Commander->GetAllArmUnitCount()));
    DrawCommander(standing);
    DrawMembers(standing);
}

void MilitaryCorpsInfoItemUI::DrawCommander(const View& view)
{
    view.Get<PopupCommonHeroProfileUI>("Commander")->SetData(m_Commander);
    const auto place = m_TerritorySimpleData->GetTerrInfoData(m_Commander->m_TerritoryID);
    view.Show("Place", bool(place));
    if (place)
    {
        view.SetSprite("Place/Icon", SNConst::GetTerritoryLandProfileSpriteName(place->m_LandType));
        view.SetText("Place/CaptionLabel", place->Address());
        view.SetText("Place/ValueLabel", Literal(place->Name()));
    }
    const bool isHere = place && place->m_TerritoryID == m_TerritoryData->m_TerritoryID;
    view.Show("Visit", !isHere);
    view.Show("Change", isHere);
    view.Show("Change/Lock", IsBusy());
    view.SetText("Change", IsAtArmyBase() ? Caption::CorpsInfoView : Caption::EditCorps);
}

void MilitaryCorpsInfoItemUI::DrawMembers(const View& view)
{
    const TerritoryData::HeroList members = m_TerritoryData->GetHeroData(m_Data->m_PostionDataDict.Values());
    view.Show("NoMemberLabel", members.empty());
    view.Repeat(
        "Member", members.size(), {MEMBER_STEP, 0},
        [&](View cell, size_t index)
        {
            const auto portrait = cell.Get<PopupCommonHeroProfileUI>();
            portrait->SetData(members[index]);
            portrait->SetProfileClickCallback({this, [this, hero = members[index]] { ShowProfileAction(hero); }});
        });
}

bool MilitaryCorpsInfoItemUI::IsBusy() const
{
    const TerritoryData& holding = *m_TerritoryData;
    const int64_t id = m_Commander->m_HiredID;
    return !m_Commander->IsExistInTerritory() || m_TerritorySimpleData->IsDispatchHero(id) ||
           holding.IsHeroDeployedBuilding(id) || holding.IsPatrolHero(id);
}

bool MilitaryCorpsInfoItemUI::IsAtArmyBase() const
{
    const auto place = m_TerritorySimpleData->GetTerrInfoData(m_Commander->m_TerritoryID);
    return place && IsArmyBaseLand(place->m_LandType);
}

void MilitaryCorpsInfoItemUI::ShowProfileAction(const Ptr<TerritoryHeroData>& hero)
{
    if (m_Commander->m_TerritoryID == m_TerritoryData->m_TerritoryID)
        return PopupCommonHeroProfileUI::ShowProfilePopup(m_TerritoryData, hero);
    Confirm(HeroInfoTitle, HeroInfoMessage,
            [commander = m_Commander]
            {
                GL::Inst().SetTargetHeroHiredID(commander->m_HiredID);
                HoldingSwitch::RequestSetCurrentTerritory(commander->m_TerritoryID);
            });
}

void MilitaryCorpsInfoItemUI::OnChangeBtnClick()
{
    if (IsBusy())
        return GL::Inst().ShowAlertPopup(CorpsInfoTitle, CorpsInfoUnableChangeInfo);
    const auto popup = PopupMgr().ShowPopup<CorpsCreatePopup>();
    popup->m_HeroCorpsData = m_Data;
    popup->m_EditMode = IsAtArmyBase() ? CorpsCreatePopup::Mode::ViewOnly : CorpsCreatePopup::Mode::Normal;
}
