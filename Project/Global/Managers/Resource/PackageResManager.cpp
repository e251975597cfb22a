#include "Project/Global/Managers/Resource/PackageResManager.h"

#include "Engine/Core/Text.h"
#include "Engine/Data/Resources.h"
#include "Engine/Draw/Atlas.h"
#include "Engine/Sound/AudioClip.h"
#include "Project/Global/Managers/Resource/BundleFiles.h"

void PackageResManager::LoadResource(Handler<const ResCompResult&> loadCompletionCallBack,
                                     Handler<float> loadProgressCallBack)
{
    loadProgressCallBack(1);
    loadCompletionCallBack({.IsSuccess = true});
}

void PackageResManager::UnloadUnusedAssets()
{
    Atlas::UnloadUnused();
}

Ptr<AudioClip> PackageResManager::GetAudioClip(Name path, Name name)
{
    return AudioClip::Load(path + name);
}

PackageResManager::AtlasPtr PackageResManager::GetHeroProfileAtlas(Name path, Name name)
{
    const Bytes list = Resources::Read(path + std::string(BundleFiles::FILE_LIST)).value_or("");
    for (const std::string& atlasName : Text::Split(Text::Trim(list), ','))
        if (const AtlasPtr atlas = Atlas::Find(atlasName); HasSprite(atlas, name))
            return atlas;
    return nullptr;
}

PackageResManager::AtlasPtr PackageResManager::GetAtlas(Type, Name, Name name)
{
    return Atlas::Find(name);
}

PackageResManager::TexturePtr PackageResManager::GetTexture(Type, Name path, Name name)
{
    return Texture::Find(path + name);
}
