#pragma once

#include "Engine/Core/Ptr.h"
#include "Engine/Scene/Component.h"
#include "Project/Data/GLEnum/Application.h"

class Atlas;
class AudioClip;
class Texture;

namespace JStruct
{
struct BundleInfoCodeData;
}

inline constexpr const char* ATLAS_FOLDER = "Atlases/";

struct ResCompResult
{
    bool IsSuccess = false;
    std::string Error;
};

// Provides the pictures and sounds that the game may have to download. Each getter takes the asset's folder and name,
// and returns null if the asset is missing.
class IResourceManager : public Component
{
public:
    using AtlasPtr = std::shared_ptr<Atlas>;
    using TexturePtr = std::shared_ptr<Texture>;
    using Name = const std::string&;
    using Type = GLEnum::BundleType;

    // Sets where `LoadResource` finds the assets: at `url`, or in the game's own files if `url` is empty. Also unloads
    // all pictures that this manager has provided, even those in use.
    virtual void InitResourceInfo(const std::string& url, int64_t maxAvailableSize,
                                  const JStruct::BundleInfoCodeData& bundleInfoCodeData) = 0;
    // In kilobytes.
    virtual float GetDownloadSize() const = 0;
    virtual void LoadResource(Handler<const ResCompResult&> loadCompletionCallBack,
                              Handler<float> loadProgressCallBack) = 0;
    // Frees the assets that are not in use. `Atlas::IsUnloading` tells whether that is still going on.
    virtual void UnloadUnusedAssets() = 0;
    virtual void DestroyAllAssets() = 0;

    virtual Ptr<AudioClip> GetAudioClip(Name path, Name name) = 0;
    // `name` is the name of a sprite; the result is the atlas that contains this sprite.
    virtual AtlasPtr GetHeroProfileAtlas(Name path, Name name) = 0;
    AtlasPtr GetArmUnitProfileAtlas(Name path, Name name) { return GetAtlas(Type::ArmUnitProfile, path, name); }
    AtlasPtr GetTechProfileAtlas(Name path, Name name) { return GetAtlas(Type::TechProfile, path, name); }
    AtlasPtr GetShopItemProfileAtlas(Name path, Name name) { return GetAtlas(Type::ShopItemProfile, path, name); }
    AtlasPtr GetQuestNBoardProfileAtlas(Name path, Name name) { return GetAtlas(Type::QuestProfile, path, name); }
    AtlasPtr GetHeroSkillIconAtlas(Name path, Name name) { return GetAtlas(Type::HeroSkillIcon, path, name); }
    AtlasPtr GetGuildMarkAtlas(Name path, Name name) { return GetAtlas(Type::GuildMark, path, name); }
    AtlasPtr GetGuildBuildingProfileAtlas(Name path, Name name)
    {
        return GetAtlas(Type::GuildBuildingProfile, path, name);
    }
    AtlasPtr GetEventProfileAtlas(Name path, Name name) { return GetAtlas(Type::EventProfile, path, name); }
    AtlasPtr GetItemProfileAtlas(Name path, Name name) { return GetAtlas(Type::ItemProfile, path, name); }
    AtlasPtr GetUserSymbolAtlas(Name path, Name name) { return GetAtlas(Type::UserSymbol, path, name); }
    AtlasPtr GetFeedbackProfileAtlas(Name path, Name name) { return GetAtlas(Type::FeedbackProfile, path, name); }
    TexturePtr GetVNBGTexture(Name path, Name name) { return GetTexture(Type::VNBG, path, name); }
    TexturePtr GetVNEffectTexture(Name path, Name name) { return GetTexture(Type::VNEffect, path, name); }
    TexturePtr GetVNMapTexture(Name path, Name name) { return GetTexture(Type::VNMap, path, name); }
    TexturePtr GetVNCharacterTexture(Name path, Name name) { return GetTexture(Type::VNCharacter, path, name); }
    TexturePtr GetInGameBGTexture(Name path, Name name) { return GetTexture(Type::InGameBG, path, name); }

private:
    virtual AtlasPtr GetAtlas(Type type, Name path, Name name) = 0;
    virtual TexturePtr GetTexture(Type type, Name path, Name name) = 0;
};

IResourceManager& ResourceMgr();
