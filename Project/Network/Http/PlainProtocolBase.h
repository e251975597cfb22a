#pragma once

#include "Project/Network/Http/ProtocolBase.h"

// Downloads a file with a plain GET request. `m_Read` gets the file's text as one JSON string.
class PlainProtocolBase : public ProtocolBase
{
    std::optional<Json> MakeSendingPacket() override { return std::nullopt; }
    Ptr<CommonCBData> ProcessWWWData(const Bytes& body) override { return m_Read(body); }
};
