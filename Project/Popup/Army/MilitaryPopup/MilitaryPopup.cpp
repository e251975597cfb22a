#include "Project/Popup/Army/MilitaryPopup/MilitaryPopup.h"

#include "Project/Data/Army/ArmUnitData.h"
#include "Project/Data/Hero/HeroCorpsData.h"
#include "Project/Network/Http/Protocol/Territory.h"
#include "Project/Popup/Army/ArmUnitGridUI.h"
#include "Project/Popup/Army/MilitaryPopup/MilitaryRows.h"
#include "Project/Popup/Army/MovementListUI.h"
#include "Project/Popup/List/CommonListUI.h"
#include "Project/Popup/List/PlainListUI.h"
#include "Project/Popup/Screen.h"

using namespace GLEnum;
using enum MilitaryType;

namespace
{
constexpr float HEADER_ROOM = 290;
}

void MilitaryPopup::InitScripts()
{
    m_List = PlainListUI::On(View(m_PopupPanelObj)["ListUI"]);
    TakeCurrentHolding();
    User().TerritoryInfoUpdatedCallBack.Add(HANDLER(TakeCurrentHolding));
    TabbedFramePopupBase::InitScripts();
}

void MilitaryPopup::TakeCurrentHolding()
{
    if (m_TerritoryData == CurrTerritory())
        return;
    m_TerritoryData = CurrTerritory();
    m_TerritorySimpleData = nullptr;
    m_TerritoryData->HeroDataUpdatedCallBack.Add(HANDLER(Refresh));
    m_TerritoryData->ArmUnitCountUpdatedCallBack.Add(HANDLER(Refresh));
    m_TerritoryData->HeroStatResetCallBack.Add(HANDLER(Refresh));
    m_TerritoryData->HeroCorpsDataUpdateCallBack.Add(HANDLER(Refresh));
    SetActiveTab(ActiveTab());
}

void MilitaryPopup::SetCommonFrameUIData()
{
    m_CommonFrameUI->SetTexts(PopupType::MilitaryPopup, int(MilitaryType::Count));
}

void MilitaryPopup::OnTabShown(int tabIndex)
{
    const auto tab = MilitaryType(tabIndex);
    m_CommonFrameUI->SetTip(LocalStringMgr().GetPopupTipString(PopupType::MilitaryPopup, tabIndex));
    m_CommonFrameUI->SetTipSpace(tab == CorpsDetail ? HEADER_ROOM : 0);
    const View view = Contents();
    view.Show("Units", tab == ArmUnitInfo);
    view.Show("CorpsHeader", tab == CorpsDetail);
    view.Show("Marches", tab == CorpsInfo);
    view.Show("ListUI", tab == CorpsForm || tab == CorpsDetail);
    m_List->Clear();
    m_List->m_EmptyMessage = tab == CorpsForm ? Message::NoInfoHeroMessage : Message::NoCorpsMessage;
    Refresh();

    if (tab == CorpsDetail && !m_TerritorySimpleData)
        HttpNetMgr().TerritoryHeroListAll(
            Reply<TerritoryHeroListAllCBData>().Then(HANDLER(TakeSummary)).Failed(HANDLER(ClosePopup)));
    else if (tab == CorpsInfo)
    {
        view.Get<MovementListUI>("Marches")->Show({});
        HttpNetMgr().KingdomActionList(Reply());
    }
}

void MilitaryPopup::ShowUnits(const View& grid)
{
    const std::vector<Ptr<ArmUnitData>> units = m_TerritoryData->GetArmUnitList();
    grid.Get<ArmUnitGridUI>()->SetData(m_TerritoryData, units);
    grid.Get<CommonListUI>()->ShowEmptyMessage(units.empty(), Message::NoInfoArmUnitMessage);
}

void MilitaryPopup::Refresh()
{
    if (MilitaryType(ActiveTab()) == ArmUnitInfo)
        ShowUnits(Contents()["Units"]);
    else if (MilitaryType(ActiveTab()) == CorpsForm)
        ShowHeroes();
    else if (MilitaryType(ActiveTab()) == CorpsDetail)
        ShowCorps();
}

// ---- Listing heroes or corps

void MilitaryPopup::ShowHeroes()
{
    const TerritoryData::HeroList heroes = m_TerritoryData->GetTerritoryHeroDataList(false);
    std::vector<Ptr<MilitaryHeroData>> pairs;
    for (size_t left = 0; left < heroes.size(); left += 2)
        pairs.push_back(MakePtr<MilitaryHeroData>(heroes[left], left + 1 < heroes.size() ? heroes[left + 1] : nullptr));
    m_List->Show<MilitaryHeroItemRowUI>("MilitaryHeroItemRowUI", pairs);
}

void MilitaryPopup::ShowCorps()
{
    View(m_PopupPanelObj)
        .SetText("CorpsHeader",
                 Words(Caption::ActiveCorps, m_TerritoryData->HeroCorpsCount(), m_TerritoryData->GetMaxCorpsCount()));
    if (!m_TerritorySimpleData)
        return;
    m_List->Show<MilitaryCorpsInfoItemUI>("MilitaryCorpsInfoItemUI", m_TerritoryData->GetHeroCorpsList(),
                                          [this](MilitaryCorpsInfoItemUI& row)
                                          {
                                              row.m_TerritoryData = m_TerritoryData;
                                              row.m_TerritorySimpleData = m_TerritorySimpleData;
                                              row.m_ReloadCallBack = HANDLER(Refresh);
                                          });
}

void MilitaryPopup::TakeSummary(const TerritoryHeroListAllCBData& result)
{
    m_TerritorySimpleData = result.TerritorySimpleData;
    Refresh();
}
