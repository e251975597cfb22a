#pragma once

#include "Project/Network/Http/ProtocolBase.h"

// A request whose reply contains the marches that have changed since the last successful request of this kind. The
// server time of that earlier request is sent as "UpdatedTime".
class ActionProtocolBase : public ProtocolBase
{
public:
    // Makes the next request ask for all marches.
    static void ResetActionTime();

private:
    std::optional<Json> MakeSendingPacket() override;
    Ptr<CommonCBData> ProcessResponse(const Json& reply, const Bytes& body) override;

    DateTime m_NowDateTime;
};
