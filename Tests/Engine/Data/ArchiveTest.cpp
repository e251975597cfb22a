#include "Engine/Data/Archive.h"

#include "Engine/Core/Text.h"
#include "Engine/Data/Resources.h"
#include "Tests/Support/AppTest.h"

using ArchiveTest = AppTest;

TEST_F(ArchiveTest, BuiltInFilesStandInForAZip)
{
    const Ptr<Archive> builtIn = Archive::FromResources({"AudioClips", "Theme.xml"});
    EXPECT_FALSE(Archive::FromResources({"Theme.xml", "Missing"}));

    const Ptr<Archive> opened = Archive::FromBytes(builtIn->ToZip());
    for (const Ptr<Archive>& archive : {builtIn, opened})
    {
        EXPECT_EQ(archive->Read("EFM_Logo.ogg"), Resources::Read("AudioClips/EFM_Logo.ogg"));
        EXPECT_EQ(archive->Read("Theme.xml"), Resources::Read("Theme.xml"));
        EXPECT_EQ(archive->Read("theme.xml"), std::nullopt);
    }
    EXPECT_TRUE(Archive::FromBytes(Archive().ToZip())) << "one without files";
}

TEST_F(ArchiveTest, AFileIsFoundWhateverItsFolderInTheZip)
{
    const Bytes zip =
        Archive::FromResources({"Prefabs/UI/MapName.xml", "Theme.xml", "Prefabs/BattleFieldScene/Weather.xml"})
            ->ToZip();
    // Each new name is as long as the old one, so the zip stays whole.
    const Ptr<Archive> inFolder = Archive::FromBytes(Text::Replace(zip, "Theme.xml", "in/it.xml"));
    EXPECT_EQ(inFolder->Read("it.xml"), Resources::Read("Theme.xml"));
    for (const char* neighbour : {"MapName.xml", "Weather.xml"})
    {
        const Ptr<Archive> withOldCopy = Archive::FromBytes(Text::Replace(zip, neighbour, "o/Theme.xml"));
        EXPECT_EQ(withOldCopy->Read("Theme.xml"), Resources::Read("Theme.xml")) << neighbour;
    }
}

TEST_F(ArchiveTest, ADamagedZipDoesNotOpen)
{
    const Bytes zip = Archive::FromResources({"AudioClips/EFM_Logo.ogg"})->ToZip();
    Bytes flipped = zip;
    flipped[zip.size() / 2] ^= 1;
    for (const Bytes& damaged : {flipped, zip.substr(0, zip.size() - 9), Bytes("<html>"), Bytes()})
        EXPECT_FALSE(Archive::FromBytes(damaged));
}
