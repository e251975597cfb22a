#include "Project/Data/FileManager.h"

#include "Engine/Data/Ciphers.h"
#include "Engine/Draw/Texture.h"
#include "Tests/Support/AppTest.h"

#include <sys/resource.h>

using testing::ElementsAre;
using testing::HasSubstr;
using FileManagerTest = AppTest;

TEST_F(FileManagerTest, FilesLieUnderTheirNamesAndComeBackByteForByte)
{
    const Bytes bytes("a\0\xFF", 3);
    const std::pair<DataFile, const char*> FILES[] = {
        {FileManager::CodeData(CodeTable::Hero), "HeroCodeData.bytes"},
        {FileManager::UserInfoData("lord"), "UserInfoData_lord.bytes"},
        {FileManager::KingdomInfoData(5000000000), "KingdomInfoData_5000000000.bytes"},
        {FileManager::TerritoryData(7), "TerritoryData_7.bytes"},
        {FileManager::Bundle("art"), "bundle/art"}};
    for (const auto& [file, path] : FILES)
    {
        EXPECT_FALSE(file.Read()) << path;
        EXPECT_TRUE(file.Save("a longer one before it") && file.Save(bytes));
        EXPECT_EQ(App().Single<Files>().Read(path), bytes) << path;
        file.Delete();
        EXPECT_FALSE(file.Exists()) << path;
    }
    EXPECT_THROW(FileManager::Image("../settings.json"), std::invalid_argument);
}

TEST_F(FileManagerTest, OnlyWellFormedLanguageFilesAreKeptAndRead)
{
    EXPECT_EQ(FileManager::LoadLangXMLFromFile(SystemLanguage::Korean), "");
    FileManager::SaveLangXMLToFile(SystemLanguage::Korean, "<Texts/>");
    FileManager::SaveLangXMLToFile(SystemLanguage::Korean, "<Texts>");
    EXPECT_EQ(FileManager::LoadLangXMLFromFile(SystemLanguage::Korean), "<Texts/>");
    App().Single<Files>().Write("Language_Korean.xml", "<Texts>");
    EXPECT_EQ(FileManager::LoadLangXMLFromFile(SystemLanguage::Korean), "");
    EXPECT_THAT(TakeWarnings(), ElementsAre(HasSubstr("SaveXMLData Error!!!"), HasSubstr("ReadXMLData Error!!!")));
}

TEST_F(FileManagerTest, ALanguageFileThatFindsNoRoomLeavesNoOlderOneInItsPlace)
{
    FileManager::SaveLangXMLToFile(SystemLanguage::Korean, "<Texts/>");
    rlimit files{};
    getrlimit(RLIMIT_NOFILE, &files);
    const rlimit none{0, files.rlim_max};
    setrlimit(RLIMIT_NOFILE, &none);
    FileManager::SaveLangXMLToFile(SystemLanguage::Korean, "<Texts>newer</Texts>");
    setrlimit(RLIMIT_NOFILE, &files);
    EXPECT_EQ(FileManager::LoadLangXMLFromFile(SystemLanguage::Korean), "");
    EXPECT_THAT(TakeWarnings(), ElementsAre(HasSubstr("could not be written")));
}

TEST_F(FileManagerTest, APlainPictureComesBack)
{
    EXPECT_FALSE(FileManager::ReadImageFile("seal"));
    FileManager::SaveImageFile("seal", Texture(Image(5, 3)));
    EXPECT_EQ(FileManager::ReadImageFile("seal")->Width(), 5);
}

TEST_F(FileManagerTest, AProtectedPictureComesBackUnlessItIsDamaged)
{
    const std::string name = Ciphers::Md5("picture");
    const auto protect = [&](const Bytes& plain)
    {
        const Bytes length{char(plain.size()), char(plain.size() >> 8), 0, 0};
        return "QUARTZPLUM" + length + Ciphers::EncryptCbc(plain, name.substr(0, 16), "QUARTZPLUM      ");
    };
    const Texture picture(Image(5, 3));
    FileManager::SaveImageEncryptionFile(name, picture);
    const Bytes file = App().Single<Files>().Read("images/" + name).value();
    EXPECT_EQ(file, protect(picture.ToPng()));
    EXPECT_EQ(FileManager::ReadImageEncryptionFile(name)->Width(), 5);

    Bytes wrongLength = file;
    ++wrongLength[10];
    for (const Bytes& damaged :
         {Bytes(), file.substr(0, 13), file.substr(0, file.size() - 16), wrongLength, protect("no picture")})
    {
        FileManager::Image(name).Save(damaged);
        EXPECT_FALSE(FileManager::ReadImageEncryptionFile(name)) << damaged.size() << " bytes";
    }
}
