#include "Engine/Data/StoredRecord.h"

#include "Engine/Data/Ciphers.h"

std::string StoredRecord::Pack(std::string_view tag, Json record)
{
    Json tagged;
    tagged[tag] = std::move(record);
    std::string text = Ciphers::ToBase64(tagged.ToText());
    if (text.size() > MOST_CHARACTERS)
        throw std::length_error("the record " + std::string(tag) + " is too long to be stored");
    return text;
}

std::optional<Json> StoredRecord::Unpack(std::string_view tag, std::string_view text)
{
    if (text.size() > MOST_CHARACTERS)
        return std::nullopt;
    const Json tagged = Json::Parse(Ciphers::FromBase64(text).value_or("")).value_or(Json());
    return tagged[tag].IsNull() ? std::nullopt : std::optional(tagged[tag]);
}
