#include "Project/Data/Item/HeroItemData.h"

#include "Engine/Core/Format.h"
#include "Engine/Core/Numbers.h"
#include "Project/Data/Army/ArmUnitData.h"
#include "Project/Data/DM.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Data/Shop/ShopItemData.h"
#include "Project/Global/Managers/LocalString/LocalStringManager.h"
#include "Project/Global/Managers/LocalString/StringUtil.h"
#include "Project/Global/Managers/Time/TimeManager.h"

using namespace GLEnum;

namespace
{
using Line = HeroItemData::RewardResult;
using Rewards = std::vector<Ptr<HeroItemData::RewardData>>;
using Kind = ItemRewardItemType;
using Place = ItemRewardPosition;

std::string ValueText(const HeroItemData::EffectData& effect, double value)
{
    const double shown = RoundEven(value * effect.m_Correction, 3);
    const std::string text = effect.m_PercentFlag ? StringUtil::GetPercentString(shown, 3, false, false)
                                                  : StringUtil::GetCountString(HeroItemData::MAX_COUNT, ToLong(shown));
    using enum Message;
    return LocalStringMgr().GetMessageString(shown > 0 ? ItemEffectPlusFormat : ItemEffectMinusFormat, text);
}

std::string WordFor(Kind kind)
{
    using enum Message;
    constexpr Message WORDS[] = {ItemRewardItem, ItemRewardPoint, ItemRewardUnit, ItemRewardRes, ItemRewardEssence};
    return size_t(kind) < std::size(WORDS) ? LocalStringMgr().TextIfAny(WORDS[size_t(kind)]) : "";
}

Message SentenceFor(Place place)
{
    using enum Message;
    constexpr Message SENTENCES[] = {ItemRewardInStorage, ItemRewardInTerritory, ItemRewardInAllTerritory,
                                     ItemRewardToUser, ItemRewardByMessage};
    return size_t(place) < std::size(SENTENCES) ? SENTENCES[size_t(place)] : ItemRewardToUser;
}

// Returns the lines for the resources. Resources with the same amount may share a line, such as "gold, food: 500".
std::vector<Line> ResourceLines(const Rewards& rewards)
{
    std::vector<Line> lines;
    std::optional<Line> group;
    for (const auto& reward : rewards)
    {
        const auto type = QuestRewardType(reward->m_RewardVal1);
        if (type < QuestRewardType::Gold || type > QuestRewardType::Iron || reward->m_RewardVal2 < 1)
            continue;
        const Line line{Kind::Resource, Place::Territory, StringUtil::GetRewardTypeFullString(type),
                        reward->m_RewardVal2};
        if (!group)
            group = line;
        else if (group->m_RewardValue == line.m_RewardValue)
            group->m_RewardTitle += ", " + line.m_RewardTitle;
        else
            lines.push_back(line);
    }
    if (group)
        lines.push_back(*group);
    return lines;
}

// The line for a gift that is not a resource such as gold, or empty if there is nothing to show.
std::optional<Line> GiftLine(const HeroItemData::RewardData& reward)
{
    using enum QuestRewardType;
    const auto type = QuestRewardType(reward.m_RewardVal1);
    const int64_t amount = reward.m_RewardVal2;
    const auto captioned = [&](Kind kind, Place place) {
        return Line{kind, place, StringUtil::GetRewardTypeFullString(type), amount};
    };
    const auto named = [](Kind kind, const auto& record, int64_t count) {
        return record ? std::optional(Line{kind, Place::Territory, record->Name(), count}) : std::nullopt;
    };
    switch (type)
    {
    case Reputation:
    case VIPPoint: return captioned(Kind::Point, Place::UserInfo);
    case Diamond:
    case TempleFreeUpdate: return captioned(Kind::Item, Place::UserInfo);
    case TradeGoods:
    case HeroDrillCard: return captioned(Kind::Item, Place::Territory);
    case Water:
    case Fire:
    case Light:
    case Wind:
    case Earth: return captioned(Kind::Essence, Place::UserInfo);
    case ArmUnit: return named(Kind::Unit, DM::Inst().GetArmUnitData(reward.m_RewardVal3), amount);
    case HeroItem: return named(Kind::Item, DM::Inst().GetHeroItemData(reward.m_RewardVal3), amount);
    case HeroItemTaken: return named(Kind::Item, DM::Inst().GetHeroItemData(reward.m_RewardVal3), -amount);
    default: return std::nullopt;
    }
}

std::optional<Line> BoostLine(const HeroItemData::RewardData& reward)
{
    const Ptr<ShopItemData> boost = DM::Inst().GetShopItemData(reward.m_RewardVal1);
    if (!boost)
        return std::nullopt;
    const Place place = boost->m_ItemRange == ShopItemRangeType::User ? Place::UserInfo : Place::Territory;
    return Line{Kind::Item, place, boost->Name(), reward.m_RewardVal2, true};
}

std::optional<Line> LineOf(ItemType type, const HeroItemData::RewardData& reward)
{
    switch (type)
    {
    case ItemType::Message: return GiftLine(reward);
    case ItemType::Period: return BoostLine(reward);
    case ItemType::InfinityBuff:
        return Line{Kind::Item, Place::UserInfo,
                    StringUtil::GetVIPBuffNameString(VIPBuffEffectType(reward.m_RewardVal1)), reward.m_RewardVal2};
    default: return std::nullopt;
    }
}
} // namespace

// ---- Effects of equipment

double HeroItemData::EffectData::EnchantFactor(int enchantLevel) const
{
    const Ptr<EquipEffectData> kind = DM::Inst().GetHeroItemEquipEffectData(m_EquipEffectType);
    return kind ? 1 + double(kind->m_EnchantIncRate * float(enchantLevel)) : 1;
}

double HeroItemData::EffectData::CollaboHeroEffectValue(int64_t heroID) const
{
    return heroID != -1 && heroID == m_CollaboHeroID ? m_CollaboEffectValue : 0;
}

bool HeroItemData::EffectData::HasEffecteeData(int unitType) const
{
    return std::ranges::count(m_EffectArmUnitList, unitType) > 0;
}

std::string HeroItemData::EffectData::EnchantDescription(int enchantLevel) const
{
    const double factor = RoundEven(EnchantFactor(enchantLevel), 3);
    std::vector<std::string> values;
    if (m_EffectValue != 0)
        values.push_back(ValueText(*this, factor * m_EffectValue));
    if (m_CollaboHeroID >= 0)
        values.push_back(ValueText(*this, factor * (m_EffectValue + m_CollaboEffectValue)));
    values.resize(2);
    return Format(Description(), values[0], values[1]);
}

ItemEnchantResourceType HeroItemData::ItemEnchantResourceType() const
{
    using enum GLEnum::ItemEnchantResourceType;
    switch (m_ItemAttribute)
    {
    case ItemAttribute::NoAttribute: return Diamond;
    case ItemAttribute::Light: return Light;
    case ItemAttribute::Fire: return Fire;
    case ItemAttribute::Water: return Water;
    case ItemAttribute::Earth: return Earth;
    case ItemAttribute::Wind: return Wind;
    default: return None;
    }
}

// ---- Descriptions of rewards

std::string HeroItemData::RewardResult::Description() const
{
    const std::string amount = m_IsTimeType ? StringUtil::TimeInWords(TimeManager::GetTimeSpan(m_RewardValue))
                                            : StringUtil::GetCountString(MAX_COUNT, m_RewardValue);
    return LocalStringMgr().GetMessageString(SentenceFor(m_PositionType), m_RewardTitle, amount, WordFor(m_ItemType));
}

std::vector<Line> HeroItemData::RewardDescList() const
{
    std::vector<Line> lines = m_ItemType == ItemType::Message ? ResourceLines(m_RewardList) : std::vector<Line>();
    for (const Ptr<RewardData>& reward : m_RewardList)
        if (const std::optional<Line> line = LineOf(m_ItemType, *reward))
            lines.push_back(*line);
    return lines;
}

std::string HeroItemData::RewardDesciption() const
{
    std::string text;
    for (const Line& line : RewardDescList())
        text += (text.empty() ? "" : "\n") + line.Description();
    return text;
}

std::string HeroItemData::RewardItemDesciption() const
{
    if (m_ItemCategory != ItemCategory::Equipment && !m_RewardList.empty())
        return RewardDesciption();
    return Line{Kind::Item, Place::Item, Name(), 1}.Description();
}

int HeroItemData::TipIndex() const
{
    enum Tip
    {
        OnHeroes,
        OnVIP,
        OnUnits,
        OnResources,
        OnElements
    };
    if (m_ItemType != ItemType::Message || m_RewardList.empty())
        return OnHeroes;
    using enum QuestRewardType;
    const auto type = QuestRewardType(m_RewardList.front()->m_RewardVal1);
    if (type == ArmUnit)
        return OnUnits;
    if (type >= Reputation && type <= TradeGoods)
        return OnResources;
    if (type >= Water && type <= Earth)
        return OnElements;
    return type == VIPPoint ? OnVIP : OnHeroes;
}
