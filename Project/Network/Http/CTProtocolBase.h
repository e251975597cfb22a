#pragma once

#include "Project/Network/Http/ProtocolBase.h"

enum class CodeTable : int;

// The request for a code table. The table's last reply is kept as a file; when its digest is the one in the server's
// hash list, the table is read from there and nothing is sent. The worker thread finds that out while the login goes
// on.
class CTProtocolBase : public ProtocolBase
{
public:
    // Takes a new hash list, and discards the requests whose verdict came from the old one.
    static void ParseCodeDataHashList(const Json& reply, SceneObject& protocols);

    void SendRequest() override;
    // Whether it was only preloaded so far.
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
    // The table from the file, when that is current.
    std::optional<Json> m_DecodeData;
};
