#include "Project/Global/Managers/LocalString/StringUtil.h"
#include "Engine/Core/Text.h"
#include "Engine/Data/Json.h"
#include "Project/Data/Common/IHolding.h"
#include "Project/Data/ConfigData.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/Build.h"

namespace
{
Json FactsNamedIn(std::string_view block)
{
    const UserInfoData& user = User();
    const ConfigData& config = Config();
    const std::tuple<const char*, const char*, Json> known[] = {
        {"Nick", "NickName", user.m_NickName.empty() ? Json() : Json(user.m_NickName)},
        {"UID", "UserID", user.m_UserID},
        {"TrName", "TerritoryName", CurrentHolding() ? Json(CurrentHolding()->Name()) : Json()},
        {"SID", "ServerID", config.ServerID()},
        {"Country", "Country", Build::DeviceCountryCode()},
        {"LangCode", "LangCode", config.LanguageCode()},
    };
    Json facts = Json::Object();
    for (const auto& [token, key, value] : known)
        if (Text::Contains(block, token))
            facts[key] = value;
    return facts;
}
} // namespace

std::string StringUtil::OpenURLStringConvert(const std::string& link)
{
    const size_t start = link.find('{');
    const size_t end = link.find('}', start);
    if (end == std::string::npos)
        return link;
    const std::string block = link.substr(start, end - start + 1);
    return Text::Replace(link, block, GetBase64EncodedString(FactsNamedIn(block).ToText()));
}
