#include "Project/Network/Http/CTProtocolBase.h"

#include "Engine/Core/Format.h"
#include "Engine/Data/Ciphers.h"
#include "Engine/Scene/Application.h"
#include "Engine/Scene/Worker.h"
#include "Project/Data/ConfigData.h"
#include "Project/Data/DM.h"
#include "Project/Data/Edit.h"
#include "Project/Data/FileManager.h"
#include "Project/Data/GLEnum/HeaderIDs.h"
#include "Project/Global/Managers/Network/HttpNetworkManager.h"
#include "Project/Global/Managers/Security/SecurityUtil.h"
#include "Project/Network/Http/Failures.h"
#include "Project/Network/Http/Protocol/CodeData.h"

namespace
{
struct HashList
{
    std::map<int, std::string> byID;
};

// The cached file of a code table. The worker thread reads it, so the members must not be shared with the main thread.
struct SavedTable
{
    explicit SavedTable(CodeTable table) : file(FileManager::CodeData(table)), name(NameOf(table)) {}

    std::optional<Bytes> Decode() const
    {
        const std::optional<Bytes> stored = file.Read();
        std::optional<Bytes> text = stored ? cipher.DecodeReply(*stored) : std::nullopt;
        if (stored && !text)
            Log::Warning("CTProtocolBase::SendRequest DecodeData is NULL. : " + name);
        return text;
    }

    std::optional<Json> ReadIfItHas(const std::string& hash) const
    {
        const std::optional<Bytes> text = Decode();
        if (!text)
            return std::nullopt;
        if (const std::string digest = Ciphers::Md5(*text); digest != hash)
        {
            Log::Info(Format("CTProtocolBase::SendRequest Diff Hash Data! : ({0} : {1} != {2})", name, digest, hash));
            return std::nullopt;
        }
        Log::Info("CTProtocolBase::SendRequest Use cache data : " + name);
        return Json::Parse(*text);
    }

    DataFile file;
    std::string name;
    SecurityUtil cipher = App().Single<SecurityUtil>();
};
} // namespace

void CTProtocolBase::ParseCodeDataHashList(const Json& reply, SceneObject& protocols)
{
    HashList hashes;
    for (const Json& entry : reply.GetList("CodeDataHashList"))
        if (const std::string hash = entry.GetString("CodeDataHash"); !hash.empty())
            hashes.byID[entry.GetInt("ProtocolID")] = hash;
    App().Single<HashList>() = std::move(hashes);

    for (const Ref<CTProtocolBase>& stale : protocols.GetAll<CTProtocolBase>())
        if (stale->m_IsSent)
            stale->Answer(Failures::Silent());
        else
            Destroy(stale);
}

CodeTable CTProtocolBase::Table() const
{
    return CodeTable(m_HeaderID - HeaderIDs::BUILDING_CODE_DATA);
}

void CTProtocolBase::OnCreate()
{
    const std::map<int, std::string>& hashes = App().Single<HashList>().byID;
    if (!hashes.contains(m_HeaderID))
    {
        Log::Warning("CTProtocolBase::SendRequest HashList is not found. : " + NameOf(Table()));
        m_IsSavedDataLoad = true;
        return;
    }
    App().Single<Worker>().Compute<std::optional<Json>>([saved = SavedTable(Table()), hash = hashes.at(m_HeaderID)]
                                                        { return saved.ReadIfItHas(hash); },
                                                        [self = Ref<CTProtocolBase>(this)](std::optional<Json> table)
                                                        {
                                                            if (!self)
                                                                return;
                                                            self->m_DecodeData = std::move(table);
                                                            self->m_IsSavedDataLoad = true;
                                                        });
}

void CTProtocolBase::SendRequest()
{
    m_IsSent = true;
    StartRoutine(SendWaitRequest());
}

Routine CTProtocolBase::SendWaitRequest()
{
    co_await Until([this] { return m_IsSavedDataLoad; });
    if (ExtractCachedData())
    {
        Answer(MakePtr<CodeDataCBData>());
        co_return;
    }
    ProtocolBase::SendRequest();
}

// Claims to have no tables: the server doesn't send a table to a client that already has the current version.
std::optional<Json> CTProtocolBase::MakeSendingPacket()
{
    Json packet = *ProtocolBase::MakeSendingPacket();
    packet["CodeDataVersion"] = ConfigData::CODEDATA_VERSION_NONE;
    return packet;
}

bool CTProtocolBase::ExtractCachedData()
try
{
    if (!m_DecodeData)
        return false;
    // Extract `BundleInfo` each time, since the address of the archives may have changed.
    if (Table() == CodeTable::BundleInfo || !EditDM().Extractor().IsLoaded(Table()))
        ExtractCodeData(*m_DecodeData);
    return true;
}
catch (const std::exception& error)
{
    Log::Warning(Format("CTProtocolBase::SendWaitRequest ExtractCodeData Error : {0}({1})", Table(), error.what()));
    return false;
}

void CTProtocolBase::ExtractCodeData(const Json& table) const
{
    const HttpNetworkManager& gateway = HttpNetMgr();
    EditDM().Extractor().Extract(Table(), table, {gateway.BundleUrl(), gateway.BundleMaxSize()});
}

// Here CODEDATA_VERSION means that the reply is the table, and SUCCESS that the cached file is still current.
Ptr<CommonCBData> CTProtocolBase::ProcessResponse(const Json& reply, const Bytes& body)
{
    const int resCode = reply["ResCode"].AsInt();
    const SavedTable saved(Table());
    if (resCode == CommonCBData::CODEDATA_VERSION)
    {
        ExtractCodeData(reply);
        saved.file.Save(body);
        return MakePtr<CodeDataCBData>();
    }
    if (resCode != CommonCBData::SUCCESS)
        return Failures::OfReply(reply);
    const std::optional<Json> table = Json::Parse(saved.Decode().value_or(""));
    if (!table)
        return Failures::OfClient(CommonCBData::CODEDATA_VERSION, "Can't found local code data file.");
    ExtractCodeData(*table);
    return MakePtr<CodeDataCBData>();
}
