#pragma once

#include "Engine/Core/Ptr.h"
#include "Engine/Scene/Component.h"

#include <optional>

class CommonRewardBase;
struct QuestData;
struct QuestMissionData;

// The rewards and the costs of a mission, as a line of icons with names and amounts. The line begins at the widget's
// position. If it is longer than the widget, it is scaled down.
//
//     <use template="Popup/Common/QuestRewardsUI" name="RewardUI" at="128 -50" size="620 40"/>
//     view.Get<QuestRewardsUI>("RewardUI")->SetData(*quest->m_QuestData, *quest->MissionData());
class QuestRewardsUI : public Component
{
public:
    using Rewards = std::vector<Ptr<CommonRewardBase>>;
    static constexpr int64_t COUNT_MAX = 999'999;

    // Shows the first five rewards, or a message that there are none.
    void SetData(const QuestData& quest, const QuestMissionData& mission);
    // Shows all of these rewards. Amounts above `countMax` are abbreviated.
    void SetData(Rewards rewards, int64_t countMax = COUNT_MAX);

    // Lets the rewards fly up, one after another.
    void ShowRewardEffect() const;
    static float EffectSeconds(size_t count);

    // Set it to replace the text of certain rewards. If it returns nothing, the reward has its usual text.
    std::function<std::optional<std::string>(const CommonRewardBase&)> m_Wording;

private:
    Rewards m_Rewards;
};
