// What the game remembers on this device, App().Single<Settings>(). Reading costs one look-up in memory; changes are
// saved by themselves at the end of the frame.
#pragma once

#include "Engine/Core/Event.h"
#include "Engine/Data/Files.h"

#include <limits>
#include <map>
#include <string>
#include <variant>

class Settings
{
public:
    static constexpr std::string_view FILE_NAME = "settings.json";

    Settings();
    Settings(const Settings&) = delete;
    ~Settings();

    // An entry of another kind reads as absent.
    int GetInt(std::string_view key, int otherwise = 0) const;
    std::string GetString(std::string_view key, std::string_view otherwise = "") const;

    void SetInt(std::string_view key, int value);
    void SetString(std::string_view key, std::string value);
    // For what changes with each key that the player presses: it is saved when a second has passed without such a
    // change, or with the next other one. A log-out may end the game before it can save.
    void SetStringLater(std::string_view key, std::string value);

    bool HasKey(std::string_view key) const { return m_Entries.contains(key); }
    void DeleteKey(std::string_view key);
    void DeleteAll();

    // Writes at once, and tells whether all is on the disk.
    bool Save();
    // Once, as when the storage is full. What could not be saved is tried again with the next change, and whenever the
    // player leaves the game or comes back.
    Event<> SaveFailed;

private:
    using Entry = std::variant<int, std::string>;

    template <class T>
    const T* Find(std::string_view key) const;
    // Whether that is a change.
    bool Put(std::string_view key, Entry entry);
    void Load();
    void MarkChanged() { m_Unsaved = m_ChangedInFrame = true; }
    void EndFrame();

    Files m_Files;
    std::map<std::string, Entry, std::less<>> m_Entries;
    // Not over a file whose contents would be lost.
    bool m_MayWrite = true;
    bool m_Unsaved = false;
    bool m_ChangedInFrame = false;
    // When the changes of `SetStringLater` are saved, in real time.
    double m_SaveAt = std::numeric_limits<double>::infinity();
    bool m_IsFailureTold = false;
};
