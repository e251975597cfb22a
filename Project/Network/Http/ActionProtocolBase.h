#pragma once

#include "Project/Network/Http/ProtocolBase.h"

// A request whose reply brings the marches that changed since "UpdatedTime": the server time at which the last such
// request that succeeded was sent.
class ActionProtocolBase : public ProtocolBase
{
public:
    // The next one asks for everything.
    static void ResetActionTime();

private:
    std::optional<Json> MakeSendingPacket() override;
    Ptr<CommonCBData> ProcessResponse(const Json& reply, const Bytes& body) override;

    DateTime m_NowDateTime;
};
