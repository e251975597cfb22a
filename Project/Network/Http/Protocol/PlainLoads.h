#pragma once
// The results of the downloads that are files, not replies of the game server.

#include "Engine/Device/SystemLanguage.h"
#include "Project/Network/Http/CommonCBData.h"

#include <vector>

class Texture;

// Of the configuration file, on the first or the second host of this build.
std::string ServerConfigUrl(bool isSecond = false);

struct LoadServerConfigCBData : CommonCBData
{
    // Where the language files are, and which there are.
    struct SupportLang
    {
        bool IsMultiLang() const { return SupportLangSet.size() > 1; }
        std::vector<SystemLanguage> GetSupportLang() const { return SupportLangSet; }
        bool IsSupportLang(SystemLanguage lang) const;
        // The language's name for itself; "" where it has none.
        static std::string GetLangNativeName(SystemLanguage lang);
        std::string ToString() const;

        std::string Url;
        int Ver = 0;
        // Each once, in the order of the file.
        std::vector<SystemLanguage> SupportLangSet;
    };

    SupportLang SupportLangData;
    std::string ServerDescUrl;
};

struct LoadServerDescCBData : CommonCBData
{
    std::string XMLString;
};

struct LoadLocalLanguageCBData : CommonCBData
{
    std::string XMLString;
};

struct LoadImageDataCBData : CommonCBData
{
    std::string ImageURL;
    MutablePtr<Texture> TextureData;
};
