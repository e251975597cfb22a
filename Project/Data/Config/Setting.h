#pragma once
// One local setting, with its key, its type and its default value.
//     if (config.BGMOn()) ...        config.BGMOn.Set(false);

#include "Engine/Core/DateTime.h"

#include <type_traits>

// The types of settings. Each converts its value for the engine's store, which holds only whole numbers and texts.
namespace SettingKind
{
template <class T>
struct Plain
{
    using Value = T;
    static T Read(const std::string& key, const T& otherwise);
    static void Write(const std::string& key, const T& value);
};

using Int = Plain<int>;
using Text = Plain<std::string>;
using Flag = Plain<bool>;     // true if the stored number is 1
using Long = Plain<int64_t>;  // stored as decimal text
using Time = Plain<DateTime>; // a server time, as text

struct PositiveFlag : Flag
{
    static bool Read(const std::string& key, bool otherwise) { return Int::Read(key, otherwise) > 0; }
};

template <class E>
struct Enum
{
    using Value = E;
    static E Read(const std::string& key, E otherwise) { return E(Int::Read(key, int(otherwise))); }
    static void Write(const std::string& key, E value) { Int::Write(key, int(value)); }
};

// Encrypted with the device's ID, so on another device the setting reads as "".
struct Protected
{
    using Value = std::string;
    static std::string Read(const std::string& key, const std::string& otherwise);
    static void Write(const std::string& key, const std::string& value);
};

void Remove(const std::string& key);
// Use this for a text that changes while the player types. The text is saved when the player pauses for a second.
void WriteLater(const std::string& key, const std::string& text);
} // namespace SettingKind

template <class Kind>
class Setting
{
public:
    using Value = typename Kind::Value;

    Setting(std::string key, Value otherwise = {}) : m_Key(std::move(key)), m_Default(std::move(otherwise)) {}

    Value Get() const { return Kind::Read(m_Key, m_Default); }
    Value operator()() const { return Get(); }
    void Set(const Value& value) const { Kind::Write(m_Key, value); }
    void Remove() const { SettingKind::Remove(m_Key); }

private:
    std::string m_Key;
    Value m_Default;
};
