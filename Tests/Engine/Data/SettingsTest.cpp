#include "Engine/Data/Settings.h"

#include "Engine/Core/Format.h"
#include "Engine/Data/BuildSettings.h"
#include "Engine/Data/Ciphers.h"
#include "Engine/Data/StoredRecord.h"
#include "Tests/Support/AppTest.h"

namespace fs = std::filesystem;

namespace
{
struct SettingsTest : AppTest
{
    static Settings& Store() { return App().Single<Settings>(); }
    static Bytes OnDisk() { return Files().Read(Settings::FILE_NAME).value_or("no file"); }
};

struct Presets
{
    std::vector<std::pair<int64_t, std::string>> Names;
    JSON_FIELDS(Names)
};
} // namespace

TEST_F(SettingsTest, EntriesKeepTheirKindsOverARestart)
{
    Store().SetInt("Int", -3);
    Store().SetString("Text", "관우\n");
    Store().SetInt("Gone", 1);
    Store().DeleteKey("Gone");
    Restart();
    EXPECT_EQ(Store().GetInt("Int"), -3);
    EXPECT_EQ(Store().GetString("Text"), "관우\n");
    EXPECT_EQ(Store().GetInt("Text", 7), 7);
    EXPECT_EQ(Store().GetString("Int", "absent"), "absent");
    EXPECT_FALSE(Store().HasKey("Gone"));
}

TEST_F(SettingsTest, AreSavedWithTheFrameOrAtOnce)
{
    Store().SetInt("A", 1);
    EXPECT_EQ(OnDisk(), "no file");
    Step();
    EXPECT_EQ(OnDisk(), R"({"A":1})");
    EXPECT_EQ(fs::status(Files().Folder() / Settings::FILE_NAME).permissions(),
              fs::perms::owner_read | fs::perms::owner_write);
    Store().SetStringLater("B", "typing");
    Step();
    EXPECT_EQ(OnDisk(), R"({"A":1})");
    App().SetPaused(true);
    EXPECT_EQ(OnDisk(), R"({"A":1,"B":"typing"})");
    Store().DeleteAll();
    EXPECT_TRUE(Store().Save());
    EXPECT_EQ(OnDisk(), "{}");
}

// Typed text is saved about a second after the last change. Saving can't wait until the game ends, since the system may
// kill the game.
TEST_F(SettingsTest, WhatIsTypedIsSavedOnceThePlayerRests)
{
    for (const char* text : {"typ", "typing"})
    {
        Store().SetStringLater("B", text);
        App().StepFor(0.7f);
    }
    EXPECT_EQ(OnDisk(), "no file");
    App().StepFor(0.7f);
    EXPECT_EQ(OnDisk(), R"({"B":"typing"})");
}

TEST_F(SettingsTest, NothingIsLostToADamagedOrDeletedFileOrAFailedWrite)
{
    Files().Write(Settings::FILE_NAME, R"({"UUID":"12)");
    EXPECT_FALSE(Store().HasKey("UUID"));
    EXPECT_EQ(Files().Read("settings.json.damaged"), R"({"UUID":"12)");
    Files().Write(Settings::FILE_NAME, "");
    Restart();
    EXPECT_FALSE(Store().HasKey("UUID"));
    EXPECT_EQ(Files().Read("settings.json.damaged"), R"({"UUID":"12)") << "a later damage replaces no earlier copy";

    Files().Delete(Settings::FILE_NAME);
    fs::create_directory(Files().Folder() / Settings::FILE_NAME);
    Store().SetInt("A", 1);
    TakeWarnings();
    Step(3);
    EXPECT_EQ(TakeWarnings().size(), 1u);
    EXPECT_FALSE(Store().Save());
    fs::remove(Files().Folder() / Settings::FILE_NAME);
    EXPECT_TRUE(Store().Save());
    EXPECT_EQ(OnDisk(), R"({"A":1})");

    Files().Delete(Settings::FILE_NAME);
    Restart();
    EXPECT_EQ(Store().GetInt("A"), 1) << "the file was written again when the player quit";
}

TEST_F(SettingsTest, AFullStorageIsToldOfOnceAndWhoFreesSomeFindsAllSaved)
{
    int told = 0;
    Store().SaveFailed.Add([&] { ++told; });
    for (int time = 1; time <= 2; ++time)
    {
        fs::remove(Files().Folder() / Settings::FILE_NAME);
        fs::create_directory(Files().Folder() / Settings::FILE_NAME);
        for (int change = 0; change < 3; ++change)
        {
            Store().SetInt("A", 10 * time + change);
            Step();
        }
        EXPECT_EQ(told, time);
        App().SetPaused(true);
        fs::remove(Files().Folder() / Settings::FILE_NAME);
        App().SetPaused(false);
        EXPECT_EQ(OnDisk(), Format(R"({{"A":{0}}})", 10 * time + 2));
    }
}

TEST_F(SettingsTest, FilesStayInsideTheirFolder)
{
    const Files files(Files().Folder() / "inner");
    EXPECT_TRUE(files.Write("images/a", "longer"));
    EXPECT_TRUE(files.Write("images/a", Bytes("\0b", 2)));
    EXPECT_EQ(files.Read("images/a"), Bytes("\0b", 2));
    EXPECT_EQ(files.Read("images"), std::nullopt);
    files.Delete("images/a");
    EXPECT_FALSE(files.Exists("images/a"));

    EXPECT_FALSE(files.Write("images/../../escaped", "x"));
    EXPECT_FALSE(files.Write((Files().Folder() / "escaped").string(), "x"));
    EXPECT_FALSE(Files().Exists("escaped"));
}

TEST_F(SettingsTest, AFileThatCannotBeReadIsNotWrittenOver)
{
    // This makes the settings file a link to itself. Nobody can read such a file, not even root.
    const fs::path file = Files().Folder() / Settings::FILE_NAME;
    fs::create_directories(Files().Folder());
    fs::create_symlink(file, file);
    Restart();
    Store().SetInt("Volume", 3);
    EXPECT_FALSE(Store().Save());
    EXPECT_EQ(Store().GetInt("Volume"), 3);
    EXPECT_TRUE(fs::is_symlink(file));
}

TEST_F(SettingsTest, BuildSettingsAreReadAndSecretsMasked)
{
    const BuildSettings build("# Old = 1\r\n Host = http://a/?b=c \r\nKey=0123abcd\nNone =");
    EXPECT_EQ(build.Get("Host"), "http://a/?b=c");
    EXPECT_TRUE(build.Has("Host"));
    EXPECT_FALSE(build.Has("None") || build.Has("Old"));
    EXPECT_THROW(build.Get("# Old"), std::runtime_error);
    Log::Info("the key is " + build.GetSecret("Key"));
    EXPECT_EQ(WholeLog(), "the key is ***\n");
}

TEST(StoredRecord, ComesBackInOrderOrNotAtAll)
{
    const Presets presets{{{9, "창"}, {2, "Bows"}}};
    const std::string text = StoredRecord::ToText("Presets", presets);
    EXPECT_EQ(StoredRecord::FromText<Presets>("Presets", text).value().Names, presets.Names);

    EXPECT_FALSE(StoredRecord::FromText<Presets>("Purchase", text));
    for (const std::string& damaged :
         {std::string(), std::string("?"), text.substr(0, 20), Ciphers::ToBase64(R"({"Presets":{"Names":3}})")})
        EXPECT_FALSE(StoredRecord::FromText<Presets>("Presets", damaged)) << damaged;
    EXPECT_THROW(StoredRecord::ToText("Long", std::string(1 << 20, 'x')), std::length_error);
}

TEST_F(SettingsTest, OnlyOldDraftsOfKilledWritesAreSwept)
{
    const Files files;
    const char* const old[] = {"a/World.json.x1Y2z3.half-written", "a/World.json", "thesis.draft-final"};
    for (const char* name : old)
    {
        ASSERT_TRUE(files.Write(name, "{"));
        last_write_time(files.Folder() / name, std::filesystem::file_time_type::clock::now() - std::chrono::hours(1));
    }
    ASSERT_TRUE(files.Write("b.young1.half-written", "{"));
    SweepDrafts(files.Folder());
    EXPECT_FALSE(files.Exists(old[0]));
    EXPECT_TRUE(files.Exists(old[1]) && files.Exists(old[2]) && files.Exists("b.young1.half-written"));
}
