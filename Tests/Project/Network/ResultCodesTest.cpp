#include "Engine/Data/Resources.h"

#include <fstream>
#include <gtest/gtest.h>
#include <regex>

namespace
{
// If two refusals of a request had the same number, the compiler and the tests of its rule would accept it, but the
// player would read the wrong sentence.
TEST(ResultCodes, EachNumberOfARequestHasOneName)
{
    const std::regex code(R"(^ +([A-Z]\w+) = (-?\d+))");
    const std::filesystem::path root = std::filesystem::canonical(Resources::Folder()).parent_path();
    for (const auto& entry : std::filesystem::recursive_directory_iterator(root / "Project/Network/Http"))
    {
        if (entry.path().extension() != ".h")
            continue;
        std::map<std::string, std::string> names;
        std::ifstream header(entry.path());
        std::smatch found;
        for (std::string line; std::getline(header, line);)
            if (line.find("enum Code") != line.npos)
                names.clear();
            else if (std::regex_search(line, found, code) && !names.emplace(found[2], found[1]).second)
                ADD_FAILURE() << entry.path().filename() << ": " << found[1] << " and " << names[found[2]]
                              << " are both " << found[2];
    }
}
} // namespace
