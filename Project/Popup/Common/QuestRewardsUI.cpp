#include "Project/Popup/Common/QuestRewardsUI.h"

#include "Engine/Interface/Label.h"
#include "Engine/Interface/Sprite.h"
#include "Engine/Scene/Templates.h"
#include "Project/Data/Item/HeroItemData.h"
#include "Project/Data/Quest/QuestData.h"
#include "Project/Effect/CommonRewardEffect.h"
#include "Project/Global/CLConst.h"
#include "Project/Popup/Screen.h"

REGISTER_COMPONENT_AND_ATTRIBUTE(QuestRewardsUI, "quest-rewards");

using GLEnum::QuestRewardType;

namespace
{
constexpr size_t MOST_CELLS = 5;
constexpr float MIN_WIDTH_SIZE = 110;
constexpr float CELL_GAP = 18;
constexpr float REWARD_EFFECT_DURATION = 0.5f;
constexpr float DELAY_REWARD_EFFECT_DURATION = 0.1f;

// Empty if the icon is enough, for example for gold.
std::string NameOfReward(const CommonRewardBase& reward)
{
    using enum QuestRewardType;
    const QuestRewardType type = reward.m_RewardType;
    if (type == TradeGoods || type == VIPPoint || type == TempleFreeUpdate || type == HeroDrillCard)
        return StringUtil::GetRewardTypeString(type);
    return StringUtil::GetRewardTargetName(reward);
}

std::string AmountOfReward(const CommonRewardBase& reward, int64_t countMax)
{
    const bool isTaken = reward.m_RewardType == QuestRewardType::HeroItemTaken;
    const int64_t count = reward.RewardCount();
    if (reward.IsHeroCard() || (reward.m_RewardType == QuestRewardType::HeroItem && count < 2) ||
        (isTaken && count <= 0))
        return "";
    const std::string amount = StringUtil::GetCountString(countMax, isTaken ? -count : count);
    return isTaken || count < 0 ? StringUtil::Colored(CLConst::LACK_RESOURCES_COLOR, amount) : amount;
}

// Returns the cell's width.
float FillCell(const View& cell, const CommonRewardBase& reward, int64_t countMax, std::optional<std::string> text)
{
    const QuestRewardType type = reward.m_RewardType;
    const bool isItem = type == QuestRewardType::HeroItem || type == QuestRewardType::HeroItemTaken;
    const Ptr<HeroItemData> item = isItem ? DM::Inst().GetHeroItemData(reward.m_RewardTarget) : nullptr;
    if (item)
        cell.Get<Sprite>("IconSprite")->SetAtlas(GL::Inst().LoadResMgrItemProfileAtlas());
    cell.SetSprite("IconSprite", item ? item->m_ProfileSpriteName : SNConst::GetQuestRewardIconSpriteName(type));

    std::string name = NameOfReward(reward);
    if (!name.empty())
        name = Words(Caption::QuestRewardNameFormat, name);
    const Ref<Label> label = cell.Get<Label>("AmountLabel");
    label->SetText(text.value_or(name + AmountOfReward(reward, countMax)));
    return std::max(MIN_WIDTH_SIZE, label->Node().Position().x + label->PrintedSize().x + CELL_GAP);
}
} // namespace

void QuestRewardsUI::SetData(const QuestData& quest, const QuestMissionData& mission)
{
    quest.UpdateRewardRates(mission);
    Rewards rewards = mission.GetCommonRewardDataList();
    rewards.resize(std::min(rewards.size(), MOST_CELLS));
    SetData(std::move(rewards));
    View(Node()).Show("NoRewardLabel", m_Rewards.empty());
}

void QuestRewardsUI::SetData(Rewards rewards, int64_t countMax)
{
    m_Rewards = std::move(rewards);
    const View view(Node());
    float width = 0;
    view.Repeat("Cell", m_Rewards.size(), {},
                [&](View cell, size_t index)
                {
                    cell[""]->SetX(width);
                    width += FillCell(cell, *m_Rewards[index], countMax,
                                      m_Wording ? m_Wording(*m_Rewards[index]) : std::nullopt);
                });
    const float scale = std::min(1.f, view.Get<Widget>()->Size().x / std::max(width - CELL_GAP, 1.f));
    view["Line"]->SetScale({scale, scale});
}

void QuestRewardsUI::ShowRewardEffect() const
{
    for (size_t i = 0; i < m_Rewards.size(); ++i)
        FlyReward(*m_Rewards[i], View(Node())["Cell" + std::to_string(i) + "/IconSprite"]->WorldPosition(), 70,
                  {0.6f, 0.7f}, REWARD_EFFECT_DURATION, float(i) * DELAY_REWARD_EFFECT_DURATION);
}

float QuestRewardsUI::EffectSeconds(size_t count)
{
    return REWARD_EFFECT_DURATION + float(std::min(count, MOST_CELLS)) * DELAY_REWARD_EFFECT_DURATION;
}
