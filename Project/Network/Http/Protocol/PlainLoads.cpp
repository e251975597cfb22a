#include "Project/Network/Http/Protocol/PlainLoads.h"

#include "Engine/Core/Format.h"
#include "Engine/Data/BuildSettings.h"
#include "Engine/Draw/Texture.h"
#include "Engine/Scene/Application.h"
#include "Project/Global/Managers/Network/ServerConfig.h"
#include "Project/Network/Http/Protocol/Family.h"

using SupportLang = LoadServerConfigCBData::SupportLang;

namespace
{
// The names of the languages, indexed by `SystemLanguage`.
// clang-format off
constexpr const char* NATIVE_NAMES[] = {
    "Afrikaans", "العربية", "euskara", "беларуская", "български", "català", "中文",
    "čeština", "dansk", "Nederlands", "English", "eesti", "føroyskt", "suomi",
    "Français", "Deutsch", "Ελληνικά", "עברית\u200E", "magyar", "íslenska", "Indonesia",
    "italiano", "日本語", "한국어", "latviešu", "lietuvių", "nynorsk", "polski",
    "português", "română", "русский", "српски", "slovenčina", "slovenščina", "Español",
    "svenska", "ไทย", "Türkçe", "українська", "Tiếng Việt",
};
// clang-format on

SupportLang ReadSupportLang(const Json& block)
{
    SupportLang languages{block.GetString("Url"), block.GetInt("Ver")};
    for (const Json& name : block.GetList("Support"))
    {
        const std::optional<SystemLanguage> language = ValueOf<SystemLanguage>(name.AsString());
        if (!language)
            throw JsonError("no language is called " + name.AsString());
        if (!languages.IsSupportLang(*language))
            languages.SupportLangSet.push_back(*language);
    }
    return languages;
}
} // namespace

bool SupportLang::IsSupportLang(SystemLanguage lang) const
{
    return std::ranges::find(SupportLangSet, lang) != SupportLangSet.end();
}

std::string SupportLang::GetLangNativeName(SystemLanguage lang)
{
    return size_t(lang) < std::size(NATIVE_NAMES) ? NATIVE_NAMES[size_t(lang)] : "";
}

std::string SupportLang::ToString() const
{
    return Format("Ver : {0} / URL : {1}", Ver, Url);
}

void HttpNetworkManager::LoadServerConfig(const std::string& configServerUrl, NetCallBack callBack)
{
    Download(HeaderIDs::LOAD_SERVERCONFIG, configServerUrl, callBack,
             [](const Json& file, LoadServerConfigCBData& result)
             {
                 const Json config = Json::Parse(file.AsString()).value_or(Json());
                 if (!config["MultiLang"].IsObject())
                     throw JsonError("the file is no configuration");
                 result.ServerDescUrl = config.GetString("ServerDescUrl");
                 result.SupportLangData = ReadSupportLang(config["MultiLang"]);
                 ServerCfg().SetServerData(config);
             });
}

void HttpNetworkManager::LoadServerDesc(const std::string& descServerUrl, NetCallBack callBack)
{
    Download(HeaderIDs::LOAD_SERVERDESC_XMLDATA, descServerUrl, callBack,
             [](const Json& file, LoadServerDescCBData& result) { result.XMLString = file.AsString(); });
}

void HttpNetworkManager::LoadLocalLanguage(const std::string& langServerUrl, NetCallBack callBack)
{
    Download(HeaderIDs::LOAD_LANG_XMLDATA, langServerUrl, callBack,
             [](const Json& file, LoadLocalLanguageCBData& result) { result.XMLString = file.AsString(); });
}

void HttpNetworkManager::LoadImageData(const std::string& imageServerUrl, NetCallBack callBack)
{
    Download(HeaderIDs::LOAD_LANG_XMLDATA, imageServerUrl, callBack,
             [imageServerUrl](const Json& file, LoadImageDataCBData& result)
             {
                 result.ImageURL = imageServerUrl;
                 result.TextureData = Texture::FromBytes(file.AsString());
                 if (!result.TextureData)
                     throw JsonError("the file is no picture");
             });
}

std::string ServerConfigUrl(bool isSecond)
{
    const BuildSettings& build = App().Single<BuildSettings>();
    return build.Get(isSecond && build.Has("SecondConfigHost") ? "SecondConfigHost" : "ConfigHost") +
           "/JadeCrown/config/JadeCrown_Config.cfg";
}
