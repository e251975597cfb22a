// Tests that the game's pictures and sounds were made from the present files in Art/ and Sound/. Art/made.md5 and
// Sound/made.md5 contain the digests of the sources and of the finished files: see Tools/stamp.mjs.
#include "Engine/Data/Ciphers.h"
#include "Engine/Data/Files.h"
#include "Engine/Data/Resources.h"

#include <gtest/gtest.h>

#include <fstream>
#include <set>

namespace fs = std::filesystem;

TEST(Workshops, ResultsAreMadeFromTheSourcesAsTheyStand)
{
    const fs::path root = fs::canonical(Resources::Folder()).parent_path();
    for (const std::string workshop : {"Art", "Sound"})
    {
        SCOPED_TRACE("Run the whole workshop again: see " + workshop + "/README.md");
        std::set<fs::path> known = {root / workshop / "made.md5", root / workshop / "README.md"};
        std::ifstream stamp(root / workshop / "made.md5");
        for (std::string digest, file; stamp >> digest >> std::ws && std::getline(stamp, file);)
        {
            known.insert(root / file);
            EXPECT_EQ(Ciphers::Md5(ReadFile(root / file).value_or("")), digest) << file << " has changed";
        }
        for (const fs::path& file : fs::recursive_directory_iterator(root / workshop))
            if (!fs::is_directory(file) && !file.string().starts_with((root / workshop / "node_modules").string()))
            {
                EXPECT_TRUE(known.contains(file)) << file << " is new";
            }
    }
}
