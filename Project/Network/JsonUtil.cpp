#include "Project/Network/JsonUtil.h"

#include "Engine/Core/Text.h"
#include "Engine/Data/Ciphers.h"

std::optional<Json> JsonUtil::JsonDeserializeApple(std::string_view base64Text)
{
    const std::string list = Ciphers::FromBase64(base64Text).value_or("");
    const size_t start = list.find('{');
    if (start == std::string::npos)
        return std::nullopt;
    std::string text = Text::Replace(Text::Replace(list.substr(start), " = ", " : "), ";", ",");
    // The last entry of a property list also ends with a separator, which JSON doesn't allow.
    const size_t last = text.find_last_not_of("} \t\r\n");
    if (text[last] == ',')
        text.erase(last, 1);
    return Json::Parse(text);
}

Bytes JsonUtil::ObjectListToByteArray(const std::vector<Json>& numbers)
{
    Bytes bytes;
    for (const Json& number : numbers)
        bytes += char(number.AsLong());
    return bytes;
}
