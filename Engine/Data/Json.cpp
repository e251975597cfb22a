#include "Engine/Data/Json.h"

#include "Engine/Core/Log.h"

#include <charconv>
#include <memory>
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

Json::Json(float value) : Json(double(value))
{
    char text[32];
    std::from_chars(text, std::to_chars(text, std::end(text), value).ptr, m_Decimal);
}

Json::Json(std::vector<Json> items) : m_Kind(Kind::List), m_Items(std::move(items)) {}

Json::Json(std::vector<Member> members) : m_Kind(Kind::Object), m_Members(std::move(members)) {}

template <class Other>
void Json::TakeValueOf(Other&& other)
{
    m_Kind = other.m_Kind;
    m_IsClosed = other.m_IsClosed;
    if (m_IsClosed)
    {
        // Copied even from one that is moved, which stays a whole value.
        std::construct_at(&m_Closed, other.m_Closed);
        return;
    }
    switch (m_Kind)
    {
    case Kind::Decimal: m_Decimal = other.m_Decimal; break;
    case Kind::String: std::construct_at(&m_String, std::forward<Other>(other).m_String); break;
    case Kind::List: std::construct_at(&m_Items, std::forward<Other>(other).m_Items); break;
    case Kind::Object: std::construct_at(&m_Members, std::forward<Other>(other).m_Members); break;
    default: m_Integer = other.m_Integer;
    }
}

Json::Json(const Json& other)
{
    TakeValueOf(other);
}

Json::Json(Json&& other) noexcept
{
    TakeValueOf(std::move(other));
}

Json& Json::operator=(Json other) noexcept
{
    std::destroy_at(this);
    return *std::construct_at(this, std::move(other));
}

Json::~Json()
{
    if (m_IsClosed)
    {
        std::destroy_at(&m_Closed);
        return;
    }
    switch (m_Kind)
    {
    case Kind::String: std::destroy_at(&m_String); break;
    case Kind::List: std::destroy_at(&m_Items); break;
    case Kind::Object: std::destroy_at(&m_Members); break;
    default: break;
    }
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
    if (!IsNull() && !Fits(m_Kind, kind))
        throw JsonError(Mismatch(m_Kind, kind));
    if (m_IsClosed)
        Open();
    return !IsNull();
}

bool Json::AsBool() const
{
    return Holds(Kind::Bool) && m_Integer != 0;
}

int64_t Json::AsLong() const
{
    return Holds(Kind::Integer) ? m_Integer : 0;
}

double Json::AsDouble() const
{
    if (IsInteger())
        return double(m_Integer);
    return Holds(Kind::Decimal) ? m_Decimal : 0;
}

const std::string& Json::AsString() const
{
    return Holds(Kind::String) ? m_String : NO_TEXT;
}

const std::vector<Json>& Json::Items() const
{
    return Holds(Kind::List) ? m_Items : NO_ITEMS;
}

const std::vector<Json::Member>& Json::Members() const
{
    return Holds(Kind::Object) ? m_Members : NO_MEMBERS;
}

const Json* Json::Find(std::string_view key) const
{
    if (!IsObject())
        return nullptr;
    for (size_t i = Members().size(); i-- > 0;)
        if (m_Members[i].name == key)
            return &m_Members[i].value;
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
    if (!Fits(value.m_Kind, kind))
        throw JsonError(std::string(key) + ": " + Mismatch(value.m_Kind, kind));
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
    return value ? value->m_Integer : otherwise;
}

double Json::GetDouble(std::string_view key, double otherwise) const
{
    const Json* value = FindExpected(key, Kind::Decimal);
    return value ? value->AsDouble() : otherwise;
}

std::string Json::GetString(std::string_view key, std::string_view otherwise) const
{
    const Json* value = FindExpected(key, Kind::String);
    return value ? value->m_String : std::string(otherwise);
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
    return m_Items;
}

std::vector<Json::Member>& Json::EditMembers()
{
    if (!Holds(Kind::Object))
        *this = Object();
    return m_Members;
}

bool Json::operator==(const Json& other) const
{
    if (m_Kind != other.m_Kind)
        return false;
    switch (m_Kind)
    {
    case Kind::Decimal: return m_Decimal == other.m_Decimal;
    case Kind::String: return m_String == other.m_String;
    case Kind::List: return Items() == other.Items();
    case Kind::Object: return Members() == other.Members();
    default: return m_Integer == other.m_Integer;
    }
}

std::ostream& operator<<(std::ostream& stream, const Json& json)
{
    return stream << json.ToText();
}
