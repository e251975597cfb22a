// Converts a whole record (see JsonRecord.h) to one Base64 text, for a settings entry, and back. The tag is a name for
// the record. It must be the same for writing and reading.
#pragma once

#include "Engine/Data/JsonRecord.h"

namespace StoredRecord
{
inline constexpr size_t MOST_CHARACTERS = 1 << 20;

// Throws std::length_error for a record that would be too long to be read again.
std::string Pack(std::string_view tag, Json record);
std::optional<Json> Unpack(std::string_view tag, std::string_view text);

template <class T>
std::string ToText(std::string_view tag, const T& record)
{
    return Pack(tag, ToJson(record));
}

// Returns nullopt if the text is empty, damaged, too long, or has another tag.
template <class T>
std::optional<T> FromText(std::string_view tag, std::string_view text)
{
    try
    {
        const std::optional<Json> json = Unpack(tag, text);
        return json ? std::optional<T>(FromJson<T>(*json)) : std::nullopt;
    }
    catch (const JsonError&)
    {
        return std::nullopt;
    }
}
} // namespace StoredRecord
