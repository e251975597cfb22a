// Tests of --data DIR, where DIR may also contain files that are not the game's.

#include "Engine/Data/Files.h"
#include "Programs/Support/GameRun.h"
#include "Programs/Support/Options.h"

#include <gmock/gmock.h>

namespace fs = std::filesystem;

namespace
{
class DataFolderTest : public testing::Test
{
protected:
    // Writes files with this text, last changed an hour ago.
    void Put(const std::vector<const char*>& files, const char* text)
    {
        for (const char* file : files)
        {
            ASSERT_TRUE(WriteFile(m_Folder / file, text));
            last_write_time(m_Folder / file, fs::file_time_type::clock::now() - std::chrono::hours(1));
        }
    }

    static fs::path Chosen(const fs::path& folder)
    {
        return Options({}, std::vector{"--data", folder.c_str()}).device.dataFolder;
    }

    const TemporaryFolder m_Temporary;
    const fs::path& m_Folder = m_Temporary.path;
};

TEST_F(DataFolderTest, AmongOtherThingsTheGameGetsAFolderOfItsOwn)
{
    struct Case
    {
        std::vector<const char*> files;
        const char* chosen;
        const char* text = "{}";
    };
    const Case cases[] = {
        {{}, "."},
        {{"thesis"}, "jade-crown"},
        {{"settings.json"}, "jade-crown"},
        {{"LocalServer/World.cpp"}, "jade-crown"},
        {{"thesis", "jade-crown/LocalServer/World.json"}, "jade-crown"},
        {{"thesis", "jade-crown/README.md"}, "jade-crown/jade-crown"},
        {{"thesis", "LocalServer/World.json"}, "."},
        {{"thesis", "LocalServer/World.json.lock"}, "."},
        {{"thesis", "BuildingCodeData.bytes"}, "."},
        {{"thesis", "settings.json"}, ".", R"({"LanguageCode":10,"LastServerID":-1})"},
    };
    for (const auto& [files, chosen, text] : cases)
    {
        fs::remove_all(m_Folder);
        Put(files, text);
        EXPECT_EQ(Chosen(m_Folder).lexically_relative(m_Folder), chosen) << testing::PrintToString(files);
    }
    EXPECT_THROW(Chosen(m_Folder / "thesis"), std::invalid_argument);
}

TEST_F(DataFolderTest, TheGameRemovesNothingButItsOwn)
{
    const std::vector<const char*> others = {"thesis.draft-final", "downloads/holiday.zip"};
    const auto play = [&] { GameRun({.dataFolder = Chosen(m_Folder)}).StartAs("new"); };
    play();
    Put(others, "");
    play();
    EXPECT_FALSE(fs::exists(m_Folder / "jade-crown")) << "it stays where it was";
    for (const char* file : others)
        EXPECT_TRUE(fs::exists(m_Folder / file)) << file;
}
} // namespace
