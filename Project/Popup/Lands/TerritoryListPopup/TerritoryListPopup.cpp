#include "Project/Popup/Lands/TerritoryListPopup/TerritoryListPopup.h"

#include "Project/Data/ConfigData.h"
#include "Project/Data/Guild/GuildData.h"
#include "Project/Global/HoldingSwitch.h"
#include "Project/Global/Managers/Scene/SceneManager.h"
#include "Project/Network/Http/Protocol/ArmyBases.h"
#include "Project/Popup/Dialogs/SelectBoxPopup/SelectBoxPopup.h"
#include "Project/Popup/Lands/TerritoryListPopup/TerritoryListRows.h"
#include "Project/Popup/List/PlainListUI.h"
#include "Project/Popup/Screen.h"

using GLEnum::SortOrderKingdom;

namespace
{
constexpr float TIP_SPACE = 220;

auto StoredOrder()
{
    return Config().SortOrder(GLEnum::SortOrderType::Kingdom);
}

std::vector<Ptr<KingdomLandData>> Holdings()
{
    std::vector<Ptr<KingdomLandData>> holdings = User().GetUserTerrKLandList(GLEnum::KingdomLandType::Shrine);
    std::ranges::copy(User().GetUserTerrKLandList(GLEnum::KingdomLandType::Territory), std::back_inserter(holdings));
    return holdings;
}

template <class Record, class Test>
void Focus(PlainListUI& list, std::string_view rowName, const std::vector<Record>& records, Test isCurrent)
{
    if (const auto current = std::ranges::find_if(records, isCurrent); current != records.end())
        list.ScrollTo(rowName, size_t(current - records.begin()));
}
} // namespace

void TerritoryListPopup::InitDefaults()
{
    if (CurrTerritory()->IsArmyBase())
        SetActiveTab(int(Tab::ArmyBaseList));
}

void TerritoryListPopup::SetCommonFrameUIData()
{
    m_CommonFrameUI->SetTexts(GLEnum::PopupType::TerritoryListPopup,
                              int(User().IsBeginnerKingdom() ? Tab::ArmyBaseList : Tab::Count));
    m_CommonFrameUI->SetTipSpace(TIP_SPACE);
    const View view = Contents();
    m_List = PlainListUI::On(view["ListUI"]);
    view.OnTap("SortButton", HANDLER(OnSortBtnClick));
    view.OnTap("AllBaseButton", {this, [this] { FilterBases(false); }});
    view.OnTap("MyBaseButton", {this, [this] { FilterBases(true); }});

    const UserInfoData& user = User();
    const GuildData& guild = Guilds();
    user.UserTerrKLandDataUpdatedCallBack.Add(HANDLER(OnHoldingsUpdated));
    for (const Event<>* change :
         {&user.PrimaryTerritoryUpdatedCallBack, &user.ActionDataUpdatedCallBack, &user.TerritoryInfoUpdatedCallBack,
          &CurrTerritory()->HeroDataUpdatedCallBack, &guild.MyGuildDataResetCallBack, &guild.MyGuildDataChangeCallBack,
          &guild.MyGuildDataUpdateCallBack})
        change->Add(HANDLER(UpdateTerritoryItemList));
}

void TerritoryListPopup::OnTabShown(int tabIndex)
{
    m_CommonFrameUI->SetTip(LocalStringMgr().GetPopupTipString(GLEnum::PopupType::TerritoryListPopup, tabIndex));
    const bool showsBases = CurrentTab() == Tab::ArmyBaseList;
    const View view = Contents();
    view.Show("SortButton", !showsBases);
    view.Show("AllBaseButton", showsBases && m_ShowOnlyMyGuild);
    view.Show("MyBaseButton", showsBases && !m_ShowOnlyMyGuild);
    ResetTerritoryItemList();
    if (showsBases && !m_ArmyBaseListLoaded)
        RequestArmyBaseData();
    else if (!showsBases && !m_TerritoryListLoaded)
        RequestTerritoryList();
}

void TerritoryListPopup::RequestTerritoryList()
{
    const auto arrived = [this]
    {
        m_TerritoryListLoaded = true;
        ResetTerritoryItemList();
        if (!User().GetUserTerrKLandData(User().m_CurrTerritoryID))
            HoldingSwitch::LeaveLostShrine();
    };
    HttpNetMgr().TerritoryList(Reply().Behind(Cover::Quiet).Then({this, arrived}).Failed(HANDLER(ClosePopup)));
}

void TerritoryListPopup::RequestArmyBaseData()
{
    const bool isOnTheirMap = SceneMgr().CurrSceneType() == GLEnum::SceneType::ArmyBaseScene;
    const int worldID = isOnTheirMap ? User().m_ArmyBaseData->CurrBaseWorldID() : CurrTerritory()->m_WorldID;
    const auto arrived = [this]
    {
        m_ArmyBaseListLoaded = true;
        ResetTerritoryItemList();
    };
    HttpNetMgr().ArmyBaseAddrInfo(worldID, -1,
                                  Reply(&ArmyBaseAddrInfoCBData::ArmyBaseInfoResCode)
                                      .Behind(Cover::Quiet)
                                      .Then({this, arrived})
                                      .Failed(HANDLER(ClosePopup)));
}

// ---- Lists of holdings

void TerritoryListPopup::ResetTerritoryItemList()
{
    m_Holdings.clear();
    for (const Ptr<KingdomLandData>& land : Holdings())
        m_Holdings.push_back(MakePtr<HoldingEntry>(land));
    m_List->Clear();
    UpdateTerritoryItemList();
    if (CurrentTab() == Tab::TerritoryList && m_TerritoryListLoaded)
        Focus(*m_List, "TerritoryItemUI", m_Holdings,
              [](const auto& entry) { return entry->land->IsCurrentTerritory(); });
    else if (CurrentTab() == Tab::ArmyBaseList && m_ArmyBaseListLoaded)
        Focus(*m_List, "ArmyBaseItemUI", User().m_ArmyBaseData->GetArmyBaseDataList(m_ShowOnlyMyGuild),
              [](const auto& base) { return base->m_TerritoryID == User().m_CurrTerritoryID; });
}

// Some buttons in the rows load the holdings again before they ask the player for confirmation. The list must not
// scroll when that happens.
void TerritoryListPopup::OnHoldingsUpdated()
{
    const std::vector<Ptr<KingdomLandData>> holdings = Holdings();
    const auto isSame = [](const Ptr<HoldingEntry>& entry, const Ptr<KingdomLandData>& land)
    { return entry->land->m_TerritoryID == land->m_TerritoryID; };
    if (!std::ranges::equal(m_Holdings, holdings, isSame))
        return ResetTerritoryItemList();
    for (size_t row = 0; row < holdings.size(); ++row)
        m_Holdings[row]->land = holdings[row];
    UpdateTerritoryItemList();
}

void TerritoryListPopup::UpdateTerritoryItemList()
{
    if (CurrentTab() == Tab::TerritoryList && m_TerritoryListLoaded)
    {
        m_List->m_EmptyMessage = Message::NoInfoTerritoryMessage;
        m_List->Show<TerritoryListItemUI>("TerritoryItemUI", m_Holdings,
                                          [this](TerritoryListItemUI& row) { row.m_OnRenamed = HANDLER(OnRenamed); });
    }
    else if (CurrentTab() == Tab::ResVilList && m_TerritoryListLoaded)
    {
        m_List->m_EmptyMessage = Message::NoInfoResVilMessage;
        m_List->Show<TerritoryListResItemUI>("ResVilItemUI", User().GetUserTerrKLandResourceVilList());
    }
    else if (CurrentTab() == Tab::ArmyBaseList && m_ArmyBaseListLoaded)
    {
        m_List->m_EmptyMessage = Message::NoInfoBaseMessage;
        m_List->Show<TerritoryListBaseItemUI>(
            "ArmyBaseItemUI", User().m_ArmyBaseData->GetArmyBaseDataList(m_ShowOnlyMyGuild),
            [this](TerritoryListBaseItemUI& row) { row.m_OnFocused = HANDLER(ClosePopup); });
    }
}

void TerritoryListPopup::OnRenamed()
{
    const bool isByName = StoredOrder().Get() == int(SortOrderKingdom::TerritoryName);
    isByName ? ResetTerritoryItemList() : UpdateTerritoryItemList();
}

void TerritoryListPopup::OnSortBtnClick()
{
    const int stored = StoredOrder().Get();
    const int current =
        stored >= 0 && stored < int(SortOrderKingdom::CreateDate) ? stored : int(SortOrderKingdom::CreateDate);
    SelectBoxPopup& box = *PopupMgr().ShowPopup<SelectBoxPopup>();
    box.m_TitleString = Words(Caption::SortTitle);
    box.m_ContentsTitleString = Words(Caption::SortSubTitle);
    box.m_TipString = Message::SortTerritoryListTipMessage;
    box.m_CheckBoxItemList = {{"Icon_Castle", Caption::SortKingdomAddr},
                              {"Icon_AllKingdom", Caption::SortWorldAddr},
                              {"Icon_NameSort", Caption::SortTerrName},
                              {"Icon_Date", Caption::SortCreateDate}};
    box.m_CheckBoxItemList[size_t(current)].IsCheck = true;
    box.m_SelectBoxCallback = {this, [this, current](const std::vector<int>& chosen)
                               {
                                   if (chosen.empty() || chosen.front() == current)
                                       return;
                                   StoredOrder().Set(chosen.front());
                                   ResetTerritoryItemList();
                               }};
}

void TerritoryListPopup::FilterBases(bool onlyMyGuild)
{
    m_ShowOnlyMyGuild = onlyMyGuild;
    OnTabShown(ActiveTab());
}
