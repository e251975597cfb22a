#pragma once
// The results of the requests that download a file: the configuration, the texts or a picture.

#include "Engine/Device/SystemLanguage.h"
#include "Project/Network/Http/CommonCBData.h"

#include <vector>

class Texture;

// The address of the configuration file, on the first or the second host of this build.
std::string ServerConfigUrl(bool isSecond = false);

struct LoadServerConfigCBData : CommonCBData
{
    // The address of the language files, and the languages that exist.
    struct SupportLang
    {
        bool IsMultiLang() const { return SupportLangSet.size() > 1; }
        std::vector<SystemLanguage> GetSupportLang() const { return SupportLangSet; }
        bool IsSupportLang(SystemLanguage lang) const;
        // The name of the language in that language, or "" if none is known.
        static std::string GetLangNativeName(SystemLanguage lang);
        std::string ToString() const;

        std::string Url;
        int Ver = 0;
        // Contains each language once, in the order of the configuration file.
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
