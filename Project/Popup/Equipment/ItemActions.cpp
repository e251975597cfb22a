#include "Project/Popup/Equipment/ItemActions.h"

#include "Project/Data/Hero/TerritoryHeroData.h"
#include "Project/Data/March/KingdomActionData.h"
#include "Project/Data/Quest/UserQuestData.h"
#include "Project/Data/Shop/ShopItemData.h"
#include "Project/Effect/CommonRewardEffect.h"
#include "Project/Global/HoldingSwitch.h"
#include "Project/Global/Managers/Time/TimeManager.h"
#include "Project/Popup/Heroes/TempleNewHeroPopup/TempleNewHeroPopup.h"
#include "Project/Popup/Quests/PremiumQuestPopup/PremiumQuestPopup.h"
#include "Project/Popup/Screen.h"

using enum Message;
using GLEnum::ItemType;

// ---- An item's owner and enchantment (`OwnedItem`)

int64_t OwnedItem::HiredID() const
{
    return m_TerritoryHeroData ? m_TerritoryHeroData->m_HiredID : -1;
}

int64_t OwnedItem::CarrierID() const
{
    return m_TerritoryHeroItemData->m_ItemStoreType == GLEnum::ItemStoreType::Storage ? -1 : HiredID();
}

int OwnedItem::EnchantValue() const
{
    const Ptr<ItemGainedData> record =
        m_TerritoryHeroItemData ? CurrTerritory()->GetItemGainedData(m_TerritoryHeroItemData->m_ItemGainedID) : nullptr;
    return record ? record->m_EnchantValue : 0;
}

std::string OwnedItem::EnchantedName() const
{
    const int level = EnchantValue();
    return level > 0 ? Words(ItemEnchantFormat, level, m_HeroItemData->Name()) : m_HeroItemData->Name();
}

void OwnedItem::FindAgain()
{
    if (const Ptr<ITerritoryHeroItemData> old = m_TerritoryHeroItemData)
        m_TerritoryHeroItemData = CurrTerritory()->GetCurrectHeroItemData(m_TerritoryHeroData.Get(),
                                                                          old->m_ItemStoreType, old->m_ItemGainedID);
}

// ---- Checking, using and deleting items (`ItemActions`)

namespace ItemActions
{
namespace
{
bool RaisesShield(const HeroItemData& item)
{
    const auto isShield = [](const Ptr<HeroItemData::RewardData>& row)
    {
        const Ptr<ShopItemData> boost = DM::Inst().GetShopItemData(row->m_RewardVal1);
        return boost && boost->m_ItemType == GLEnum::ShopItemType::TerritoryProtection;
    };
    return item.m_ItemType == ItemType::Period && std::ranges::any_of(item.m_RewardList, isShield);
}

bool CheckUse(const HeroItemData& item, int count)
{
    const auto refuse = [](DisplayText message, Message title = ItemUseFailTitle)
    {
        GL::Inst().ShowAlertPopup(title, std::move(message));
        return false;
    };
    const TerritoryData& holding = *CurrTerritory();
    if (item.m_ItemCategory != GLEnum::ItemCategory::Item)
        return refuse(ItemUseFailOnlyConsumable);
    if (count < 1)
        return refuse(ItemUseFailLackCount);
    if (item.m_ItemType == ItemType::RandomHero && !holding.CheckHiringHeroLineCountCount())
        return refuse(ItemUseFailHireHero);
    if (!RaisesShield(item))
        return true;
    if (User().IsBeginnerKingdom())
        return refuse(BuyItemFailBeginnerMessage);
    if (AllMarches().HasAttackScoutingAction(holding.m_TerritoryID))
        return refuse(ItemUseFailShield);
    if (holding.IsRestrictProtect())
        return refuse(Words(BuyItemFailShieldRestrict2Message, StringUtil::TimeInWords(TimeManager::GetTimeSpan(
                                                                   holding.RestrictProtectRemainingSeconds()))),
                      BuyItemFailShieldTitle);
    return !holding.IsShrine() || refuse(ItemUseFailShrine);
}

// A hero who is away has taken the items along, so they can't be changed. A hero in training can take items off, but
// can't put any on.
std::optional<Message> WhyNotChange(const TerritoryHeroData& hero, GLEnum::ItemStoreType store, bool putsOn)
{
    if (store != GLEnum::ItemStoreType::Equiped)
        return hero.IsHere() ? std::nullopt : std::optional(ItemTransFailInvalidHero);
    const TerritoryData& holding = *CurrTerritory();
    const int64_t id = hero.m_HiredID;
    if (holding.IsLordHero(hero))
        return ItemTransFailLord;
    if (holding.IsPatrolHero(id) || holding.IsHeroDeployedBuilding(id) || (putsOn && holding.IsTrainingHero(id)))
        return ItemTransFailDeployHero;
    if (!hero.IsHere())
        return ItemTransFailNotTerritory;
    if (hero.IsHurt())
        return ItemUntouchableEquip;
    return {};
}
} // namespace

bool CheckChange(const TerritoryHeroData& hero, GLEnum::ItemStoreType store, bool putsOn)
{
    const std::optional<Message> refusal = WhyNotChange(hero, store, putsOn);
    if (refusal)
        GL::Inst().ShowAlertPopup(ItemTransFailTitle, *refusal);
    return !refusal;
}

void Use(const OwnedItem& item, Handler<const HeroItemConsumeCBData&> onUsed, Handler<> onRefused)
{
    const Ptr<ITerritoryHeroItemData>& entry = item.m_TerritoryHeroItemData;
    if (!entry || !CheckUse(*item.m_HeroItemData, entry->m_ItemCount))
        return;

    using Result = HeroItemConsumeCBData;
    const std::pair<Result::Code, Message> refusals[] = {
        {Result::CONSUME_FAIL_INVALIDHERO, InvalidTargetMessage},
        {Result::CONSUME_FAIL_INVALIDITEM, ItemUseFailOnlyConsumable},
        {Result::CONSUME_FAIL_LACKITEM, ItemUseFailLackCount},
        {Result::CONSUME_FAIL_INVALIDBUFF, CurrTerritory()->IsShrine() ? ItemUseFailShrine : ItemUseFailUnable},
        {Result::CONSUME_FAIL_UNABLESHIELD, ItemUseFailShield},
        {Result::CONSUME_FAIL_UNALBLEPREMIUMQUEST, ItemUseFailPremiumQuest},
        {Result::CONSUME_FAIL_LACKSTORAGE,
         CurrTerritory()->IsExistItemStorage() ? ItemUseFailLackStorage : ItemTransFailNotExistStorage},
        {Result::CONSUME_FAIL_UNABLEHIREHERO, ItemUseFailHireHero},
        {Result::CONSUME_FAIL_RESTRICTSHIELD, BuyItemFailShieldRestrictMessage}};
    Reply reply(&Result::ConsumeResCode);
    reply.Then(std::move(onUsed))
        .Alert(Result::CONSUME_FAIL_INVALIDTERRITORY, ItemUseFailTitle, InvalidTargetMessage,
               HoldingSwitch::GoToPrimary)
        .Otherwise([onRefused] { GL::Inst().ShowNoResCodeAlertPopup([onRefused] { onRefused.CallIfAlive(); }); });
    for (const auto& [code, message] : refusals)
        reply.Alert(code, ItemUseFailTitle, message, onRefused);
    HttpNetMgr().HeroItemConsume(item.m_HeroItemData, item.CarrierID(), entry->m_ItemGainedID,
                                 int(entry->m_ItemStoreType), 1, reply);
}

float ShowRewards(const HeroItemConsumeCBData& result, Vec2 from)
{
    constexpr float DURATION = 0.5f, GAP = 0.3f;
    float delay = 0;
    const auto show = [&](GLEnum::QuestRewardType type, int64_t count, int target)
    {
        CommonRewardBase reward(type, count);
        reward.m_RewardTarget = target;
        FlyReward(reward, from, 70, {0.6f, 0.7f}, DURATION, delay);
        delay += GAP;
    };
    if (const Ptr<HeroItemData>& item = result.RewardHeroItemData; item && item->m_ItemType == ItemType::Message)
        for (const Ptr<HeroItemData::RewardData>& row : item->m_RewardList)
            show(GLEnum::QuestRewardType(row->m_RewardVal1), row->m_RewardVal2, row->m_RewardVal3);
    if (DM::Inst().GetHeroUnitData(result.HeroID))
        show(GLEnum::QuestRewardType::TakeHeroCard, 1, result.HeroID);
    return DURATION + delay;
}

void AnnounceHeroAndQuest(const HeroItemConsumeCBData& result)
{
    if (const Ptr<HeroUnitData> hero = DM::Inst().GetHeroUnitData(result.HeroID))
        PopupMgr().EnqueuePopup<NewHeroInfoPopup>()->m_HeroUnitData = hero;
    if (result.UserQuestData && result.UserQuestData->m_QuestData)
    {
        HttpNetMgr().QuestCount({});
        PopupMgr().EnqueuePopup<PremiumQuestPopup>()->m_UserQuestData = result.UserQuestData;
    }
}

void Drop(int64_t hiredID, GLEnum::ItemStoreType store, const OrderedMap<int64_t, int>& counts, Handler<> onDropped,
          Handler<> onRefused)
{
    using Result = HeroItemDeleteCBData;
    HttpNetMgr().HeroItemDelete(
        hiredID, int(store), counts,
        Reply(&Result::DeleteResCode)
            .Then({onDropped.Owner(), [onDropped] { onDropped(); }})
            .Alert(Result::DELETE_FAIL_LORD, ItemDeleteFailTitle, ItemDeleteFailLord, onRefused)
            .Alert(Result::DELETE_FAIL_INVALIDHERO, ItemDeleteFailTitle, ItemDeleteFailInvalidHero, onRefused)
            .Alert(Result::DELETE_FAIL_INVALIDITEMCNT, ItemDeleteFailTitle, ItemDeleteFailInvalidCount, onRefused));
}

void ShowEffectIcon(View line, const HeroItemData::EffectData& effect)
{
    const auto row = DM::Inst().GetHeroItemEquipEffectData(effect.m_EquipEffectType);
    line.SetSprite("IconSprite", row ? row->m_ProfileSpriteName : "");
}
} // namespace ItemActions
