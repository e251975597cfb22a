#pragma once

#include "Project/Network/Http/ProtocolBase.h"

enum class CodeTable : int;

// Requests a code table. If the cached file is still current, the table is read from there and nothing is sent. The
// file is checked on the worker thread.
class CTProtocolBase : public ProtocolBase
{
public:
    // Stores a new hash list. Ends all requests for code tables, since they have used the old list.
    static void ParseCodeDataHashList(const Json& reply, SceneObject& protocols);

    void SendRequest() override;
    // Whether the table has not been requested yet. Its cached file may already be preloaded.
    bool IsUnsent() const { return !m_IsSent; }

private:
    void OnCreate() override;
    std::optional<Json> MakeSendingPacket() override;
    Ptr<CommonCBData> ProcessResponse(const Json& reply, const Bytes& body) override;

    Routine SendWaitRequest();
    bool ExtractCachedData();
    void ExtractCodeData(const Json& table) const;
    CodeTable Table() const;

    bool m_IsSent = false;
    bool m_IsSavedDataLoad = false;
    // The table from the cached file, if the file is current.
    std::optional<Json> m_DecodeData;
};
