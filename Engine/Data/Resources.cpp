#include "Engine/Data/Resources.h"

#include "Engine/Data/Files.h"

#include <algorithm>

namespace Resources
{
namespace fs = std::filesystem;

const fs::path& Folder()
{
    static const fs::path folder = []
    {
        fs::path home = fs::read_symlink("/proc/self/exe").parent_path();
        while (home != home.root_path() && !fs::exists(home / "Resources/Theme.xml"))
            home = home.parent_path();
        return home / "Resources";
    }();
    return folder;
}

bool Exists(std::string_view path)
{
    const fs::path relative(path);
    std::error_code error;
    return relative.is_relative() && std::find(relative.begin(), relative.end(), "..") == relative.end() &&
           fs::is_regular_file(Folder() / relative, error);
}

std::optional<Bytes> Read(std::string_view path)
{
    return Exists(path) ? ReadFile(Folder() / path) : std::nullopt;
}
} // namespace Resources
