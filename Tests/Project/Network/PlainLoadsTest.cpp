#include "Project/Network/Http/Protocol/PlainLoads.h"

#include "Engine/Data/BuildSettings.h"
#include "Engine/Data/Xml.h"
#include "Engine/Draw/Texture.h"
#include "Project/Global/Managers/ImageCache/ImageCacheManager.h"
#include "Tests/Support/ServerTest.h"

using namespace testing;

namespace
{
class PlainLoadsTest : public ServerTest
{
protected:
    Ptr<CommonCBData> LoadConfig()
    {
        const std::string host = App().Single<BuildSettings>().Get("ConfigHost");
        return ASK(LoadServerConfig(host + "/JadeCrown/config/JadeCrown_Config.cfg", callBack));
    }

    // The pictures that this many callers get if they all ask in the same frame.
    std::vector<MutablePtr<Texture>> GetImage(const std::string& url, size_t callers = 1)
    {
        std::vector<MutablePtr<Texture>> pictures;
        for (size_t i = 0; i < callers; ++i)
            ImageCacheManager::Inst().GetImage(
                [&](const std::string&, const MutablePtr<Texture>& picture) { pictures.push_back(picture); }, url);
        EXPECT_TRUE(StepUntil([&] { return pictures.size() == callers; }));
        return pictures;
    }
};
} // namespace

TEST_F(PlainLoadsTest, TheConfigurationLeadsToDescriptionsAndLanguages)
{
    const auto config = LoadConfig().As<LoadServerConfigCBData>();
    const LoadServerConfigCBData::SupportLang& languages = config->SupportLangData;
    EXPECT_THAT(languages.GetSupportLang(), SizeIs(5));
    EXPECT_FALSE(Server().Requests().at(0).headers.contains("Time"));

    const auto described = ASK(LoadServerDesc(config->ServerDescUrl + "Server_French.xml", callBack));
    const XmlNode servers = XmlNode::Parse(described.As<LoadServerDescCBData>()->XMLString).value();
    EXPECT_EQ(servers.Elements().at(0)->Attribute("name"), "Terrasse des Pins");

    const std::string name = "JadeCrown_" + std::to_string(languages.Ver) + "_Spanish.xml";
    EXPECT_THAT(ASK(LoadLocalLanguage(languages.Url + name, callBack)).As<LoadLocalLanguageCBData>()->XMLString,
                HasSubstr("Usuario y contraseña"));
    EXPECT_EQ(ASK(LoadLocalLanguage(languages.Url + "Spanish.xml", callBack))->ResCode, 99);

    EXPECT_EQ(languages.GetLangNativeName(SystemLanguage::Vietnamese), "Tiếng Việt");
    EXPECT_EQ(languages.GetLangNativeName(SystemLanguage::Unknown), "");
}

TEST_F(PlainLoadsTest, AConfigurationThatBreaksItsFormatIsAFailedLoad)
{
    for (const char* file :
         {"", "<html>", "[]", "{}", R"({"MultiLang": {"Ver": "1"}})", R"({"MultiLang": {"Support": ["Gibberish"]}})"})
    {
        Server().Spoil({}, Fault::Body(file));
        EXPECT_EQ(LoadConfig()->ResCode, 99) << file;
    }
}

TEST_F(PlainLoadsTest, APictureIsDecodedOrTheLoadFails)
{
    const std::string url = Server().Address() + "/JadeCrown/notice/picture";
    const auto notice = ASK(LoadImageData(url, callBack)).As<LoadImageDataCBData>();
    EXPECT_EQ(notice->ImageURL, url);
    EXPECT_GT(notice->TextureData->Width(), 100);

    EXPECT_EQ(ASK(LoadImageData(url + "2", callBack))->ResCode, 99);
    Server().Spoil({}, Fault::Body("no picture"));
    EXPECT_EQ(ASK(LoadImageData(url, callBack))->ResCode, 99);
}

TEST_F(PlainLoadsTest, TheImageCacheDownloadsAPictureOnce)
{
    const std::string url = Server().Address() + "/banner.png";
    EXPECT_THAT(GetImage(""), ElementsAre(IsFalse()));
    EXPECT_THAT(GetImage(url, 2), Each(IsFalse()));

    Server().Spoil({}, Fault::Body(Image(3, 2).ToPng()));
    const std::vector<MutablePtr<Texture>> pictures = GetImage(url, 2);
    EXPECT_EQ(pictures[0]->Width(), 3);
    EXPECT_TRUE(pictures[1] == pictures[0] && GetImage(url)[0] == pictures[0]);
    EXPECT_THAT(Server().Requests(), SizeIs(2));

    Restart();
    EXPECT_EQ(GetImage(url)[0]->Width(), 3);
}
