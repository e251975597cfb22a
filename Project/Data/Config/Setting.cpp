#include "Project/Data/Config/Setting.h"

#include "Engine/Core/Text.h"
#include "Engine/Data/Settings.h"
#include "Engine/Scene/Application.h"
#include "Project/Data/ConfigData.h"
#include "Project/Global/Build.h"

namespace SettingKind
{
template <class T>
T Plain<T>::Read(const std::string& key, const T& otherwise)
{
    const Settings& store = App().Single<Settings>();
    if constexpr (std::same_as<T, int>)
        return store.GetInt(key, otherwise);
    else if constexpr (std::same_as<T, bool>)
        return store.GetInt(key, otherwise) == 1;
    else if constexpr (std::same_as<T, std::string>)
        return store.GetString(key, otherwise);
    else if (!store.HasKey(key))
        return otherwise;
    else if constexpr (std::same_as<T, int64_t>)
        return ::Text::ParseLong(store.GetString(key)).value_or(0);
    else
        return DateTime::Parse(store.GetString(key)).value_or(DateTime());
}

template <class T>
void Plain<T>::Write(const std::string& key, const T& value)
{
    Settings& store = App().Single<Settings>();
    if constexpr (std::same_as<T, int> || std::same_as<T, bool>)
        store.SetInt(key, value);
    else if constexpr (std::same_as<T, std::string>)
        store.SetString(key, value);
    else if constexpr (std::same_as<T, int64_t>)
        store.SetString(key, std::to_string(value));
    else
        store.SetString(key, value.ToString());
}

template struct Plain<int>;
template struct Plain<bool>;
template struct Plain<int64_t>;
template struct Plain<std::string>;
template struct Plain<DateTime>;

std::string Protected::Read(const std::string& key, const std::string& otherwise)
{
    const std::string stored = Text::Read(key, "");
    return stored.empty() ? otherwise : ConfigData::Decrypt(stored, Build::DeviceUniqueID());
}

void Protected::Write(const std::string& key, const std::string& value)
{
    Text::Write(key, ConfigData::Encrypt(value, Build::DeviceUniqueID()));
}

void Remove(const std::string& key)
{
    App().Single<Settings>().DeleteKey(key);
}

void WriteLater(const std::string& key, const std::string& text)
{
    App().Single<Settings>().SetStringLater(key, text);
}
} // namespace SettingKind
