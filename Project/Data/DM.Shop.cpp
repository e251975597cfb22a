#include "Project/Data/DM.h"

#include "Engine/Core/Numbers.h"
#include "Engine/Core/Text.h"
#include "Project/Data/ConfigData.h"
#include "Project/Data/Hero/HeroUnitData.h"
#include "Project/Data/Shop/FacebookShareOffer.h"
#include "Project/Data/Shop/ShopItemData.h"
#include "Project/Data/Shop/VIPInfoData.h"
#include "Project/Data/Tables/CodeTables.h"

using namespace GLEnum;

namespace
{
bool IsPaidWithResources(const ShopItemData& item)
{
    using enum ShopItemPayType;
    return item.m_PayType != Cash && item.m_PayType != Diamond && item.m_PayType != ETC;
}

template <class Record>
std::optional<int> FieldOf(const std::any& data, int Record::*field)
{
    const Ptr<Record>* record = std::any_cast<Ptr<Record>>(&data);
    return record && *record ? std::optional((**record).*field) : std::nullopt;
}

// Returns the number that tells this achievement from others of the same type. For a hired hero, it is the hero's
// grade. Returns -1 if the type has only one achievement.
std::optional<int> ShareCondition(FacebookShareType type, const std::any& subData, int64_t subLongData)
{
    switch (type)
    {
    case FacebookShareType::HireHero: return FieldOf(subData, &HeroUnitData::m_Grade);
    case FacebookShareType::LevelupVIP: return FieldOf(subData, &VIPInfoData::m_VIPLevel);
    case FacebookShareType::CollectHero:
    case FacebookShareType::MainQuest: return Low32(subLongData);
    case FacebookShareType::CreateGuild:
    case FacebookShareType::GetHeroine: return -1;
    default: return std::nullopt;
    }
}
} // namespace

Ptr<QuestData> DM::GetQuestData(int questID) const
{
    return m_Tables->quests.m_QuestDataDict.Get(questID, "DataManager::GetQuestData");
}

std::vector<Ptr<QuestData>> DM::GetQuestList() const
{
    return m_Tables->quests.m_QuestDataDict.Values();
}

int DM::GetMainStartIntro(int missionID) const
{
    return ValueAtOrBelow(m_Tables->quests.m_MainStartIntroList, missionID);
}

Ptr<ShopItemData> DM::GetShopItemData(int id) const
{
    return m_Tables->shop.m_ShopItemDataDict.Get(id, "DataManager::GetShopItemData");
}

Ptr<ShopItemData> DM::GetShopItemData(ShopItemType type) const
{
    return FirstOf(m_Tables->shop.m_ItemsByType, type);
}

void DM::RemoveShopItemData(int id)
{
    if (m_Tables->shop.m_ShopItemDataDict.Remove(id))
        m_Tables->shop.IndexItems();
}

std::vector<Ptr<ShopItemData>> DM::GetShopItemList() const
{
    return m_Tables->shop.m_ShopItemDataDict.Values();
}

std::vector<Ptr<ShopItemData>> DM::GetShopItemList(ShopItemCategory category) const
{
    const auto isOffered = [&](const ShopItemData& item)
    {
        const bool canBePaid =
            item.m_PayType == ShopItemPayType::Cash ? bool(item.GetShopItemCashData()) : !IsPaidWithResources(item);
        return item.m_Category == category && item.m_ShowFlag && canBePaid;
    };
    return Sorted(Where(m_Tables->shop.m_ShopItemDataDict, isOffered));
}

std::vector<Ptr<ShopItemData>> DM::GetShopItemList(ShopItemType type) const
{
    std::vector<Ptr<ShopItemData>> items = m_Tables->shop.m_ItemsByType.Get(type);
    std::erase_if(items, [](const Ptr<ShopItemData>& item) { return IsPaidWithResources(*item); });
    return Sorted(items);
}

std::vector<std::string> DM::GetShopItemIDList(ShopItemCategory category) const
{
    std::vector<std::string> ids;
    for (const Ptr<ShopItemData>& item : GetShopItemList(category))
        ids.push_back(std::to_string(item->m_ID));
    return ids;
}

void DM::MakeShopItemHashData()
{
    for (const ShopItemCategory category : MembersOf<ShopItemCategory>())
        if (category != ShopItemCategory::None && category != ShopItemCategory::Count)
            m_ConfigData->SetShopItemHash(category, Text::Join(GetShopItemIDList(category), ","));
}

std::vector<Ptr<ShopItemData>> DM::GetMarketItemList(ShopItemCategory category, ShopItemPayType payType) const
{
    const auto fits = [&](const ShopItemData& item)
    { return item.m_Category == category && item.m_PayType == payType; };
    return Sorted(Where(m_Tables->shop.m_ShopItemDataDict, fits));
}

std::vector<Ptr<ShopItemData>> DM::GetMarketItemList(ShopItemCategory category, ShopItemType type) const
{
    const auto fits = [&](const ShopItemData& item)
    { return item.m_Category == category && item.m_ItemType == type && item.m_PayType != ShopItemPayType::Diamond; };
    return Sorted(Where(m_Tables->shop.m_ShopItemDataDict, fits));
}

int DM::GetShopDiscountMaxCount() const
{
    const std::map<int, float>& discounts = m_Tables->shop.m_ShopDiscountDataDict;
    return discounts.empty() ? 0 : discounts.rbegin()->first;
}

std::vector<std::pair<int, float>> DM::GetShopDiscountData() const
{
    const std::map<int, float>& discounts = m_Tables->shop.m_ShopDiscountDataDict;
    return {discounts.begin(), discounts.end()};
}

std::vector<Ptr<ShopItemCashData>> DM::GetShopItemCashList(bool visibleOnly) const
{
    return Where(m_Tables->shop.m_ShopItemDataCashDict,
                 [&](const auto& product) { return !visibleOnly || product.m_IsItemShow; });
}

Store<std::string, ShopItemCashData> DM::GetShopItemCashDict() const
{
    Store<std::string, ShopItemCashData> products;
    for (const Ptr<ShopItemCashData>& product : GetShopItemCashList(true))
        products.Add(product->m_MarketItemID, product, "DataManager::GetShopItemCashDict");
    return products;
}

Ptr<ShopItemCashData> DM::GetShopItemCashData(int groupID) const
{
    return FirstOf(m_Tables->shop.m_CashByGroup, groupID);
}

ProductType DM::GetCashProductType(const std::string& marketItemID) const
{
    const Ptr<ShopItemCashData> product = FirstOf(m_Tables->shop.m_CashByProduct, marketItemID);
    return product ? product->m_ProductType : ProductType::Consumable;
}

bool DM::IsSubscriptionItem(const std::string& marketItemID) const
{
    return GetCashProductType(marketItemID) == ProductType::Subscription;
}

std::vector<std::string> DM::GetShopItemMarketIDList() const
{
    std::vector<std::string> ids;
    for (const Ptr<ShopItemCashData>& product : GetShopItemCashList(false))
        ids.push_back(product->m_MarketItemID);
    return ids;
}

Ptr<VIPInfoData> DM::GetVIPInfoData(int vipID) const
{
    return m_Tables->vip.m_VIPInfoDataDict.Get(vipID, "DataManager::GetVIPInfoData");
}

Ptr<VIPInfoData> DM::GetVIPInfoDataByPoint(int point) const
{
    return ValueAtOrBelow(m_Tables->vip.m_ByPoint, point);
}

Ptr<VIPInfoData> DM::GetVIPInfoDataByLevel(int level) const
{
    return m_Tables->vip.m_ByLevel.Get(level);
}

bool DM::FacebookShare(FacebookShareType type, const std::any& subData, int64_t subLongData) const
{
    const std::optional<int> condition = ShareCondition(type, subData, subLongData);
    const auto boast = condition ? m_ManageInfoData->GetFacebookBoastData(type, *condition) : nullptr;
    if (!boast || FacebookShareCallBack.Count() == 0)
        return false;
    FacebookShareCallBack.Raise({type, subData, subLongData, boast});
    return true;
}
