// Checks every #include against the first section of ARCHITECTURE.md, which says which folder may use which.

#include "Engine/Data/Resources.h"

#include <fstream>
#include <gtest/gtest.h>

namespace
{
const std::filesystem::path ROOT = std::filesystem::canonical(Resources::Folder()).parent_path();

std::vector<std::string> IncludesOf(const std::string& file)
{
    constexpr std::string_view MARK = "#include \"";
    std::vector<std::string> includes;
    std::ifstream source(ROOT / file);
    for (std::string line; std::getline(source, line);)
        if (line.starts_with(MARK))
            includes.push_back(line.substr(MARK.size(), line.find('"', MARK.size()) - MARK.size()));
    return includes;
}

// Adds every header that the file includes, directly or through other headers.
void Reach(const std::string& file, std::set<std::string>& reached)
{
    static std::map<std::string, std::vector<std::string>> known;
    if (!known.contains(file))
        known[file] = IncludesOf(file);
    for (const std::string& header : known[file])
        if (reached.insert(header).second)
            Reach(header, reached);
}

bool IsIn(const std::string& file, const std::vector<std::string>& rooms)
{
    return std::ranges::any_of(rooms, [&](const std::string& room) { return file.starts_with(room); });
}

TEST(Directions, NoRoomIncludesWhatItMustNotKnow)
{
    const struct
    {
        std::string room;
        std::vector<std::string> barred, excepted = {};
    } RULES[] = {
        {"Engine", {"Project/", "LocalServer/", "Programs/", "Tests/"}},
        {"LocalServer",
         {"Project/", "Programs/", "Tests/"},
         {"Project/Data/GLEnum", "Project/Network/Http/CommonCBData.h", "Project/Network/Http/Protocol/"}},
        {"Project", {"LocalServer/", "Programs/", "Tests/"}},
        {"Programs", {"Tests/"}},
        {"Project/Data",
         {"Project/Global/GL.h", "Project/Popup/", "Project/Scenes/", "Project/Effect/", "Engine/Interface/"}},
        {"Project/Network", {"Project/Popup/", "Project/Scenes/", "Project/Effect/"}},
        // Screens may only read the models, and this header is needed to change them.
        {"Project/Popup", {"Project/Data/Edit.h"}},
        {"Project/Scenes", {"Project/Data/Edit.h"}},
        {"Project/Effect", {"Project/Data/Edit.h"}},
    };
    for (const auto& [room, barred, excepted] : RULES)
        for (const auto& entry : std::filesystem::recursive_directory_iterator(ROOT / room))
        {
            if (entry.path().extension() != ".cpp" && entry.path().extension() != ".h")
                continue;
            const std::string file = entry.path().lexically_relative(ROOT);
            std::set<std::string> reached;
            Reach(file, reached);
            for (const std::string& header : reached)
                EXPECT_TRUE(!IsIn(header, barred) || IsIn(header, excepted)) << file << " knows " << header;
        }
}
} // namespace
