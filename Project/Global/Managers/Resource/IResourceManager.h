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

struct ResCompResult
{
    bool IsSuccess = false;
    std::string Error;
};

// Hands out the art and sound that change with the game's content. Each getter takes the asset's folder and its name,
// and gives none for what is missing.
class IResourceManager : public Component
{
public:
    using Name = const std::string&;
    using Type = GLEnum::BundleType;

    // Closes what was open. With an empty address the built-in copies are used.
    virtual void InitResourceInfo(const std::string& url, int64_t maxAvailableSize,
                                  const JStruct::BundleInfoCodeData& bundleInfoCodeData) = 0;
    // In kilobytes.
    virtual float GetDownloadSize() const = 0;
    virtual void LoadResource(Handler<const ResCompResult&> loadCompletionCallBack,
                              Handler<float> loadProgressCallBack) = 0;
    virtual void DestroyAllAssets() = 0;

    virtual Ptr<AudioClip> GetAudioClip(Name path, Name name) = 0;
    // `name` is a sprite's: the answer is the atlas that holds it.
    virtual Ptr<Atlas> GetHeroProfileAtlas(Name path, Name name) = 0;
    Ptr<Atlas> GetArmUnitProfileAtlas(Name path, Name name) { return GetAtlas(Type::ArmUnitProfile, path, name); }
    Ptr<Atlas> GetTechProfileAtlas(Name path, Name name) { return GetAtlas(Type::TechProfile, path, name); }
    Ptr<Atlas> GetShopItemProfileAtlas(Name path, Name name) { return GetAtlas(Type::ShopItemProfile, path, name); }
    Ptr<Atlas> GetQuestNBoardProfileAtlas(Name path, Name name) { return GetAtlas(Type::QuestProfile, path, name); }
    Ptr<Atlas> GetHeroSkillIconAtlas(Name path, Name name) { return GetAtlas(Type::HeroSkillIcon, path, name); }
    Ptr<Atlas> GetGuildMarkAtlas(Name path, Name name) { return GetAtlas(Type::GuildMark, path, name); }
    Ptr<Atlas> GetGuildBuildingProfileAtlas(Name path, Name name)
    {
        return GetAtlas(Type::GuildBuildingProfile, path, name);
    }
    Ptr<Atlas> GetEventProfileAtlas(Name path, Name name) { return GetAtlas(Type::EventProfile, path, name); }
    Ptr<Atlas> GetItemProfileAtlas(Name path, Name name) { return GetAtlas(Type::ItemProfile, path, name); }
    Ptr<Atlas> GetUserSymbolAtlas(Name path, Name name) { return GetAtlas(Type::UserSymbol, path, name); }
    Ptr<Atlas> GetFeedbackProfileAtlas(Name path, Name name) { return GetAtlas(Type::FeedbackProfile, path, name); }
    Ptr<Texture> GetVNBGTexture(Name path, Name name) { return GetTexture(Type::VNBG, path, name); }
    Ptr<Texture> GetVNEffectTexture(Name path, Name name) { return GetTexture(Type::VNEffect, path, name); }
    Ptr<Texture> GetVNMapTexture(Name path, Name name) { return GetTexture(Type::VNMap, path, name); }
    Ptr<Texture> GetVNCharacterTexture(Name path, Name name) { return GetTexture(Type::VNCharacter, path, name); }
    Ptr<Texture> GetInGameBGTexture(Name path, Name name) { return GetTexture(Type::InGameBG, path, name); }

private:
    virtual Ptr<Atlas> GetAtlas(Type type, Name path, Name name) = 0;
    virtual Ptr<Texture> GetTexture(Type type, Name path, Name name) = 0;
};
