#pragma once

#include "Project/Global/Managers/Resource/IResourceManager.h"

// For a build that carries all its art and sound and never asks a file server: each asset is the built-in one at its
// folder and name, and there is nothing to load.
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
