#include "LocalServer/DataFiles.h"

#include "Engine/Data/Files.h"
#include "Engine/Data/Resources.h"

namespace LocalServer
{
std::optional<Json> FindData(const std::string& path)
{
    const std::optional<Bytes> text = ReadFile(Resources::Folder().parent_path() / "LocalServer" / path);
    if (!text)
        return std::nullopt;
    std::optional<Json> data = Json::Parse(*text);
    if (!data)
        throw JsonError("LocalServer/" + path + " is no JSON");
    return data;
}

Json ReadData(const std::string& path)
{
    std::optional<Json> data = FindData(path);
    if (!data)
        throw JsonError("LocalServer/" + path + " is missing");
    return std::move(*data);
}

const std::string& InLanguage(const Json& texts, std::string_view language)
{
    return texts[texts.Has(language) ? language : "English"].AsString();
}
} // namespace LocalServer
