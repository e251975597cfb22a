#include "Project/Global/Managers/Resource/BundleResManager.h"

#include "Engine/Core/Format.h"
#include "Engine/Core/Text.h"
#include "Engine/Device/Analytics.h"
#include "Engine/Device/DeviceFacts.h"
#include "Engine/Draw/Atlas.h"
#include "Engine/Net/DownloadCache.h"
#include "Engine/Sound/AudioClip.h"
#include "Project/Data/ConfigData.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Global/Build.h"
#include "Project/Global/Managers/Manager.h"
#include "Project/Global/Managers/Resource/BundleFiles.h"

namespace
{
// Gives the asset that is held under this key, or reads it from the archive.
template <class Asset, class Key>
std::shared_ptr<Asset> Hold(std::map<Key, std::shared_ptr<Asset>>& held, const Key& key, const Ptr<Archive>& archive)
{
    if (!archive)
        return nullptr;
    std::shared_ptr<Asset>& asset = held[key];
    if (!asset)
        asset = Asset::FromFiles(key.second, [archive](const std::string& file) { return archive->Read(file); });
    return asset;
}

void CloseAll(auto& held)
{
    for (const auto& [key, asset] : std::exchange(held, {}))
        if (asset)
            asset->Close();
}
} // namespace

// ---- Listing the archives to load

void BundleResManager::InitResourceInfo(const std::string& url, int64_t maxAvailableSize,
                                        const JStruct::BundleInfoCodeData& bundleInfoCodeData)
{
    DestroyAllAssets();
    DownloadCache& cache = App().Single<DownloadCache>();
    cache.SetLimit(maxAvailableSize);
    m_BundleURL = url;
    m_BundleInfoList.clear();
    m_BundleFileTotalSize = m_BundleFileDownloadSize = 0;

    bool isAnyCached = false;
    for (const BundleData& bundle : bundleInfoCodeData.BundleDataList)
    {
        if (!IsMember(bundle.BundleType) || bundle.BundleType == Type::None)
        {
            Log::Warning(Format("BundleResManager::InitResourceInfo({0}): Undefined BundleType.", bundle.BundleType));
            continue;
        }
        m_BundleInfoList.push_back(bundle);
        m_BundleFileTotalSize += bundle.BundleFileSize;
        if (UseCachedCopy(bundle))
            isAnyCached = true;
        else
            m_BundleFileDownloadSize += bundle.BundleFileSize;
    }
    if (!isAnyCached && !cache.Clear())
        Log::Warning(Format("BundleResManager::InitResourceInfo({0}): CleanCache failed.", url));
}

// Whether the download cache has this version of the archive. If so, the copy is marked as used, so that the cache
// doesn't delete it during the other downloads.
bool BundleResManager::UseCachedCopy(const BundleData& bundle) const
{
    return Config().BundleVersion(bundle.BundleType)() == bundle.BundleVersion &&
           App().Single<DownloadCache>().MarkAsUsed(m_BundleURL + GetBundleFileName(bundle), bundle.BundleVersion);
}

std::string BundleResManager::GetBundleFileName(const BundleData& bundle)
{
    const std::string language = bundle.MultiLangFlag >= 1 ? "_" + NameOf(Config().LanguageCode()) : "";
    return Format("{0}_{1}{2}{3}", bundle.BundleType, GetRuntimeBundlePlatform(), language, BundleFiles::EXTENSION);
}

GLEnum::BundlePlatform BundleResManager::GetRuntimeBundlePlatform()
{
    return ValueOf<GLEnum::BundlePlatform>(NameOf(Build::Platform())).value_or(GLEnum::BundlePlatform::Windows);
}

// ---- Loading archives, and unloading assets

void BundleResManager::LoadResource(Handler<const ResCompResult&> loadCompletionCallBack,
                                    Handler<float> loadProgressCallBack)
{
    m_Loading.Stop();
    if (m_BundleInfoList.empty())
        return loadCompletionCallBack({.IsSuccess = true});
    m_Loading = StartRoutine(LoadBundles(std::move(loadCompletionCallBack), std::move(loadProgressCallBack)));
}

Routine BundleResManager::LoadBundles(Handler<const ResCompResult&> onComplete, Handler<float> onProgress)
{
    const auto report = [&](float size) { onProgress(m_BundleFileTotalSize > 0 ? size / m_BundleFileTotalSize : 1); };
    const std::vector<BundleData> bundles = m_BundleInfoList;
    std::vector<Ptr<ArchiveLoad>> loads;
    // Archives that need no download are opened at once. The downloads run one after another.
    for (const BundleData& bundle : bundles)
        loads.push_back(m_BundleURL.empty() || UseCachedCopy(bundle) ? StartLoad(bundle) : nullptr);
    co_await NextFrame();

    ResCompResult result{.IsSuccess = true};
    float finishedSize = 0;
    for (size_t index = 0; index < bundles.size(); ++index)
    {
        const BundleData& bundle = bundles[index];
        const Ptr<ArchiveLoad> load = loads[index] ? loads[index] : StartLoad(bundle);
        double lastReport = App().Time().Now();
        while (!load->done)
        {
            if (App().Time().Now() - lastReport > UPDATE_PROGRESS_INTERVAL)
            {
                lastReport = App().Time().Now();
                report(finishedSize + bundle.BundleFileSize * load->progress);
            }
            co_await NextFrame();
        }
        TakeBundle(bundle, *load, result);
        report(finishedSize += bundle.BundleFileSize);
        // On a bad connection the other downloads would time out too. The game can't start without this archive anyway.
        if (load->isLineBad)
            break;
    }
    onComplete(result);
}

Ptr<ArchiveLoad> BundleResManager::StartLoad(const BundleData& bundle) const
{
    if (m_BundleURL.empty())
    {
        const auto load = MakePtr<ArchiveLoad>();
        load->Finish(BundleFiles::OpenBuiltIn(bundle.BundleType), "Bundle file has not found.");
        return load;
    }
    App().Single<Analytics>().LogEvent("dataload", {{"type", "DownloadBundle"}, {"data", NameOf(bundle.BundleType)}});
    const std::string address = Format("{0}{1}?ver={2}", m_BundleURL, GetBundleFileName(bundle), bundle.BundleVersion);
    return App().Single<DownloadCache>().Load(address, bundle.BundleVersion);
}

void BundleResManager::TakeBundle(const BundleData& bundle, const ArchiveLoad& load, ResCompResult& result)
{
    const Type type = bundle.BundleType;
    if (!load.archive)
    {
        Log::Warning(Format("BundleResManager::{0}({1}) error occurs: {2}",
                            m_BundleURL.empty() ? "LoadBundleFromResource" : "DownloadBundle", type, load.error));
        result = {false, m_BundleURL.empty() ? "" : Format("{0}-{1}", type, load.error)};
        return;
    }
    m_AssetBundleDict[type] = load.archive;
    Config().BundleVersion(type).Set(bundle.BundleVersion);
    if (type == Type::HeroProfile)
        ParseBundleFileList(*load.archive);
}

void BundleResManager::ParseBundleFileList(const Archive& archive)
{
    const std::optional<Bytes> list = archive.Read(BundleFiles::FILE_LIST);
    if (!list)
        return;
    for (const std::string& name : Text::Split(Text::Trim(*list), ','))
        if (const AtlasPtr atlas = GetAtlas(Type::HeroProfile, "", name))
            for (const std::string& sprite : atlas->SpriteNames())
                m_HeroProfileSpriteDict.emplace(sprite, name);
}

void BundleResManager::UnloadUnusedAssets()
{
    const auto isUnused = [](const auto& held) { return held.second.use_count() <= 1; };
    std::erase_if(m_Atlases, isUnused);
    std::erase_if(m_Textures, isUnused);
    Atlas::UnloadUnused();
}

void BundleResManager::DestroyAllAssets()
{
    m_Loading.Stop();
    CloseAll(m_Atlases);
    CloseAll(m_Textures);
    m_HeroProfileSpriteDict.clear();
    m_AssetBundleDict.clear();
}

// ---- Access to loaded assets

Ptr<Archive> BundleResManager::ArchiveFor(Type type, Name name, std::string_view who) const
{
    if (!name.empty() && m_AssetBundleDict.contains(type))
        return m_AssetBundleDict.at(type);
    Log::Warning(Format("BundleResManager::{0}({1}/{2}): has not found.", who, type, name));
    return nullptr;
}

Ptr<AudioClip> BundleResManager::GetAudioClip(Name, Name name)
{
    const Ptr<Archive> archive = ArchiveFor(Type::AudioClips, name, "LoadBundleAudioClip");
    return archive ? AudioClip::Load(*archive, name) : nullptr;
}

BundleResManager::AtlasPtr BundleResManager::GetHeroProfileAtlas(Name path, Name name)
{
    if (m_HeroProfileSpriteDict.contains(name))
        return GetAtlas(Type::HeroProfile, path, m_HeroProfileSpriteDict.at(name));
    Log::Warning(Format("BundleResManager::GetHeroProfileAtlas({0}): has not found.", name));
    return nullptr;
}

BundleResManager::AtlasPtr BundleResManager::GetAtlas(Type type, Name, Name name)
{
    return Hold(m_Atlases, std::pair(type, name), ArchiveFor(type, name, "LoadBundleAtlas"));
}

BundleResManager::TexturePtr BundleResManager::GetTexture(Type type, Name, Name name)
{
    return Hold(m_Textures, std::pair(type, name), ArchiveFor(type, name, "LoadBundleTexture"));
}

IResourceManager& ResourceMgr()
{
    return Manager<BundleResManager>();
}
