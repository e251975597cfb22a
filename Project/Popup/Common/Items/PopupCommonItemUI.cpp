#include "Project/Popup/Common/Items/PopupCommonItemUI.h"

#include "Engine/Interface/Label.h"
#include "Engine/Interface/Sprite.h"
#include "Engine/Scene/Templates.h"
#include "Project/Data/Item/ItemEntries.h"
#include "Project/Popup/Common/Items/ItemGridUI.h"
#include "Project/Popup/Equipment/HeroItemProfilePopup/HeroItemProfilePopup.h"
#include "Project/Popup/Screen.h"

REGISTER_COMPONENT_AND_ATTRIBUTE(PopupCommonItemProfileUI, "item-profile");
REGISTER_COMPONENT_AND_ATTRIBUTE(PopupCommonItemUI, "item-icon");

namespace
{
// The item's current record in the holding. If the holding has none, the record that `entry` contains.
Ptr<ItemGainedData> RecordOf(const Ptr<ITerritoryHeroItemData>& entry)
{
    if (!entry)
        return nullptr;
    const Ptr<TerritoryData> holding = CurrTerritory();
    const Ptr<ItemGainedData> record = holding ? holding->GetItemGainedData(entry->m_ItemGainedID) : nullptr;
    return record ? record : entry->m_ItemGainedData;
}
} // namespace

// ---- Picture of an item

void PopupCommonItemProfileUI::FindObjects()
{
    if (m_Ground)
        return;
    const View view = Node();
    m_Ground = view.Get<Sprite>("ItemBGSprite");
    m_Picture = view.Get<Sprite>("ItemProfileSprite");
    m_Grade = view.Get<Sprite>("ItemGradeSprite");
    m_TypeIcon = view.Get<Sprite>("ItemTypeSprite");
    m_EnchantLabel = view.Get<Label>("EnchantLabel");
    m_CountLabel = view.Get<Label>("ItemCountLabel");
    m_NewMark = view["NewIconSprite"];
}

void PopupCommonItemProfileUI::SetData(Ptr<HeroItemData> definition, int64_t count)
{
    m_HeroItemData = std::move(definition);
    m_TerritoryHeroItemData = nullptr;
    m_TerritoryHeroData = nullptr;
    m_Count = count;
    UpdateUI();
}

void PopupCommonItemProfileUI::SetOwned(Ptr<ITerritoryHeroItemData> entry, Ptr<TerritoryHeroData> hero)
{
    const Ptr<ItemGainedData> record = RecordOf(entry);
    m_HeroItemData = record ? record->m_HeroItemData : nullptr;
    m_TerritoryHeroItemData = std::move(entry);
    m_TerritoryHeroData = std::move(hero);
    m_Count = 0;
    UpdateUI();
}

void PopupCommonItemProfileUI::UpdateUI()
{
    FindObjects();
    const HeroItemData* item = m_HeroItemData.Get();
    const bool isEquipment = item && item->m_ItemCategory == GLEnum::ItemCategory::Equipment;
    m_Ground->SetSpriteName(item ? SNConst::GetItemBGSpriteSpriteName(item->m_ItemAttribute, item->m_ItemGrade) : "");
    m_Grade->SetSpriteName(item ? SNConst::GetItemGradeSpriteName(item->m_ItemGrade) : "");
    m_TypeIcon->SetSpriteName(isEquipment ? SNConst::GetItemSpriteName(item->m_ItemType) : "");
    if (item)
        m_Picture->SetSprite(GL::Inst().LoadResMgrItemProfileAtlas(), item->m_ProfileSpriteName);
    else
        m_Picture->SetSpriteName("");

    const Ptr<ItemGainedData> record = item ? RecordOf(m_TerritoryHeroItemData) : nullptr;
    const int enchant = record ? record->m_EnchantValue : 0;
    const int64_t count = record && !isEquipment ? m_TerritoryHeroItemData->m_ItemCount : m_Count;
    m_EnchantLabel->SetText(enchant > 0 ? Words(Message::ItemEnchantProfileFormat, enchant) : "");
    m_CountLabel->SetText(item && count > 0 ? StringUtil::GetCountString(MAX_ITEM_COUNT, count) : "");
    m_NewMark->SetActive(record && !record->m_ItemState);
}

// ---- Taps on an item

void PopupCommonItemUI::OnCreate()
{
    View(Node()).OnTap("", HANDLER(OnItemClick));
}

void PopupCommonItemUI::OnItemClick()
{
    const Ref<ItemGridUI> grid = Node().Above<ItemGridUI>();
    if (!grid || !grid->m_ItemClickInfoCallBack)
        return OnItemProfileClick();
    m_NewMark->SetActive(false);
    grid->m_ItemClickInfoCallBack.CallIfAlive(Entry(), Definition());
}

void PopupCommonItemUI::OnItemProfileClick()
{
    if (!Definition())
        return;
    if (const Ptr<ItemGainedData> record = RecordOf(Entry()); record && !record->m_ItemState)
    {
        CurrTerritory()->AddLookedItemGainedID(record->m_ItemGainedID);
        m_NewMark->SetActive(false);
    }
    HeroItemProfilePopup::Show(Definition(), Entry(), Hero());
}
