#include "Project/Global/Managers/Social/SocialBase.h"

#include "Project/Data/ConfigData.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"

using SocialConst::GetAchievementCount;
using SocialConst::TIER_COUNT;
using SocialConst::TierOf;

namespace
{
constexpr double REVEALED = 0;
constexpr double UNLOCKED = 100;

// False if this count is the same as the last one that was recorded.
bool Record(std::string_view word, int64_t count)
{
    ConfigData& config = Config();
    if (config.AlreadSocialData(word, count))
        return false;
    config.SetSocialData(word, count);
    return true;
}
} // namespace

// ---- Progress towards achievements

void SocialBase::SetAchievementCount(AchievementType type, int64_t count)
{
    if (Record(NameOf(type), count))
        m_AchievementCountDict.Set(type, count);
}

void SocialBase::CheckAchievements()
{
    for (const auto& [kind, count] : m_AchievementCountDict)
        Evaluate(kind, count);
    StartReporting();
}

void SocialBase::Increase(std::string_view word, AchievementType kind, int count)
{
    if (!Record(word, count))
        return;
    Evaluate(kind, count);
    StartReporting();
}

void SocialBase::Evaluate(AchievementType kind, int64_t count)
{
    if (kind == AchievementType::MultiNone || kind == AchievementType::HeroNone)
        EvaluateUnlocks(kind, count);
    else if (SocialConst::IsKind(kind))
        EvaluateSteps(kind, count);
}

void SocialBase::EvaluateUnlocks(AchievementType kind, int64_t count)
{
    for (int tier = 1; tier <= TIER_COUNT; ++tier)
    {
        const AchievementType type = TierOf(kind, tier);
        const AchievementData* data = GetAchievementData(type);
        if (data && !data->isCompleted && count >= GetAchievementCount(type))
            m_AchievementsQueue.push_back(type);
    }
}

// The steps of a tier are reported only after the tier before it is complete. The highest tier is an exception: its
// steps are reported from the start.
void SocialBase::EvaluateSteps(AchievementType kind, int64_t count)
{
    for (int tier = 1; tier <= TIER_COUNT; ++tier)
    {
        const AchievementType type = TierOf(kind, tier);
        AchievementData* data = GetAchievementData(type);
        const int gate = std::max(GetAchievementCount(TierOf(kind, tier - 1)), 1);
        if (!data || (tier < TIER_COUNT && count < gate))
            continue;
        const int64_t threshold = GetAchievementCount(type);
        const int steps = int(std::clamp<int64_t>(count, 0, threshold) * data->totalSteps / threshold);
        if (!data->IsNews(steps))
            continue;
        data->value = steps;
        m_AchievementsQueue.push_back(type);
    }
}

// ---- Achievements loaded from the games service

bool SocialBase::AchievementData::IsNews(int steps) const
{
    return !isCompleted && (steps != currentSteps || currentSteps == totalSteps || isHidden);
}

SocialBase::AchievementData* SocialBase::GetAchievementData(AchievementType type)
{
    const auto found = m_AchievementDataDict.find(type);
    return found != m_AchievementDataDict.end() ? &found->second : nullptr;
}

void SocialBase::LoadAchievementsCallBack(const std::vector<GamesService::Achievement>& achievements)
{
    m_AchievementsQueue.clear();
    m_AchievementDataDict.clear();
    for (const GamesService::Achievement& achievement : achievements)
        m_AchievementDataDict.emplace(GPGConst::GetAchievementType(achievement.id),
                                      AchievementData{achievement, achievement.currentSteps});
}

// ---- Reporting achievements
// They are reported one after the other. At the end, the service's state is read again.

void SocialBase::StartReporting()
{
    if (!m_AchievementsQueue.empty())
        ReportNext();
}

void SocialBase::ReportNext()
{
    if (m_AchievementsQueue.empty())
        return LoadAchievements();
    const AchievementData* data = GetAchievementData(m_AchievementsQueue.front());
    m_AchievementsQueue.pop_front();

    if (!data || !data->IsNews(data->value))
        GoOn();
    else if (data->isIncremental && data->value != data->totalSteps)
        SetStepsAtLeast(data->id, data->value,
                        {this, [this, told = *data](bool success) { success ? ChangeStatus(told) : GoOn(); }});
    else if (data->isIncremental && data->currentSteps == data->totalSteps)
        IncrementAchievement(data->id, data->totalSteps, HANDLER(GoOn)); // complete, but the service hasn't noticed
    else
        ChangeStatus(*data);
}

void SocialBase::ChangeStatus(const AchievementData& data)
{
    if (data.value == data.totalSteps)
        ReportProgress(data.id, UNLOCKED, HANDLER(GoOn));
    else if (data.isHidden)
        ReportProgress(data.id, REVEALED, HANDLER(GoOn));
    else
        GoOn();
}

void SocialBase::GoOn()
{
    StartRoutine(this, ReportInNextFrame());
}

Routine SocialBase::ReportInNextFrame()
{
    co_await NextFrame();
    ReportNext();
}
