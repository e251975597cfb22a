#include "Project/Network/Http/Protocol/Items.h"

#include "Project/Data/GLEnum/QuestEndType.h"
#include "Project/Data/Quest/UserQuestData.h"
#include "Project/Data/Territory/ItemMoves.h"
#include "Project/Data/Territory/Tasks.h"
#include "Project/Network/Http/Protocol/HeroSteps.h"

using namespace HeroSteps;
using namespace GLEnum;

namespace
{
Json LayoutOf(HttpNetworkManager::ItemLayout layout)
{
    Json rows = Json::List();
    for (const HeroTransItemInfoData& entry : layout)
        rows.Add(Json::Object(
            {{"ItemGainedID", entry.m_ItemGainedID}, {"SlotID", entry.m_SlotID}, {"ItemCount", entry.m_ItemCount}}));
    return rows;
}

// Reads the hero's hit points, which depend on the equipment, and then the rest of the reply.
void ReadWithHitPoints(int64_t hiredID, const Json& reply, const ReplySteps& steps)
{
    Rehearse(steps);
    if (const Edit<TerritoryHeroData> hero = Holding()->GetHeroData(hiredID))
        hero->m_HitPoint = NewValue(reply, "HitPoint", hero->m_HitPoint);
    ReadWhole(steps);
}

// Reads the warehouse, and the hero's equipment and inventory.
ReplySteps StoresOf(int64_t hiredID, const Json& reply)
{
    return [&reply, hero = Holding()->GetHeroData(hiredID)](UserInfoData&, const TerritoryDataExtractor& holding)
    {
        holding.ExtractTerritoryStorageDataList(reply);
        holding.ExtractUpdateHeroItemDataList(hero, reply);
    };
}

void TellOfItemsAndHeroes()
{
    Holding()->HeroItemDataUpdatedCallBack.Raise();
    Holding()->HeroDataUpdatedCallBack.Raise();
}

// Makes the screens show the items where the server has them, not where the player has dragged them.
void ShowTheServersLayout(int64_t hiredID)
{
    Holding()->MovesOf(hiredID).ClearHeroTransItemDataList();
    TellOfItemsAndHeroes();
}

// The parts of the model that a used item has changed. Unknown names become `None`, which is ignored.
std::vector<InfoUpdateType> GroupsOf(const Json& reply)
{
    std::vector<InfoUpdateType> groups;
    for (const Json& name : reply["KeyGroupList"].Items())
        groups.push_back(ValueOf<InfoUpdateType>(name.AsString()).value_or(InfoUpdateType::None));
    return groups;
}

// Must change nothing but its arguments, because `Rehearse` runs it on blank records before it runs on the real ones.
void ReadGroup(InfoUpdateType group, const Json& reply, HeroItemConsumeCBData& result, UserInfoData& user,
               const TerritoryDataExtractor& holding)
{
    switch (group)
    {
    case InfoUpdateType::ShopItem: holding.ExtractItemUsingDataList(reply); break;
    case InfoUpdateType::TerrResource: holding.ExtractResourceData(reply); break;
    case InfoUpdateType::Quest: result.UserQuestData = UserQuestData::StartedBy(reply); break;
    case InfoUpdateType::RandomHero: result.HeroID = reply.GetInt("HeroID"); break;
    case InfoUpdateType::Message: user.ExtractUserMessageCount(reply); break;
    case InfoUpdateType::RandomItem:
        holding.ExtractItemUsingDataList(reply);
        holding.ExtractHeroGainedItemDataList(reply);
        result.RewardHeroItemData = DM::Inst().GetHeroItemData(reply.GetInt("ItemID"));
        break;
    default: break;
    }
}

void GiveRewardsOf(const Ptr<HeroItemData>& item)
{
    if (item)
        EditUser().ExtractHeroItemRewardData(*item);
}

void ReadUse(const Ptr<HeroItemData>& item, int64_t hiredID, const Json& reply, HeroItemConsumeCBData& result)
{
    const bool isUsed = result.ConsumeResCode == result.CONSUME_SUCESS;
    const std::vector<InfoUpdateType> groups = isUsed ? GroupsOf(reply) : std::vector<InfoUpdateType>();
    for (const InfoUpdateType group : groups)
        Rehearse(std::bind_front(ReadGroup, group, std::cref(reply), std::ref(result)));
    ReadWithHitPoints(hiredID, reply,
                      [&](UserInfoData&, const TerritoryDataExtractor& holding)
                      {
                          holding.ExtractTerritoryStorageDataList(reply);
                          holding.ExtractUpdateHeroInvenItemDataList(Holding()->GetHeroData(hiredID), reply);
                      });
    if (!isUsed)
        return;

    result.UseHeroItemData = item;
    if (item && item->m_ItemType != ItemType::RandomItem && item->m_ItemType != ItemType::RandomHero)
        GiveRewardsOf(result.RewardHeroItemData = item);
    for (const InfoUpdateType group : groups)
    {
        ReadGroup(group, reply, result, EditUser(), DM::Inst().TerritoryDataExtractor());
        if (group == InfoUpdateType::RandomItem)
            GiveRewardsOf(result.RewardHeroItemData);
    }
    // After a shield was used, the reply doesn't contain the holding's new state. So set the state here.
    const Ptr<ItemUsingData> shield = Holding()->GetItemUsingData(ShopItemType::TerritoryProtection);
    if (shield && result.RewardHeroItemData && result.RewardHeroItemData->m_ItemType == ItemType::Period)
        EditUser().ChangeTerritoryState(User().m_CurrTerritoryID, KingdomLandState::Abnormal, shield->m_StartTime,
                                        shield->m_ReqTime);
}

OrderedMap<ItemEnchantResourceType, int> YieldOfBreaking(const Json& reply)
{
    using enum ItemEnchantResourceType;
    constexpr std::pair<ItemEnchantResourceType, const char*> KEYS[] = {
        {Fire, "TakenFireCount"}, {Light, "TakenLightCount"}, {Water, "TakenWaterCount"},
        {Wind, "TakenWindCount"}, {Earth, "TakenEarthCount"}, {Diamond, "TakenDiamondCount"}};
    OrderedMap<ItemEnchantResourceType, int> yield;
    for (const auto& [resource, key] : KEYS)
        if (const int count = reply.GetInt(key); count > 0)
            yield.Set(resource, count);
    return yield;
}
} // namespace

void HttpNetworkManager::HeroItemTransfer(int64_t hiredID, ItemLayout storeList, ItemLayout itemList,
                                          ItemLayout invenList, NetCallBack callBack)
{
    // Each reply contains the whole warehouse, so these requests must be answered in the order in which they were sent.
    Send(HeaderIDs::HERO_ITEM_TRANSFER,
         {{"HiredID", hiredID},
          {"ItemStorageList", LayoutOf(storeList)},
          {"ItemList", LayoutOf(itemList)},
          {"InvenList", LayoutOf(invenList)}},
         callBack,
         [hiredID](const Json& reply, HeroItemTransferCBData& result)
         {
             result.TransResCode = reply.GetInt("TransResCode");
             ReadWithHitPoints(hiredID, reply, StoresOf(hiredID, reply));
             ShowTheServersLayout(hiredID);
         },
         {.goesInTurn = true,
          .onServerError = [hiredID] { ShowTheServersLayout(hiredID); },
          .deeds = {QuestEndType::TerritoryItemCount}});
}

void HttpNetworkManager::HeroItemDelete(int64_t hiredID, int deleteType, const OrderedMap<int64_t, int>& deleteItemDict,
                                        NetCallBack callBack)
{
    Send(HeaderIDs::HERO_ITEM_DELETE,
         {{"HiredID", hiredID},
          {"DeleteType", deleteType},
          {"DeleteItemList", RowsOf(deleteItemDict, "ItemGainedID", "ItemCount")}},
         callBack,
         [hiredID](const Json& reply, HeroItemDeleteCBData& result)
         {
             result.DeleteResCode = reply.GetInt("DeleteResCode");
             ReadWithHitPoints(hiredID, reply, StoresOf(hiredID, reply));
             Holding()->HeroItemDataUpdatedCallBack.Raise();
         });
}

void HttpNetworkManager::HeroItemConsume(const Ptr<HeroItemData>& heroItemData, int64_t hiredID, int64_t itemGainedID,
                                         int consumeType, int itemCount, NetCallBack callBack)
{
    Send(HeaderIDs::HERO_ITEM_CONSUME,
         {{"HiredID", hiredID}, {"ItemGainedID", itemGainedID}, {"ConsumeType", consumeType}, {"ItemCount", itemCount}},
         callBack,
         [heroItemData, hiredID](const Json& reply, HeroItemConsumeCBData& result)
         {
             result.ConsumeResCode = reply.GetInt("ConsumeResCode");
             ReadUse(heroItemData, hiredID, reply, result);
             TellOfItemsAndHeroes();
         },
         {.deeds = {QuestEndType::HeroLevel, QuestEndType::TerritoryItemCount}});
}

void HttpNetworkManager::HeroItemEnchant(int64_t hiredID, int enchantType, int64_t itemGainedID, NetCallBack callBack)
{
    Send(HeaderIDs::HERO_ITEM_ENCHANT,
         {{"HiredID", hiredID}, {"EnchantType", enchantType}, {"ItemGainedID", itemGainedID}}, callBack,
         [hiredID, itemGainedID](const Json& answer, HeroItemEnchantCBData& result)
         {
             result.EnchantResCode = answer.GetInt("EnchantResCode");
             const Json reply = TreatAsSuccess(answer, "EnchantResCode", {result.ENCHANT_FAIL});
             const Edit<ItemGainedData> item = Holding()->GetItemGainedData(itemGainedID);
             const int level = NewValue(reply, "EnchantValue", item ? item->m_EnchantValue : 0);
             ReadWithHitPoints(hiredID, reply,
                               [&](UserInfoData& user, const TerritoryDataExtractor&)
                               {
                                   user.ExtractDiaCount(reply);
                                   user.ExtractSpecialRes(reply);
                               });
             if (item)
                 item->m_EnchantValue = level;
             Holding()->HeroItemDataUpdatedCallBack.Raise();
         });
}

void HttpNetworkManager::HeroItemBreak(int64_t hiredID, int breakType, IDList itemGainedIDList, NetCallBack callBack)
{
    Send(HeaderIDs::HERO_ITEM_BREAK,
         {{"HiredID", hiredID}, {"BreakType", breakType}, {"ItemGainedIDList", itemGainedIDList}}, callBack,
         [hiredID](const Json& reply, HeroItemBreakCBData& result)
         {
             result.BreakResCode = reply.GetInt("BreakResCode");
             const bool isBroken = result.BreakResCode == result.BREAK_SUCESS;
             if (isBroken)
                 result.TakenResDict = YieldOfBreaking(reply);
             ReadWithHitPoints(hiredID, reply,
                               [&](UserInfoData& user, const TerritoryDataExtractor& holding)
                               {
                                   user.ExtractDiaCount(reply);
                                   user.ExtractSpecialRes(reply);
                                   StoresOf(hiredID, reply)(user, holding);
                               });
             Holding()->HeroItemDataUpdatedCallBack.Raise();
         });
}

void HttpNetworkManager::HeroItemLook(IDList itemGainedIDList, NetCallBack callBack)
{
    Send(HeaderIDs::HERO_ITEM_LOOK, {{"ItemGainedIDList", itemGainedIDList}}, callBack,
         [itemGainedIDList](const Json&, CommonCBData&)
         {
             Holding()->LookedNewItemList(itemGainedIDList);
             Holding()->SetNewHeroItemUIData();
             Holding()->HeroItemDataUpdatedCallBack.Raise();
         });
}
