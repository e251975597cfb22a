#pragma once

#include "Engine/Core/Ptr.h"
#include "Engine/Scene/Component.h"

#include <optional>

class CommonRewardBase;
struct QuestData;
struct QuestMissionData;

// What a mission gives and takes, as a line of icons with names and amounts. Its place is the line's left end, and a
// line that is longer than its width is drawn smaller.
//
//     <use template="Popup/Common/QuestRewardsUI" name="RewardUI" at="128 -50" size="620 40"/>
//     view.Get<QuestRewardsUI>("RewardUI")->SetData(*quest->m_QuestData, *quest->MissionData());
class QuestRewardsUI : public Component
{
public:
    using Rewards = std::vector<Ptr<CommonRewardBase>>;
    static constexpr int64_t COUNT_MAX = 999'999;

    // The first five, or the message that there are none.
    void SetData(const QuestData& quest, const QuestMissionData& mission);
    // Just these. Amounts above `countMax` are cut short.
    void SetData(Rewards rewards, int64_t countMax = COUNT_MAX);

    // They fly up one after another.
    void ShowRewardEffect() const;
    static float EffectSeconds(size_t count);

    // For the kinds that its owner words himself; none leaves a reward its usual text.
    std::function<std::optional<std::string>(const CommonRewardBase&)> m_Wording;

private:
    Rewards m_Rewards;
};
