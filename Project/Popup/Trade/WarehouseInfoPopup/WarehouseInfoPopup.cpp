#include "Project/Popup/Trade/WarehouseInfoPopup/WarehouseInfoPopup.h"

#include "Engine/Interface/Button.h"
#include "Project/Data/Territory/ItemMoves.h"
#include "Project/Global/Managers/Scene/SceneManager.h"
#include "Project/Popup/Common/Items/ItemGridUI.h"
#include "Project/Popup/Equipment/HeroItemProfilePopup/HeroItemProfilePopup.h"
#include "Project/Popup/Screen.h"
#include "Project/Popup/Shop/ItemManagePopup/ItemManagePopup.h"
#include "Project/Scenes/MapScene.h"

using StringUtil::GetCountString;

namespace
{
constexpr int64_t MAX_ELEMENTS = 9'999'999;
constexpr int64_t MAX_RESOURCES = 999'999'999'999;
constexpr float CAPACITY_SPACE = 240;

// Fills a line of the table. Returns whether any of this stock is at risk.
bool ShowRisk(View line, int64_t count, int64_t hidden, bool canBeLooted = true)
{
    const auto colored = [](Message format, int64_t value)
    { return value > 0 ? Words(format, GetCountString(MAX_RESOURCES, value)) : "0"; };
    const int64_t atRisk = canBeLooted ? count - hidden : 0;
    line.SetText("CountLabel", GetCountString(MAX_RESOURCES, count));
    line.SetText("ProtectLabel", colored(Message::ResInfoProtectFormat, hidden));
    line.SetText("UnprotectLabel", colored(Message::ResInfoUnprotectFormat, atRisk));
    return atRisk > 0;
}
} // namespace

void WarehouseInfoPopup::SetCommonFrameUIData()
{
    using enum GLEnum::ItemManagePopupType;
    BuildingInfoPopupBase::SetCommonFrameUIData();
    m_TerritoryData = CurrTerritory();
    const View view = Contents();
    view.Get<ItemGridUI>("Storage")->m_ItemClickInfoCallBack = HANDLER(OnItemProfileClick);
    view.On(ButtonTrigger::OnClick, "DropBtn", {this, [this] { ManageItems(Drop, Message::ItemDropTitle); }});
    view.On(ButtonTrigger::OnClick, "DecomposeBtn",
            {this, [this] { ManageItems(Decompose, Message::ItemDecomposeTitle); }});
    view.On(ButtonTrigger::OnClick, "SendHeroBtn",
            {this, [this] { ManageItems(SendHero, Message::ItemSendHeroTitle); }});

    User().UserInfoDataUpdatedCallBack.Add(HANDLER(ShowElements));
    m_TerritoryData->HeroItemDataUpdatedCallBack.Add(HANDLER(ShowCapacity));
    if (const Ref<MapScene> scene = SceneMgr().CurrScene().As<MapScene>())
        scene->ResUpdateCallBack.Add(HANDLER(ShowProtection));
}

void WarehouseInfoPopup::OnTabShown(int tabIndex)
{
    BuildingInfoPopupBase::OnTabShown(tabIndex);
    LeaveItems();
    const Tab tab = Tab(tabIndex);
    if (tab != Tab::State)
        m_CommonFrameUI->SetTip(LocalStringMgr().GetPopupTipString(GLEnum::PopupType::WarehouseInfoPopup, tabIndex));
    m_CommonFrameUI->SetTipSpace(tab == Tab::Item ? CAPACITY_SPACE : 0);
    const View view = Contents();
    view.Show("ResourceTab", tab == Tab::Resource);
    view.Show("ItemTab", tab == Tab::Item);
    view.Show("ProtectTab", tab == Tab::Protect);
    m_IsOpenItem = tab == Tab::Item;
    if (m_IsOpenItem)
        view.Get<ItemGridUI>("Storage")->SetData({});
    ShowElements();
    ShowCapacity();
    ShowProtection();
}

void WarehouseInfoPopup::OnHiding()
{
    if (!m_TerritoryData)
        return;
    LeaveItems();
    m_TerritoryData->SendLookedItemGainedIDListData();
}

void WarehouseInfoPopup::ShowElements()
{
    using enum GLEnum::ReqResourceType;
    const View view = Contents().At("ResourceTab");
    for (const GLEnum::ReqResourceType element : {Fire, Light, Wind, Earth, Water})
    {
        const View cell = view.At(NameOf(element));
        cell.SetSprite("Icon", SNConst::GetResourceIconSpriteName(element));
        cell.SetText("NameLabel", StringUtil::GetResourceString(element));
        cell.SetText("CountLabel", GetCountString(MAX_ELEMENTS, m_TerritoryData->GetResCount(element)));
    }
}

void WarehouseInfoPopup::ShowProtection()
{
    if (Tab(ActiveTab()) != Tab::Protect)
        return;
    const TerritoryData& town = *m_TerritoryData;
    const View view = Contents().At("ProtectTab");
    bool isAtRisk = ShowRisk(view["Trade"], town.m_TotalTradeGoldCount, town.SecretStorageCount(),
                             town.HasBuilding(GLEnum::BuildingType::TradingPost));
    for (const auto& [name, stock] :
         {std::pair("Gold", Stock::Gold), {"Food", Stock::Food}, {"Wood", Stock::Wood}, {"Iron", Stock::Iron}})
        isAtRisk |= ShowRisk(view[name], town.UICount(stock), town.ProtectResStorageCount());
    view.Show("Warning", isAtRisk);
}

// ---- Items in the warehouse

void WarehouseInfoPopup::ShowCapacity()
{
    const auto stored = std::ssize(m_TerritoryData->GetTerritoryStorageItemDataList({}));
    Contents().SetText("CapacityUI", Words(Caption::ItemStorageStatus, GetCountString(stored),
                                           GetCountString(m_TerritoryData->GetMaxStoageCount())));
    ActivateNewMark(int(Tab::Item), m_TerritoryData->IsNewHeroItemInStorage());
}

void WarehouseInfoPopup::LeaveItems()
{
    if (std::exchange(m_IsOpenItem, false))
        m_TerritoryData->SetLookHeroItemStorage();
    m_TerritoryData->MovesOf(-1).CheckHeroItemTransData();
}

void WarehouseInfoPopup::OnItemProfileClick(Ptr<ITerritoryHeroItemData> item, Ptr<HeroItemData> definition)
{
    // `SaveThen` may read the items again, so the item must be looked up by its ID.
    const auto open = [this, definition, gainedID = item->m_ItemGainedID]
    {
        if (const Ptr<ItemGainedData> record = m_TerritoryData->GetItemGainedData(gainedID);
            record && !record->m_ItemState)
            m_TerritoryData->AddLookedItemGainedID(gainedID);
        if (const Ptr<ItemStorageData> stored = m_TerritoryData->GetTerritoryStorageItemData(gainedID))
            HeroItemProfilePopup::Show(definition, stored).m_ItemButtonOption = GLEnum::ItemButtonOption::WareHouse;
    };
    m_TerritoryData->MovesOf(-1).SaveThen({this, open});
}

void WarehouseInfoPopup::ManageItems(GLEnum::ItemManagePopupType tab, Message title)
{
    if (!m_TerritoryData->HaveStorageItem())
        return GL::Inst().ShowAlertPopup(title, Message::ItemNoSelectableItem);
    m_TerritoryData->MovesOf(-1).SaveThen(
        {this, [tab] { PopupMgr().ShowPopup<ItemManagePopup>()->m_ActivatedTab = tab; }});
}
