#include "Project/Data/March/ActionData.h"

#include "Project/Data/Common/Counts.h"
#include "Project/Data/Common/Wait.h"
#include "Project/Global/Managers/Time/TimeManager.h"

float ActionData::ProgressValue() const
{
    return TimeMgr().GetTimeProgressValue(m_StartTime, double(m_ReqTime));
}

int64_t ActionData::RemainingSeconds() const
{
    return SecondsLeft(ProgressValue(), m_ReqTime);
}

bool ActionData::HasEnded(DateTime now) const
{
    return m_ReqTime <= 0 || (now - m_StartTime).TotalSeconds() >= double(m_ReqTime);
}

int64_t ActionData::RealActionReqSeconds() const
{
    return SaturatedSum(m_ReqTime, m_RemainingReqTime);
}

float ActionData::CrashProcess() const
{
    const int64_t route = RealActionReqSeconds();
    return route == 0 ? 1 : std::min(float(m_ReqTime) / float(route), 1.f);
}

bool ActionData::HasHero(int64_t hiredID) const
{
    return std::ranges::count(m_HeroHiredIDList, hiredID) > 0;
}

bool ActionData::Equals(const ActionData& other) const
{
    const auto leg = [](const ActionData& march)
    {
        return std::tie(march.m_ActionID, march.m_ActionType, march.m_ActionFlag, march.m_InactiveFlag,
                        march.m_SubActionID, march.m_StartTime, march.m_ReqTime);
    };
    return leg(*this) == leg(other);
}
