#include "Engine/Data/JsonRecord.h"

#include "Engine/Core/Text.h"

std::string_view JsonField::TakeName(std::string_view& names)
{
    names.remove_prefix(names.find_first_not_of(", "));
    const std::string_view name = names.substr(0, names.find_first_of(", "));
    names.remove_prefix(name.size());
    return name;
}

DateTime JsonField::ReadTime(const Json& json)
{
    const std::string& text = json.AsString();
    if (const std::optional<DateTime> time = text.empty() ? DateTime() : DateTime::Parse(text))
        return *time;
    throw JsonError(text + " is no time");
}

int64_t JsonField::ReadKey(const std::string& key, const EnumNames* names)
{
    if (const std::optional<int64_t> number = Text::ParseLong(key))
        return *number;
    if (const std::optional<int> named = names ? names->Value(key) : std::nullopt)
        return *named;
    throw JsonError(key + " is no known key");
}

void JsonField::ReadAll(const Json& json, std::string_view names, std::initializer_list<Target> fields, bool needsLists)
{
    const std::vector<Json::Member>& members = json.Members();
    size_t next = 0; // The member to try first: keys mostly come in the order of the fields, so this saves a search.
    for (const Target& target : fields)
    {
        const std::string_view name = TakeName(names);
        const Json& value = next < members.size() && members[next].name == name ? members[next++].value : json[name];
        try
        {
            if (!value.IsNull())
                target.read(value, target.field);
            else if (target.required && needsLists)
                throw JsonError("the list is missing");
        }
        catch (const JsonError& error)
        {
            throw JsonError(std::string(name) + ": " + error.what());
        }
    }
}

Json JsonField::WriteAll(std::string_view names, std::initializer_list<Source> fields)
{
    std::vector<Json::Member> members;
    members.reserve(fields.size());
    for (const Source& source : fields)
        members.push_back({std::string(TakeName(names)), source.write(source.field)});
    return Json(std::move(members));
}
