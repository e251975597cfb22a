#include "Project/Data/Shrine/HeroShrineExpData.h"

#include "Project/Data/Common/News.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Global/Managers/Network/HttpNetworkManager.h"
#include "Project/Global/Managers/Time/TimeManager.h"
#include "Project/Network/Http/Protocol/Shrines.h"

namespace
{
using Status = GLEnum::ExplorationStatus;
} // namespace

void HeroShrineExpData::Complete()
{
    if (m_ExplorationStatus != Status::Exploring || m_EndTime.IsNone() || TimeMgr().ServerTime() <= m_EndTime ||
        !m_Patience.MayAsk(m_EndTime))
        return;
    m_ExplorationStatus = Status::Compelte;
    HttpNetMgr().ShrineExplorationReward(m_ExplorationID, [self = shared_from_this()](const Ptr<CommonCBData>& answer)
                                         { self->OnClaimed(answer); });
}

// The game has sent this request by itself, so the player isn't told of a failure.
void HeroShrineExpData::OnClaimed(const Ptr<CommonCBData>& answer)
{
    using Result = ShrineExplorationRewardCBData;
    const Ptr<Result> result = answer.As<Result>();
    if (!result || result->RewardResCode == Result::REWARD_FAIL_TIME)
    {
        m_ExplorationStatus = Status::Exploring;
        m_Patience.OnAnswer(m_EndTime);
        return;
    }
    m_ExplorationStatus = Status::Clear;
    if (result->RewardResCode == Result::REWARD_SUCCESS)
        News::Inst().Toast.Raise(Message::ShrineExploreCompleteMessage);
}

int HeroShrineExpData::CompareTo(const HeroShrineExpData& other) const
{
    return Compare(std::tie(m_ExplorationID, m_HiredID), std::tie(other.m_ExplorationID, other.m_HiredID));
}

bool HeroShrineExpData::Equals(const HeroShrineExpData& other) const
{
    return CompareTo(other) == 0 && m_EndTime == other.m_EndTime;
}
