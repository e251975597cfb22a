#include "Engine/Data/Settings.h"

#include "Engine/Core/Log.h"
#include "Engine/Data/Json.h"
#include "Engine/Scene/Application.h"

Settings::Settings()
{
    try
    {
        Load();
    }
    catch (const UnreadableFile& failure)
    {
        m_MayWrite = false;
        Log::Warning(std::string(failure.what()) + ", so the settings of this run will not be kept");
    }
    App().OnFrameEnded.Add([this] { EndFrame(); });
    App().OnPause.Add([this] { Save(); });
}

Settings::~Settings()
{
    Save();
}

template <class T>
const T* Settings::Find(std::string_view key) const
{
    const auto found = m_Entries.find(key);
    return found == m_Entries.end() ? nullptr : std::get_if<T>(&found->second);
}

int Settings::GetInt(std::string_view key, int otherwise) const
{
    const int* value = Find<int>(key);
    return value ? *value : otherwise;
}

std::string Settings::GetString(std::string_view key, std::string_view otherwise) const
{
    const std::string* value = Find<std::string>(key);
    return value ? *value : std::string(otherwise);
}

void Settings::SetInt(std::string_view key, int value)
{
    if (Put(key, value))
        MarkChanged();
}

void Settings::SetString(std::string_view key, std::string value)
{
    if (Put(key, std::move(value)))
        MarkChanged();
}

void Settings::SetStringLater(std::string_view key, std::string value)
{
    constexpr double DELAY_SECONDS = 1;
    if (!Put(key, std::move(value)))
        return;
    m_Unsaved = true;
    m_SaveAt = App().Time().Now(Clock::Real) + DELAY_SECONDS;
}

bool Settings::Put(std::string_view key, Entry entry)
{
    if (const auto found = m_Entries.find(key); found != m_Entries.end() && found->second == entry)
        return false;
    m_Entries.insert_or_assign(std::string(key), std::move(entry));
    return true;
}

void Settings::DeleteKey(std::string_view key)
{
    if (m_Entries.erase(std::string(key)))
        MarkChanged();
}

void Settings::DeleteAll(const std::vector<std::string_view>& kept)
{
    const auto isDeleted = [&](const auto& entry)
    { return std::ranges::none_of(kept, [&](std::string_view word) { return entry.first.starts_with(word); }); };
    std::erase_if(m_Entries, isDeleted);
    MarkChanged();
}

bool Settings::Save()
{
    // Another program may have deleted the file, which holds the only key to a guest's account.
    if (!m_Unsaved && (m_Entries.empty() || m_Files.Exists(FILE_NAME)))
        return true;
    if (!m_MayWrite)
        return false;
    std::vector<Json::Member> members;
    for (const auto& [key, entry] : m_Entries)
        members.push_back({key, std::visit([](const auto& value) { return Json(value); }, entry)});
    m_Unsaved = !m_Files.Write(FILE_NAME, Json(std::move(members)).ToText());
    m_IsFailureTold &= m_Unsaved;
    return !m_Unsaved;
}

void Settings::Load()
{
    const std::optional<Bytes> text = ReadFile(m_Files.Folder() / FILE_NAME);
    if (!text)
        return;
    const std::optional<Json> json = Json::Parse(*text);
    if (!json || !json->IsObject())
    {
        // The damaged file may hold the only key to a guest's account, so a copy is kept for somebody to repair.
        const std::optional<std::filesystem::path> copy =
            WriteCopy((m_Files.Folder() / FILE_NAME) += ".damaged", *text);
        if (!copy)
            throw UnreadableFile(std::string(FILE_NAME) + " is damaged and can't be copied");
        Log::Warning("The settings could not be read, and were kept as " + copy->string());
        return;
    }
    for (const auto& [key, value] : json->Members())
    {
        if (value.IsInteger())
            m_Entries[key] = value.AsInt();
        else if (value.IsString())
            m_Entries[key] = value.AsString();
    }
}

// A save that failed is not tried again in every frame.
void Settings::EndFrame()
{
    if (App().Time().Now(Clock::Real) >= m_SaveAt)
    {
        m_SaveAt = std::numeric_limits<double>::infinity();
        m_ChangedInFrame = m_Unsaved;
    }
    if (std::exchange(m_ChangedInFrame, false) && !Save() && !std::exchange(m_IsFailureTold, true))
        SaveFailed.Raise();
}
