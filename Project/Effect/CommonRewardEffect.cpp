#include "Project/Effect/CommonRewardEffect.h"

#include "Engine/Interface/Label.h"
#include "Project/Data/Army/ArmUnitData.h"
#include "Project/Data/DM.h"
#include "Project/Data/Hero/HeroUnitData.h"
#include "Project/Data/Manage/ManageInfoData.h"
#include "Project/Data/Story/VisualNovelDataMgr.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/Managers/LocalString/StringUtil.h"
#include "Project/Global/Managers/Sound/SoundManager.h"
#include "Project/Global/SNConst.h"

using GLEnum::QuestRewardType;

namespace
{
constexpr float COUNT_GAP = 5;

template <class Record>
std::string NameOrNothing(const Ptr<Record>& record)
{
    return record ? record->Name() : "";
}

std::string TitleOf(const CommonRewardBase& reward)
{
    using enum QuestRewardType;
    DM& data = DM::Inst();
    const int target = reward.m_RewardTarget;
    switch (reward.m_RewardType)
    {
    case PreferPoint: return NameOrNothing(data.VNDataMgr().GetNPCData(target));
    case ArmUnit: return NameOrNothing(data.GetArmUnitData(target));
    case TakeHeroCard:
    case ExchangeHeroCard:
    case UpgradeHeroCard:
        return DM::GetHeroUnitName(data.GetHeroUnitData(target), Literal(data.UserInfoData()->m_NickName));
    case HeroItem:
    case HeroItemTaken: return NameOrNothing(data.GetHeroItemData(target));
    case BasePeopleMind:
    case BasePublicSecurity:
    case BaseProsperity: return data.ManageData() ? data.ManageData()->RealWorldName(target) : "";
    default: return "";
    }
}

std::string CountOf(const CommonRewardBase& reward)
{
    const bool isPlusMark = reward.m_RewardType != QuestRewardType::HeroItemTaken;
    return StringUtil::GetCountString(CommonRewardEffect::COUNT_MAX, reward.RewardCount(), isPlusMark) +
           (reward.m_RewardType == QuestRewardType::GuildTogetherness ? StringUtil::GetPercentSimbol() : "");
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

    using enum GLEnum::GlobalSound;
    if (m_RewardData.m_RewardType == QuestRewardType::PreferPoint)
        SoundMgr().PlayGlobalSound(GLEnum::SoundPlayType::OneShot,
                                   m_RewardData.RewardCount() > 0 ? EFM_NPC_PreferUP : EFM_NPC_PreferDown);
}
