#include "Project/Popup/Heroes/HeroActionPopup/HeroActionPopup.h"

#include "Engine/Core/Sort.h"
#include "Project/Data/Hero/DispatchHeroData.h"
#include "Project/Data/Hero/HeroNews.h"
#include "Project/Data/Shrine/HeroShrineExpData.h"
#include "Project/Global/AtLaunch.h"
#include "Project/Network/Http/Protocol/Territory.h"
#include "Project/Popup/Common/Heroes/HeroViews.h"
#include "Project/Popup/Common/Heroes/PopupCommonHeroProfileUI.h"
#include "Project/Popup/Heroes/HeroActionPopup/HeroActionRows.h"
#include "Project/Popup/List/PlainListUI.h"
#include "Project/Popup/Marches/AllExplorePopup/AllExplorePopup.h"
#include "Project/Popup/Screen.h"

using namespace HeroViews;
using Tab = HeroActionPopup::Tab;

namespace
{
constexpr float SORT_BUTTON_ROOM = 160;
constexpr float ALL_EXPLORE_BUTTON_ROOM = 180;
constexpr float CARD_DELAY = 0.5f;
// Indexed by tab.
constexpr Message EMPTY_MESSAGES[] = {Message::NoInfoHeroMessage, Message::NoInfoDispatchingHeroMessage,
                                      Message::NoInfoDispatchedHeroMessage, Message::NoInfoBaseHeroMessage};

void OpenAt(int64_t hiredID, Tab tab)
{
    HeroActionPopup::Show(tab).m_TargetHiredID = hiredID;
}
const AtLaunch LISTEN([] { HeroNews::Inst().ShowHeroAction.Add(OpenAt); });

// The heroes who are at home, then those who are away.
std::vector<Hero> AllHeroes(const TerritoryData& holding, const TerritorySimpleData& summary)
{
    std::vector<Hero> heroes = holding.GetTerritoryAllHeroDataList(summary, false);
    std::ranges::copy(holding.GetTerritoryAllHeroDataList(summary, true), std::back_inserter(heroes));
    return heroes;
}
} // namespace

HeroActionPopup& HeroActionPopup::Show(Tab tab)
{
    HeroActionPopup& popup = *PopupMgr().ShowPopup<HeroActionPopup>();
    popup.SetActiveTab(int(tab));
    return popup;
}

void HeroActionPopup::SetCommonFrameUIData()
{
    m_CommonFrameUI->SetTexts(GLEnum::PopupType::HeroActionPopup, int(Tab::Count));
    m_List = PlainListUI::On(View(m_PopupPanelObj)["ListUI"]);
    View(m_PopupPanelObj).OnTap("SortBtn", HANDLER(OnSortBtnClick));
    View(m_PopupPanelObj).OnTap("AllExploreBtn", [] { PopupMgr().ShowPopup<AllExplorePopup>(); });

    const TerritoryData& holding = *CurrTerritory();
    for (const Event<>* change : {&holding.HeroDataUpdatedCallBack, &holding.DispatchDataUpdatedCallBack,
                                  &holding.ArmUnitCountUpdatedCallBack, &holding.HeroItemDataUpdatedCallBack,
                                  &holding.HeroDeployBuildingUpdateCallBack, &holding.HeroHealingDataUpdatedCallBack,
                                  &holding.HeroCorpsDataUpdateCallBack, &User().ActionDataUpdatedCallBack})
        change->Add(HANDLER(ShowList));
    holding.HeroStatResetCallBack.Add(HANDLER(ShowList));
}

void HeroActionPopup::OnTabShown(int tabIndex)
{
    const bool sorts = CurrentTab() == Tab::Management;
    // Heroes can't explore from an army base.
    const bool explores = sorts && !CurrTerritory()->IsArmyBase() && CurrTerritory()->IsAllExploreTechComplete();
    View(m_PopupPanelObj).Show("SortBtn", sorts);
    View(m_PopupPanelObj).Show("AllExploreBtn", explores);
    m_CommonFrameUI->SetTipSpace((sorts ? SORT_BUTTON_ROOM : 0) + (explores ? ALL_EXPLORE_BUTTON_ROOM : 0));
    m_CommonFrameUI->SetTip(LocalStringMgr().GetPopupTipString(GLEnum::PopupType::HeroActionPopup, tabIndex));
    m_List->Clear();
    m_List->m_EmptyMessage = EMPTY_MESSAGES[tabIndex];
    Fetch();
}

// Requests the data that the current tab still lacks, one request after the other, then shows the list.
void HeroActionPopup::Fetch()
{
    const auto thenSet = [this](bool& isLoaded) -> NetCallBack
    {
        const auto onLoaded = [this, &isLoaded]
        {
            isLoaded = true;
            Fetch();
        };
        return Reply().Then({this, onLoaded}).Failed(HANDLER(ClosePopup));
    };
    const auto onSummary = [this](const TerritoryHeroListAllCBData& result)
    {
        m_TerritorySimpleData = result.TerritorySimpleData;
        ShowList();
    };

    const Tab tab = CurrentTab();
    if (tab == Tab::Management ? bool(m_TerritorySimpleData)
                               : (tab == Tab::ArmyBase ? m_LoadArmyBaseData : m_IsDispatchListLoaded))
        ShowList();
    else if (tab == Tab::Management)
        HttpNetMgr().TerritoryHeroListAll(Reply<TerritoryHeroListAllCBData>()
                                              .Then({this, onSummary})
                                              .Failed(HANDLER(ClosePopup))
                                              .Behind(Cover::Quiet));
    else if (!m_LoadTerritoryHeroList)
        HttpNetMgr().TerritoryHeroList(thenSet(m_LoadTerritoryHeroList));
    else if (tab == Tab::ArmyBase)
        HttpNetMgr().ArmyBaseHeroInfoList(thenSet(m_LoadArmyBaseData));
    else
        HttpNetMgr().TerritoryDispatchList(thenSet(m_IsDispatchListLoaded));
}

void HeroActionPopup::ShowList()
{
    if (CurrentTab() == Tab::Management)
        SetHeroManageListItem();
    else if (CurrentTab() == Tab::ArmyBase)
        SetArmyBaseListItem();
    else
        SetDispatchListItem();
}

void HeroActionPopup::SetHeroManageListItem()
{
    if (!m_TerritorySimpleData)
        return;
    const TerritoryData& holding = *CurrTerritory();
    const std::vector<Hero> heroes = m_IsOnlyReadyHero
                                         ? holding.GetMovableHeroDataListWithCorpsMaster(holding.m_TerritoryID)
                                         : AllHeroes(holding, *m_TerritorySimpleData);
    m_List->Show<HeroActionHeroItemUI>("HeroItemUI", heroes,
                                       [this](HeroActionHeroItemUI& row)
                                       {
                                           row.m_TerritorySimpleData = m_TerritorySimpleData;
                                           row.m_ShowTab = {this, [this](Tab tab) { SetActiveTab(int(tab)); }};
                                       });
    if (m_TargetHiredID != -1)
        StartRoutine(this, OpenCardSoon(m_TargetHiredID));
    Focus("HeroItemUI", heroes);
}

void HeroActionPopup::SetDispatchListItem()
{
    if (!m_IsDispatchListLoaded)
        return;
    const TerritoryData& holding = *CurrTerritory();
    const bool isMine = CurrentTab() == Tab::Dispatching;
    std::vector<Ptr<HeroAbroad>> records;
    for (const Ptr<DispatchHeroData>& dispatch : holding.GetDispatchDataList(isMine))
        records.push_back(MakePtr<HeroAbroad>(HeroAbroad{*dispatch, dispatch, nullptr}));
    if (isMine)
        for (const Ptr<HeroShrineExpData>& raid : holding.GetShirineExploreHeroList())
            records.push_back(MakePtr<HeroAbroad>(HeroAbroad{*raid, nullptr, raid}));
    std::erase_if(records, [](const auto& record) { return !record->TerritoryHeroData() || !record->m_LandData; });

    m_List->Show<HeroActionDispatchItemUI>("DispatchItemUI", records, [isMine](auto& row) { row.m_IsMine = isMine; });
    Focus("DispatchItemUI", records);
}

void HeroActionPopup::SetArmyBaseListItem()
{
    if (!m_LoadArmyBaseData)
        return;
    std::vector<Ptr<ArmyBaseHeroData>> records = CurrTerritory()->m_ArmyBaseHeroDataDict.Values();
    std::erase_if(records, [](const auto& record) { return !record->m_HeroUnitData; });
    StableSort(records, [](const auto& a, const auto& b) { return a->CompareTo(*b); });
    m_List->Show<HeroActionArmyBaseItemUI>("ArmyBaseItemUI", records);
}

template <class Record>
void HeroActionPopup::Focus(std::string_view rowName, const std::vector<Ptr<Record>>& records)
{
    const int64_t target = std::exchange(m_TargetHiredID, -1);
    for (size_t index = 0; index < records.size(); ++index)
        if (records[index]->m_HiredID == target)
            m_List->ScrollTo(rowName, index);
}

Routine HeroActionPopup::OpenCardSoon(int64_t hiredID)
{
    co_await Seconds(CARD_DELAY);
    const Ptr<TerritoryData> holding = CurrTerritory();
    const Hero hero = holding->GetHeroData(hiredID);
    if (hero && hero->m_TerritoryID == holding->m_TerritoryID && !IsPopupClosed())
        PopupCommonHeroProfileUI::ShowProfilePopup(holding, hero);
}

void HeroActionPopup::OnSortBtnClick()
{
    ChooseHeroOrder({this, [this] { OnTabShown(ActiveTab()); }}, !m_IsOnlyReadyHero);
}
