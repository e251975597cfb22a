#include "Engine/Data/Json.h"

#include "Engine/Core/Log.h"

#include <charconv>
#include <ostream>

namespace
{
const Json NULL_VALUE;
const std::string NO_TEXT;
const std::vector<Json> NO_ITEMS;
const std::vector<Json::Member> NO_MEMBERS;

bool Fits(Json::Kind found, Json::Kind expected)
{
    return found == expected || (found == Json::Kind::Integer && expected == Json::Kind::Decimal);
}

std::string Mismatch(Json::Kind found, Json::Kind expected)
{
    constexpr const char* NAMES[] = {"null", "a bool", "an integer", "a decimal", "a text", "a list", "an object"};
    return std::string("expected ") + NAMES[size_t(expected)] + ", found " + NAMES[size_t(found)];
}
} // namespace

Json::Json(std::nullptr_t) {}

Json::Json(int value) : m_Value(int64_t(value)) {}
Json::Json(double value) : m_Value(value) {}

Json::Json(float value) : Json(double(value))
{
    char text[32];
    std::from_chars(text, std::to_chars(text, std::end(text), value).ptr, std::get<double>(m_Value));
}

Json::Json(std::string value) : m_Value(std::move(value)) {}

Json::Json(std::vector<Json> items) : m_Value(std::move(items)) {}

Json::Json(std::vector<Member> members) : m_Value(std::move(members)) {}

// These can't be defaulted inside the class, since Member is only defined after it.
Json::Json(const Json& other) = default;
Json::Json(Json&& other) noexcept = default;
Json::~Json() = default;

Json& Json::operator=(Json other) noexcept
{
    m_Value = std::move(other.m_Value);
    return *this;
}

Json Json::Object()
{
    return Json(std::vector<Member>());
}

Json Json::Object(std::initializer_list<Member> members)
{
    return Json(std::vector<Member>(members));
}

Json Json::List(std::initializer_list<Json> items)
{
    return std::vector<Json>(items);
}

bool Json::Holds(Kind kind) const
{
    if (!IsNull() && !Fits(GetKind(), kind))
        throw JsonError(Mismatch(GetKind(), kind));
    return !IsNull();
}

bool Json::AsBool() const
{
    return Holds(Kind::Bool) && std::get<bool>(m_Value);
}

int64_t Json::AsLong() const
{
    return Holds(Kind::Integer) ? std::get<int64_t>(m_Value) : 0;
}

double Json::AsDouble() const
{
    if (IsInteger())
        return double(AsLong());
    return Holds(Kind::Decimal) ? std::get<double>(m_Value) : 0;
}

const std::string& Json::AsString() const
{
    return Holds(Kind::String) ? std::get<std::string>(m_Value) : NO_TEXT;
}

const std::vector<Json>& Json::Items() const
{
    return Holds(Kind::List) ? std::get<std::vector<Json>>(m_Value) : NO_ITEMS;
}

const std::vector<Json::Member>& Json::Members() const
{
    return Holds(Kind::Object) ? std::get<std::vector<Member>>(m_Value) : NO_MEMBERS;
}

const Json* Json::Find(std::string_view key) const
{
    if (!IsObject())
        return nullptr;
    const std::vector<Member>& members = Members();
    for (size_t i = members.size(); i-- > 0;)
        if (members[i].name == key)
            return &members[i].value;
    return nullptr;
}

const Json& Json::operator[](std::string_view key) const
{
    const Json* value = Find(key);
    return value ? *value : NULL_VALUE;
}

const Json& Json::GetValue(std::string_view key) const
{
    if (const Json* value = Holds(Kind::Object) ? Find(key) : nullptr)
        return *value;
    Log::Warning("JsonUtil::GetSafeObjectValue(" + std::string(key) + ") is not found!");
    return NULL_VALUE;
}

const Json* Json::FindExpected(std::string_view key, Kind kind) const
{
    const Json& value = GetValue(key);
    if (value.IsNull())
        return nullptr;
    if (!Fits(value.GetKind(), kind))
        throw JsonError(std::string(key) + ": " + Mismatch(value.GetKind(), kind));
    return &value;
}

bool Json::GetBool(std::string_view key, bool otherwise) const
{
    const Json* value = FindExpected(key, Kind::Bool);
    return value ? value->AsBool() : otherwise;
}

int64_t Json::GetLong(std::string_view key, int64_t otherwise) const
{
    const Json* value = FindExpected(key, Kind::Integer);
    return value ? value->AsLong() : otherwise;
}

double Json::GetDouble(std::string_view key, double otherwise) const
{
    const Json* value = FindExpected(key, Kind::Decimal);
    return value ? value->AsDouble() : otherwise;
}

std::string Json::GetString(std::string_view key, std::string_view otherwise) const
{
    const Json* value = FindExpected(key, Kind::String);
    return value ? value->AsString() : std::string(otherwise);
}

const std::vector<Json>& Json::GetList(std::string_view key) const
{
    const Json* value = FindExpected(key, Kind::List);
    return value ? value->Items() : NO_ITEMS;
}

const Json* Json::GetObject(std::string_view key) const
{
    return FindExpected(key, Kind::Object);
}

Json& Json::operator[](std::string_view key)
{
    if (const Json* value = Find(key))
        return const_cast<Json&>(*value);
    return EditMembers().emplace_back(Member{std::string(key), {}}).value;
}

void Json::Remove(std::string_view key)
{
    std::erase_if(EditMembers(), [key](const Member& member) { return member.name == key; });
}

void Json::Merge(const Json& other)
{
    for (const auto& [name, value] : other.Members())
        (*this)[name] = value;
}

Json& Json::Add(Json item)
{
    return EditItems().emplace_back(std::move(item));
}

std::vector<Json>& Json::EditItems()
{
    if (!Holds(Kind::List))
        *this = List();
    return std::get<std::vector<Json>>(m_Value);
}

std::vector<Json::Member>& Json::EditMembers()
{
    if (!Holds(Kind::Object))
        *this = Object();
    return std::get<std::vector<Member>>(m_Value);
}

bool Json::operator==(const Json& other) const
{
    return m_Value == other.m_Value;
}

std::ostream& operator<<(std::ostream& stream, const Json& json)
{
    return stream << json.ToText();
}
