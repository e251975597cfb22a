#pragma once

#include "Project/Global/Managers/Resource/IResourceManager.h"

// For a build that contains all its art and sound, and never uses a file server. Each asset is read from its folder
// among the built-in files, so there is nothing to download.
class PackageResManager : public IResourceManager
{
public:
    void InitResourceInfo(const std::string&, int64_t, const JStruct::BundleInfoCodeData&) override {}
    float GetDownloadSize() const override { return 0; }
    void LoadResource(Handler<const ResCompResult&> loadCompletionCallBack,
                      Handler<float> loadProgressCallBack) override;
    void UnloadUnusedAssets() override;
    void DestroyAllAssets() override {}

    Ptr<AudioClip> GetAudioClip(Name path, Name name) override;
    AtlasPtr GetHeroProfileAtlas(Name path, Name name) override;

private:
    AtlasPtr GetAtlas(Type type, Name path, Name name) override;
    TexturePtr GetTexture(Type type, Name path, Name name) override;
};
