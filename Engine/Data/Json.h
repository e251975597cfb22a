// A JSON value, to build requests and to read replies. The members of an object keep their order.
//
//     Json body = Json::Object({{"TerritoryID", id}, {"Heroes", heroIDs}});   body["Count"] = 3;
//     int64_t gold = reply.GetLong("Gold");   for (const Json& row : reply.GetList("Rows")) ...
//
// Whole records are read and written by the names of their fields: see JsonRecord.h.
#pragma once

#include "Engine/Core/NamedEnum.h"

#include <concepts>
#include <cstdint>
#include <initializer_list>
#include <iosfwd>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

// Thrown when JSON data is not as expected, for example if it has a string instead of a number.
struct JsonError : std::runtime_error
{
    using std::runtime_error::runtime_error;
};

class Json
{
public:
    enum class Kind : uint8_t
    {
        Null,
        Bool,
        Integer,
        Decimal,
        String,
        List,
        Object
    };

    struct Member;

    Json(std::nullptr_t = nullptr);
    // Also takes a value of a plain (unscoped) enum, such as a result code, and stores its number.
    Json(int value);
    Json(double value);
    // Uses the shortest decimal number that gives this float, so 0.1f is written as 0.1.
    Json(float value);
    Json(std::string value);
    Json(std::string_view value) : Json(std::string(value)) {}
    Json(const char* value) : Json(std::string_view(value)) {}
    Json(std::vector<Json> items);
    explicit Json(std::vector<Member> members);

    template <std::integral T>
    Json(T value) : m_Value(std::conditional_t<std::same_as<T, bool>, bool, int64_t>(value))
    {
    }

    // Stores the name of the enum value as a string. If the server expects its number, pass int(value).
    template <NamedEnum E>
    Json(E value) : Json(NameOf(value))
    {
    }

    template <std::convertible_to<Json> T>
    Json(const std::vector<T>& items) : Json(std::vector<Json>(items.begin(), items.end()))
    {
    }

    Json(const Json& other);
    Json(Json&& other) noexcept;
    // Takes a copy, since `other` may be a part of this value: json = json["Inner"].
    Json& operator=(Json other) noexcept;
    ~Json();

    static Json Object();
    static Json Object(std::initializer_list<Member> members);
    static Json List(std::initializer_list<Json> items = {});

    // Returns nullopt if the text is not JSON. Some numbers are read as 0: those too large for int64_t or double, and
    // those like 1e3, which have an exponent but no point. Half a surrogate pair and invalid UTF-8 are read as U+FFFD.
    static std::optional<Json> Parse(std::string_view text);
    // Compact and in ASCII only.
    std::string ToText() const;

    Kind GetKind() const { return Kind(m_Value.index()); }
    bool IsNull() const { return GetKind() == Kind::Null; }
    bool IsInteger() const { return GetKind() == Kind::Integer; }
    bool IsNumber() const { return IsInteger() || GetKind() == Kind::Decimal; }
    bool IsString() const { return GetKind() == Kind::String; }
    bool IsList() const { return GetKind() == Kind::List; }
    bool IsObject() const { return GetKind() == Kind::Object; }

    // The value itself. Null gives 0, false or an empty value. A value of the wrong type throws JsonError. AsDouble and
    // AsFloat also accept integers. AsInt keeps only the low 32 bits.
    bool AsBool() const;
    int64_t AsLong() const;
    int AsInt() const { return int32_t(AsLong()); }
    double AsDouble() const;
    float AsFloat() const { return float(AsDouble()); }
    const std::string& AsString() const;
    const std::vector<Json>& Items() const;
    const std::vector<Member>& Members() const;

    // Finds a member that may be missing. Returns null, without a warning, if there is none. If a name occurs several
    // times, the last member counts.
    const Json* Find(std::string_view key) const;
    // Whether there is such a member, and it isn't null.
    bool Has(std::string_view key) const { return !(*this)[key].IsNull(); }
    // The member, or a null value if it is missing. Logs no warning.
    const Json& operator[](std::string_view key) const;

    // These functions read a member that should be there. If it is missing, they log a warning and return the default.
    // If it is null, they return the default. If it has the wrong type, they throw JsonError.
    const Json& GetValue(std::string_view key) const;
    bool GetBool(std::string_view key, bool otherwise = false) const;
    int GetInt(std::string_view key, int otherwise = 0) const { return int32_t(GetLong(key, otherwise)); }
    int64_t GetLong(std::string_view key, int64_t otherwise = 0) const;
    float GetFloat(std::string_view key, float otherwise = 0) const { return float(GetDouble(key, otherwise)); }
    double GetDouble(std::string_view key, double otherwise = 0) const;
    std::string GetString(std::string_view key, std::string_view otherwise = "") const;
    const std::vector<Json>& GetList(std::string_view key) const;
    const Json* GetObject(std::string_view key) const;

    // Reads a number and converts it to the enum type, even if the enum has no value with this number.
    template <class E>
    E GetEnum(std::string_view key, E otherwise = E()) const
    {
        return E(GetInt(key, int(otherwise)));
    }

    // These functions change an object or a list. Null first becomes an empty object or list. A value of the wrong kind
    // throws JsonError. Adding a member or an item invalidates references to the others.

    // The member, added at the end as null when it is missing.
    Json& operator[](std::string_view key);
    void Remove(std::string_view key);
    // Copies all members of `other` into this object. Members with the same name are replaced.
    void Merge(const Json& other);
    Json& Add(Json item);
    std::vector<Json>& EditItems();
    std::vector<Member>& EditMembers();

    bool operator==(const Json& other) const;

private:
    // Whether the value is of this kind. Null gives false; any other kind throws JsonError.
    bool Holds(Kind kind) const;
    const Json* FindExpected(std::string_view key, Kind kind) const;

    // The types have the order of `Kind`.
    std::variant<std::monostate, bool, int64_t, double, std::string, std::vector<Json>, std::vector<Member>> m_Value;
};

struct Json::Member
{
    std::string name;
    Json value;

    bool operator==(const Member&) const = default;
};

std::ostream& operator<<(std::ostream& stream, const Json& json);
