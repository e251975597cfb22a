#pragma once

#include "Engine/Core/Bytes.h"
#include "Engine/Data/Json.h"

// Unusual data formats, such as the receipt of a store. All other JSON is read and written by `Json`.
namespace JsonUtil
{
// Reads a receipt's property list, { "key" = "value"; ... }, in Base64. Empty if the text is something else.
std::optional<Json> JsonDeserializeApple(std::string_view base64Text);
// The low eight bits of each number. Throws JsonError for an item that is no whole number.
Bytes ObjectListToByteArray(const std::vector<Json>& numbers);
inline int16_t GetShortValue(const Json& object, std::string_view key, int otherwise = 0)
{
    return int16_t(object.GetLong(key, otherwise));
}
} // namespace JsonUtil
