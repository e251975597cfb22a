#pragma once

#include "Project/Network/Http/ProtocolBase.h"

// The download of a file: a GET without cipher, packing or header. Its reader gets the file as one JSON text.
class PlainProtocolBase : public ProtocolBase
{
    std::optional<Json> MakeSendingPacket() override { return std::nullopt; }
    Ptr<CommonCBData> ProcessWWWData(const Bytes& body) override { return m_Read(body); }
};
