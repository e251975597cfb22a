// Reads and writes plain records by the exact names of their fields:
//
//     struct LevelRow
//     {
//         int Level = 0;
//         BuildingType Type{};
//         std::vector<CostRow> CostList;
//         JSON_FIELDS(Level, Type, CostList)
//     };
//     LevelRow row = FromJson<LevelRow>(json);   Json again = ToJson(row);
//
// A field can be a bool, a number, a string, an enum (stored as its number; unknown numbers are kept), a DateTime, a
// Json or another record. It can also be a std::vector, set, array, pair or optional of these, or a std::map whose keys
// are numbers or enums. In JSON, an enum key can be a number or a name.
//
// Unknown keys are ignored. If a key is missing or null, the field keeps its value; but a std::vector must be present,
// unless the record uses OPTIONAL_FIELDS (Fields.h) or the field is a std::optional. A value that doesn't fit throws
// JsonError, whose text names the field.
#pragma once

#include "Engine/Core/DateTime.h"
#include "Engine/Data/Fields.h"
#include "Engine/Data/Json.h"

#include <map>
#include <set>
#include <type_traits>
#include <utility>

template <class T>
concept JsonList = std::same_as<T, std::vector<typename T::value_type>>;
template <class T>
concept JsonOptional = std::same_as<T, std::optional<typename T::value_type>>;
template <class T>
concept JsonPair = std::same_as<T, std::pair<typename T::first_type, typename T::second_type>>;
template <class T>
concept JsonSet = std::same_as<T, std::set<typename T::value_type>>;
template <class T>
concept JsonArray = std::same_as<T, std::array<typename T::value_type, std::tuple_size<T>::value>>;
template <class T>
concept JsonMap = std::same_as<T, std::map<typename T::key_type, typename T::mapped_type>>;

namespace JsonField
{
template <class T>
void ReadRecord(const Json& json, T& record);
template <class T>
Json WriteRecord(const T& record);
DateTime ReadTime(const Json& json);
// Reads the key of a map: a number or, unless `names` is null, the name of an enumeration's member.
int64_t ReadKey(const std::string& key, const EnumNames* names);
} // namespace JsonField

template <class T>
void ReadJsonInto(const Json& json, T& value)
{
    if constexpr (std::same_as<T, Json>)
        value = json;
    else if constexpr (std::same_as<T, bool>)
        value = json.AsBool();
    else if constexpr (std::integral<T> || std::is_enum_v<T>)
        value = T(json.AsLong());
    else if constexpr (std::floating_point<T>)
        value = T(json.AsDouble());
    else if constexpr (std::same_as<T, std::string>)
        value = json.AsString();
    else if constexpr (std::same_as<T, DateTime>)
        value = JsonField::ReadTime(json);
    else if constexpr (JsonOptional<T>)
        json.IsNull() ? value.reset() : ReadJsonInto(json, value.emplace());
    else if constexpr (JsonPair<T>)
    {
        ReadJsonInto(json["Key"], value.first);
        ReadJsonInto(json["Value"], value.second);
    }
    else if constexpr (JsonList<T>)
    {
        value = T(json.Items().size());
        for (size_t i = 0; i < value.size(); ++i)
            ReadJsonInto(json.Items()[i], value[i]);
    }
    else if constexpr (JsonArray<T>)
    {
        for (size_t i = 0; i < value.size() && i < json.Items().size(); ++i)
            ReadJsonInto(json.Items()[i], value[i]);
    }
    else if constexpr (JsonSet<T>)
    {
        std::vector<typename T::value_type> items;
        ReadJsonInto(json, items);
        value = T(items.begin(), items.end());
    }
    else if constexpr (JsonMap<T>)
    {
        using Key = typename T::key_type;
        const EnumNames* names = nullptr;
        if constexpr (NamedEnum<Key>)
            names = &EnumNames::Of<Key>();
        value.clear();
        for (const Json::Member& member : json.Members())
            ReadJsonInto(member.value, value[Key(JsonField::ReadKey(member.name, names))]);
    }
    else
        JsonField::ReadRecord(json, value);
}

template <class T>
T FromJson(const Json& json)
{
    T value{};
    ReadJsonInto(json, value);
    return value;
}

template <class T>
Json ToJson(const T& value)
{
    if constexpr (std::is_enum_v<T>)
        return int64_t(value);
    else if constexpr (JsonOptional<T>)
        return value ? ToJson(*value) : Json();
    else if constexpr (JsonPair<T>)
        return Json::Object({{"Key", ToJson(value.first)}, {"Value", ToJson(value.second)}});
    else if constexpr (std::same_as<T, DateTime>)
        return value.IsNone() ? "" : value.ToString();
    else if constexpr (JsonMap<T>)
    {
        std::vector<Json::Member> members;
        for (const auto& [key, item] : value)
            members.push_back({std::to_string(int64_t(key)), ToJson(item)});
        return Json(std::move(members));
    }
    else if constexpr (JsonList<T> || JsonSet<T> || JsonArray<T>)
    {
        Json list = Json::List();
        for (const auto& item : value)
            list.Add(ToJson(item));
        return list;
    }
    else if constexpr (std::convertible_to<T, Json>)
        return value;
    else
        return JsonField::WriteRecord(value);
}

// Reads and writes the fields of a record. `Target` and `Source` can refer to a field of any type, so `ReadAll` and
// `WriteAll` need no templates. This keeps large records fast to compile.
namespace JsonField
{
struct Target
{
    template <class T>
    Target(T& value)
        : field(&value), read([](const Json& json, void* to) { ReadJsonInto(json, *static_cast<T*>(to)); }),
          required(JsonList<T>)
    {
    }

    void* field;
    void (*read)(const Json&, void*);
    bool required;
};

struct Source
{
    template <class T>
    Source(const T& value) : field(&value), write([](const void* from) { return ToJson(*static_cast<const T*>(from)); })
    {
    }

    const void* field;
    Json (*write)(const void*);
};

void ReadAll(const Json& json, std::string_view names, std::initializer_list<Target> fields, bool needsLists = true);
Json WriteAll(std::string_view names, std::initializer_list<Source> fields);
// Removes the first name from a record's list of field names and returns it.
std::string_view TakeName(std::string_view& names);

template <class T>
void ReadRecord(const Json& json, T& record)
{
    record.VisitFields([&](const char* names, auto&... fields) { ReadAll(json, names, {fields...}, T::NEEDS_LISTS); });
}

template <class T>
Json WriteRecord(const T& record)
{
    return record.VisitFields([](const char* names, const auto&... fields) { return WriteAll(names, {fields...}); });
}
} // namespace JsonField
