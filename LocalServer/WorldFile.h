#pragma once

#include "LocalServer/State/World.h"

#include <filesystem>
#include <memory>

namespace LocalServer
{
// The world, and the one JSON file in which it is saved.
class WorldFile
{
public:
    // Loads the world. Without a path, the world is only in memory. If the file is damaged or has another format, keeps
    // a copy of the file and begins a new world. Only accounts are taken over from another format. Throws
    // std::runtime_error if another server uses the file, or if the file can't be read.
    WorldFile(std::filesystem::path path, int64_t seed);
    ~WorldFile();

    World& TheWorld() { return m_World; }

    // Saves the changes since the last commit, if there are any. `now` is the time of the request that made them.
    // Returns false if the file can't be written; then the changes are undone.
    bool Commit(DateTime now = {});
    // Copies the file, since the next commit will remove from it what the tables lack, and tells the player how to go
    // back to the copy. `missing` names the missing rows. Throws std::runtime_error if the copy can't be written.
    void KeepCopy(const std::string& missing) const;
    // Returns to the state of the last commit. Pointers into the world are invalid afterwards.
    void Undo();

    // The JSON texts from the last commit. The next commit reuses the text of each record that hasn't changed.
    struct Text;

private:
    class Lock;

    void Load();
    bool Save();
    // If another program has replaced the file after it was last read or written here, keeps a copy of the file: it may
    // hold a newer game from another computer, or a backup. Returns false if it can't be copied.
    bool KeepReplacement() const;
    void PutAside(const std::string& text, const char* ending, const char* reason) const;

    std::filesystem::path m_Path;
    std::unique_ptr<Lock> m_Lock;
    World m_World;
    World m_Committed;
    std::unique_ptr<Text> m_Text;
    // The text of the file. Each commit reuses its memory, since allocating new memory is slow.
    std::string m_Printed;
    // The file's time of change when it was last read or written here.
    std::filesystem::file_time_type m_FileTime;
};
} // namespace LocalServer
