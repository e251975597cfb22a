#pragma once

#include "Engine/Core/Bytes.h"
#include "Engine/Data/Json.h"

// Two forms in which the stores wrap their data. All other reading and writing is Json's own.
namespace JsonUtil
{
// A receipt's property list, { "key" = "value"; ... }, in Base64. None when it is no such thing.
std::optional<Json> JsonDeserializeApple(std::string_view base64Text);
// The low eight bits of each number. Throws JsonError for an item that is no whole number.
Bytes ObjectListToByteArray(const std::vector<Json>& numbers);
} // namespace JsonUtil
