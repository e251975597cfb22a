// The settings that the game keeps on this device: App().Single<Settings>(). Reading costs one look-up in memory.
// Changes are saved automatically at the end of the frame.
#pragma once

#include "Engine/Core/Event.h"
#include "Engine/Data/Files.h"

#include <limits>
#include <map>
#include <string>
#include <variant>
#include <vector>

class Settings
{
public:
    static constexpr std::string_view FILE_NAME = "settings.json";

    Settings();
    Settings(const Settings&) = delete;
    ~Settings();

    // Both return `otherwise` if the key is missing or its value has the wrong type.
    int GetInt(std::string_view key, int otherwise = 0) const;
    std::string GetString(std::string_view key, std::string_view otherwise = "") const;

    void SetInt(std::string_view key, int value);
    void SetString(std::string_view key, std::string value);
    // For a text that changes with each key press. Like SetString, but saves at the latest one second after the last
    // change. Saving can't wait until the game ends, since the system may kill the game.
    void SetStringLater(std::string_view key, std::string value);

    bool HasKey(std::string_view key) const { return m_Entries.contains(key); }
    void DeleteKey(std::string_view key);
    // Keeps the settings whose keys begin with one of these words.
    void DeleteAll(const std::vector<std::string_view>& kept = {});

    // Writes at once, and tells whether all is on the disk.
    bool Save();
    // Raised when saving fails at the end of a frame, for example because the storage is full. Further failures don't
    // raise it again until a save has succeeded. Saving is tried again with the next change, and when the player leaves
    // the game or comes back.
    Event<> SaveFailed;

private:
    using Entry = std::variant<int, std::string>;

    template <class T>
    const T* Find(std::string_view key) const;
    // Returns whether the entry has changed.
    bool Put(std::string_view key, Entry entry);
    void Load();
    void MarkChanged() { m_Unsaved = m_ChangedInFrame = true; }
    void EndFrame();

    Files m_Files;
    std::map<std::string, Entry, std::less<>> m_Entries;
    // False if the existing file could neither be read nor copied: writing would then destroy its contents.
    bool m_MayWrite = true;
    bool m_Unsaved = false;
    bool m_ChangedInFrame = false;
    // The time on `Clock::Real` at which the changes of `SetStringLater` will be saved, or infinity if there are none.
    double m_SaveAt = std::numeric_limits<double>::infinity();
    bool m_IsFailureTold = false;
};
