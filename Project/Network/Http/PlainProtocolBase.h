#pragma once

#include "Project/Network/Http/ProtocolBase.h"

// Downloads a file with a plain GET request. Passes the file's content to `m_Read` as one string, without parsing it.
class PlainProtocolBase : public ProtocolBase
{
    std::optional<Json> MakeSendingPacket() override { return std::nullopt; }
    Ptr<CommonCBData> ProcessWWWData(const Bytes& body) override { return m_Read(body); }
};
