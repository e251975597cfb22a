#include "Engine/Data/Files.h"
#include "Engine/Draw/Image.h"
#include "Engine/Interface/Button.h"
#include "Programs/Support/Options.h"
#include "Programs/Support/Script.h"
#include "Tests/Support/ControlsTest.h"

#include <sstream>

namespace
{
class PlayerTest : public ControlsTest
{
protected:
    PlayerTest()
    {
        Build(R"(<object name="Shop" panel="0">
          <object name="Buy"><widget name="BG" button="yes"/><label name="Caption" text="[FF0000]Buy[-] now"/></object>
          <object name="Sell" at="200 0"><widget name="BG" button="yes"/><label name="Price" text="9" alpha="0"/></object>
          <object name="Later" hidden="yes"><label name="Caption" text="Later"/></object>
          <widget name="Far" at="2000 0" button="yes"/>
          <sprite name="Odd" sprite="NoSuchSprite"/>
          <widget name="Name" at="0 200" size="300 50" input="yes"><label name="Text"/></widget>
        </object>)");
    }

    // The text that the script prints, and then the message of its failure, if it fails.
    std::string Play(const std::string& text)
    {
        std::istringstream script(text);
        std::ostringstream out;
        const std::string failure = FailureOf([&] { PlayScript(script, out); });
        return out.str() + failure;
    }
};
} // namespace

TEST_F(PlayerTest, AScriptPrintsWhatItReadsAndNamesWhatStopsIt)
{
    const std::pair<const char*, const char*> cases[] = {
        {"# a remark\n\n until Buy\npress Buy\nread Caption", "Buy now\n"},
        {"type Name Liu  Bei\nback\nwait 0.1\nread Shop/Name", "Liu  Bei\n"},
        {"tree Buy", "Buy\n  BG (touch)\n  Caption \"Buy now\"\n"},
        {"wait 0\npress BG\nread Caption",
         "line 2 (press BG): BG fits 2 objects, such as Shop/Buy/BG and Shop/Sell/BG"},
        {"press uy", "line 1 (press uy): there is no uy"},
        {"press Later", "line 1 (press Later): Later is hidden"},
        {"press Far", "line 1 (press Far): Far lies out of view"},
        {"until Price 1", "line 1 (until Price 1): after 1 s, Price is not to be seen"},
        {"drag Buy 10", "line 1 (drag Buy 10): a word is missing"},
        {"shot", "line 1 (shot): a word is missing"},
        {"wait soon", "line 1 (wait soon): soon is no number"},
        {"back twice", "line 1 (back twice): \"twice\" is too much"},
        {"jump", "line 1 (jump): there is no such command"},
    };
    for (const auto& [script, printed] : cases)
        EXPECT_EQ(Play(script), printed);
    EXPECT_TRUE(m_Player.Sees("Buy"));
    EXPECT_FALSE(m_Player.Sees("Odd") || m_Player.Sees("Later") || m_Player.Sees("Nothing"));
}

TEST_F(PlayerTest, ACoveredButtonFailsWithTheNameOfItsCoverAndUntilWaitsForIt)
{
    int clicks = 0;
    m_Player.Find("Buy/BG")->Get<Button>()->Add([&](Ref<SceneObject>) { ++clicks; });
    DestroyAfter(Build(R"(<widget name="Loading" panel="10" size="2000" touch="yes"/>)"), 1);
    EXPECT_EQ(Play("press Buy"), "line 1 (press Buy): Buy is covered by Loading");
    EXPECT_EQ(Play("until Buy\npress Buy"), "");
    EXPECT_EQ(clicks, 1);
}

TEST_F(PlayerTest, AShotIsAPictureOfTheScreen)
{
    const std::filesystem::path file = App().Device().dataFolder / "a shot.png";
    ASSERT_EQ(Play("shot " + file.string()), "");
    const std::optional<Image> picture = Image::Decode(ReadFile(file).value());
    ASSERT_TRUE(picture);
    EXPECT_EQ(picture->width, 1280);
    EXPECT_TRUE(std::ranges::any_of(picture->pixels, [](Color c) { return c.r > 200 && c.g < 50; })) << "the red word";

    const std::filesystem::path link = App().Device().dataFolder / "link.png";
    create_symlink(file, link);
    resize_file(file, 0);
    ASSERT_EQ(Play("shot " + link.string()), "");
    EXPECT_TRUE(is_symlink(link) && file_size(file) > 0) << "a link, or a device, is written into and not replaced";
}

TEST(CommandLineTest, TheyChangeTheFactsOrSayWhatIsWrong)
{
    const Options options({},
                          std::vector{"a", "--size", "2400x1080", "--language", "ko", "b", "--market", "GooglePlay"});
    EXPECT_EQ(options.words, (std::vector<std::string>{"a", "b"}));
    EXPECT_EQ(options.device.screenHeight, 1080);
    EXPECT_EQ(options.device.language, SystemLanguage::Korean);
    EXPECT_EQ(options.device.market, "GooglePlay");

    const Options veteran({.dataFolder = "/games/jade"}, std::vector{"--lord", "veteran", "--skip", "1.5h"});
    EXPECT_EQ(veteran.device.dataFolder, "/games/jade-veteran");
    EXPECT_EQ(veteran.skip, TimeSpan::FromMinutes(90));

    const std::vector<const char*> wrong[] = {{"--size", "1280"}, {"--size", "0x0"},   {"--language", "xx"},
                                              {"--data"},         {"--colour", "red"}, {"--lord", "../Rules"},
                                              {"--skip", "8"},    {"--skip", "-1h"}};
    for (const auto& arguments : wrong)
        EXPECT_THROW(Options({}, arguments), std::invalid_argument) << arguments.back();
}
