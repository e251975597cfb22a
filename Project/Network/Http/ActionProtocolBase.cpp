#include "Project/Network/Http/ActionProtocolBase.h"

#include "Engine/Scene/Application.h"
#include "Project/Global/Managers/Time/TimeManager.h"

namespace
{
struct ActionTime
{
    DateTime lastUpdated;
};
} // namespace

void ActionProtocolBase::ResetActionTime()
{
    App().Single<ActionTime>() = {};
}

std::optional<Json> ActionProtocolBase::MakeSendingPacket()
{
    Json packet = *ProtocolBase::MakeSendingPacket();
    m_NowDateTime = TimeMgr().ServerTime();
    packet["UpdatedTime"] = TimeManager::DateTimeString(App().Single<ActionTime>().lastUpdated);
    return packet;
}

Ptr<CommonCBData> ActionProtocolBase::ProcessResponse(const Json& reply, const Bytes& body)
{
    // After a failure `lastUpdated` stays as it is, so that the next request asks again for what this reply should have
    // contained.
    Ptr<CommonCBData> result = ProtocolBase::ProcessResponse(reply, body);
    if (result->ResCode == CommonCBData::SUCCESS)
        App().Single<ActionTime>().lastUpdated = m_NowDateTime;
    return result;
}
