#include "Project/Effect/CommonRewardEffect.h"

#include "Engine/Interface/Label.h"
#include "Project/Data/DM.h"
#include "Project/Data/Manage/ManageInfoData.h"
#include "Project/Global/Managers/Effect/EffectManager.h"
#include "Project/Global/Managers/LocalString/StringUtil.h"
#include "Project/Global/Managers/Sound/SoundManager.h"
#include "Project/Global/SNConst.h"

using GLEnum::QuestRewardType;

namespace
{
constexpr float COUNT_GAP = 5;

std::string TitleOf(const CommonRewardBase& reward)
{
    using enum QuestRewardType;
    const Ptr<ManageInfoData>& manage = DM::Inst().ManageData();
    switch (reward.m_RewardType)
    {
    case BasePeopleMind:
    case BasePublicSecurity:
    case BaseProsperity: return manage ? manage->RealWorldName(reward.m_RewardTarget) : "";
    default: return StringUtil::GetRewardTargetName(reward);
    }
}

std::string CountOf(const CommonRewardBase& reward)
{
    const bool isPlusMark = reward.m_RewardType != QuestRewardType::HeroItemTaken;
    return StringUtil::GetCountString(CommonRewardEffect::COUNT_MAX, reward.RewardCount(), isPlusMark) +
           (reward.m_RewardType == QuestRewardType::GuildTogetherness ? StringUtil::GetPercentSimbol() : "");
}

// A gain has a sound. A loss has one only if the reward is a `PreferPoint`.
GLEnum::GlobalSound SoundOf(const CommonRewardBase& reward)
{
    using enum GLEnum::GlobalSound;
    const bool isGain = reward.RewardCount() > 0 && reward.m_RewardType != QuestRewardType::HeroItemTaken;
    if (reward.m_RewardType == QuestRewardType::PreferPoint)
        return isGain ? EFM_NPC_PreferUP : EFM_NPC_PreferDown;
    return isGain ? EFM_Sound_02 : None;
}
} // namespace

void CommonRewardEffect::OnCreate()
{
    Fly(GLEnum::EffectType::CommonRewardEffect, SNConst::GetQuestRewardIconSpriteName(m_RewardData.m_RewardType));

    const Ref<Label> title = Node().Find<Label>("LabelOffset/TitleLabel");
    const Ref<Label> count = Node().Find<Label>("LabelOffset/CountLabel");
    title->SetText(TitleOf(m_RewardData));
    count->SetText(CountOf(m_RewardData));
    count->Node().SetX(title->PrintedSize().x * title->Node().Scale().x + title->Node().Position().x + COUNT_GAP);
    SoundMgr().PlayGlobalSound(GLEnum::SoundPlayType::OneShot, SoundOf(m_RewardData));
}

void FlyReward(const CommonRewardBase& reward, Vec2 from, float rise, Vec2 scales, float duration, float delay)
{
    // The copy is sliced to CommonRewardBase and loses an overridden `RewardCount`. So store the computed count in it.
    CommonRewardBase shown = reward;
    shown.SetRewardCount(reward.RewardCount());
    const auto setParameters = [=](CommonRewardEffect& effect)
    {
        effect.m_RewardData = shown;
        effect.m_FromPosition = from;
        effect.m_ToPosition = from + Vec2{0, rise};
        effect.m_FromScale = {scales.x, scales.x};
        effect.m_ToScale = {scales.y, scales.y};
        effect.m_Duration = duration;
    };
    EffectMgr().ShowEffect<CommonRewardEffect>({}, setParameters, delay);
}
