#pragma once

#include "Project/Data/JStruct.h"
#include "Project/Global/Managers/Resource/IResourceManager.h"

#include <map>

class Archive;
struct ArchiveLoad;

// Loads the archives at sign-in, and keeps them open from then on. Assets are found by their name; the `path`
// parameters are ignored.
class BundleResManager : public IResourceManager
{
public:
    using BundleData = JStruct::BundleInfoCodeData::BundleData;
    static constexpr float UPDATE_PROGRESS_INTERVAL = 0.1f;

    void InitResourceInfo(const std::string& url, int64_t maxAvailableSize,
                          const JStruct::BundleInfoCodeData& bundleInfoCodeData) override;
    float GetDownloadSize() const override { return m_BundleURL.empty() ? 0 : m_BundleFileDownloadSize; }
    void LoadResource(Handler<const ResCompResult&> loadCompletionCallBack,
                      Handler<float> loadProgressCallBack) override;
    void UnloadUnusedAssets() override;
    // Also stops a load that is under way, without calling back.
    void DestroyAllAssets() override;

    Ptr<AudioClip> GetAudioClip(Name path, Name name) override;
    AtlasPtr GetHeroProfileAtlas(Name path, Name name) override;

    static std::string GetBundleFileName(const BundleData& bundle);
    static GLEnum::BundlePlatform GetRuntimeBundlePlatform();

private:
    template <class Asset>
    using Assets = std::map<std::pair<Type, std::string>, std::shared_ptr<Asset>>;

    AtlasPtr GetAtlas(Type type, Name path, Name name) override;
    TexturePtr GetTexture(Type type, Name path, Name name) override;
    Ptr<Archive> ArchiveFor(Type type, Name name, std::string_view who) const;

    bool UseCachedCopy(const BundleData& bundle) const;
    Routine LoadBundles(Handler<const ResCompResult&> onComplete, Handler<float> onProgress);
    Ptr<ArchiveLoad> StartLoad(const BundleData& bundle) const;
    void TakeBundle(const BundleData& bundle, const ArchiveLoad& load, ResCompResult& result);
    void ParseBundleFileList(const Archive& archive);

    std::string m_BundleURL;
    std::vector<BundleData> m_BundleInfoList;
    // Both in kilobytes.
    float m_BundleFileTotalSize = 0;
    float m_BundleFileDownloadSize = 0;
    RoutineHandle m_Loading;

    std::map<Type, Ptr<Archive>> m_AssetBundleDict;
    // The name of the atlas that contains a sprite, by the sprite's name.
    std::map<std::string, std::string> m_HeroProfileSpriteDict;
    Assets<Atlas> m_Atlases;
    Assets<Texture> m_Textures;
};
