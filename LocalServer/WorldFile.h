#pragma once

#include "LocalServer/State/World.h"

#include <filesystem>
#include <memory>

namespace LocalServer
{
// The world, and the one JSON file in which it lasts.
class WorldFile
{
public:
    // Without a path the world is only in memory. A damaged file is put aside, and the world starts anew; so is one of
    // another format, whose accounts stay. Throws std::runtime_error when another server has the file or it can't be
    // read, and leaves it alone.
    WorldFile(std::filesystem::path path, int64_t seed);
    ~WorldFile();

    World& TheWorld() { return m_World; }

    // Makes the changes last, if there are any, with the time at which a request made them. When the file can't be
    // written they are undone.
    bool Commit(DateTime now = {});
    // Back to the last commit. Pointers into the world are void.
    void Undo();

    // The committed text of a record, or of each of its parts.
    struct Text;

private:
    class Lock;

    void Load();
    void PutAside(const std::string& text, const char* ending, const char* reason) const;

    std::filesystem::path m_Path;
    std::unique_ptr<Lock> m_Lock;
    World m_World;
    World m_Committed;
    std::unique_ptr<Text> m_Text;
    // Keeps its room from one commit to the next, since fresh memory takes longer than the writing.
    std::string m_Printed;
};
} // namespace LocalServer
