#include "Project/Network/Http/ActionProtocolBase.h"

#include "Engine/Scene/Application.h"
#include "Project/Data/GLEnum/HeaderIDs.h"
#include "Project/Global/Managers/Time/TimeManager.h"

namespace
{
using namespace HeaderIDs;

constexpr int ACTIONS[] = {ARMY_BASE_ABANDON,      ARMY_BASE_ACTION_START,  ARMY_BASE_LORDSELECT,
                           ARMY_BASE_INFO,         DISPATCHED_HERO_CAPTURE, KINGDOM_ACTION_BACK,
                           KINGDOM_ACTION_CANCEL,  KINGDOM_ACTION_CHECK,    KINGDOM_ACTION_LIST,
                           KINGDOM_ACTION_START,   KINGDOM_ADDR_INFO,       KINGDOM_INFO,
                           KINGDOM_SHRINE_ABANDON, KINGDOM_TERR_ABANDON,    TERRITORY_ETC_FUNCTION,
                           TERRITORY_INFO,         WORLD_ADDR_KINGDOM_LIST, WORLD_KINGDOM_LIST};

struct ActionTime
{
    DateTime lastUpdated;
};
} // namespace

bool ActionProtocolBase::IsAction(int headerID)
{
    return std::ranges::find(ACTIONS, headerID) != std::end(ACTIONS);
}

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
    // Only what was read counts as known.
    Ptr<CommonCBData> result = ProtocolBase::ProcessResponse(reply, body);
    if (result->ResCode == CommonCBData::SUCCESS)
        App().Single<ActionTime>().lastUpdated = m_NowDateTime;
    return result;
}
