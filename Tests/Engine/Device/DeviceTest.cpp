#include "Engine/Data/Files.h"
#include "Engine/Device/StoreBilling.h"
#include "Tests/Support/AppTest.h"
#include "Tests/Support/ScriptedServices.h"

using testing::ElementsAre;
using DeviceTest = AppTest;

namespace
{
// Sets an environment variable, and restores the old value when it is destroyed.
class Variable
{
public:
    Variable(const char* name, const char* value) : m_Name(name)
    {
        if (const char* before = getenv(name))
            m_Before = before;
        setenv(name, value, 1);
    }
    ~Variable() { m_Before ? setenv(m_Name, m_Before->c_str(), 1) : unsetenv(m_Name); }

private:
    const char* m_Name;
    std::optional<std::string> m_Before;
};
} // namespace

TEST_F(DeviceTest, TheFactsOfThisMachineComeFromItsEnvironment)
{
    const Variable zone("TZ", "IST-5:30");
    const Variable home("XDG_DATA_HOME", "/data");
    const std::tuple<const char*, SystemLanguage, std::string, std::string> cases[] = {
        {"ja_JP.UTF-8", SystemLanguage::Japanese, "JP", "yyyy-MM-dd"},
        {"en_US", SystemLanguage::English, "US", "MM/dd/yyyy"},
        {"vi_VN@x", SystemLanguage::Vietnamese, "VN", "dd/MM/yyyy"},
        {"zh_TW.UTF-8", SystemLanguage::ChineseTraditional, "TW", "yyyy-MM-dd"},
        {"C.UTF-8", SystemLanguage::Unknown, "", ""},
    };
    for (const auto& [name, language, country, datePattern] : cases)
    {
        const Variable locale("LC_ALL", name);
        const DeviceFacts facts = DeviceFacts::OfThisMachine("jade");
        EXPECT_EQ(std::tie(facts.language, facts.country, facts.datePattern), std::tie(language, country, datePattern));
        EXPECT_EQ(facts.utcOffset.TotalHours(), 5.5);
        EXPECT_EQ(facts.dataFolder, "/data/jade");
    }
}

TEST_F(DeviceTest, AClockThatWasSetRunsWithTheFrames)
{
    DeviceFacts& device = App().Device();
    EXPECT_NEAR((device.UtcNow() - DateTime::FromUnixSeconds(double(time(nullptr)))).TotalSeconds(), 0, 5);
    device.utcOffset = TimeSpan::FromHours(9);
    App().Step(100);
    device.SetLocalNow(DateTime(2030, 1, 1));
    App().Step(60);
    EXPECT_EQ(device.UtcNow(), DateTime(2029, 12, 31, 15, 1, 0));
}

TEST_F(DeviceTest, MissingServicesSaySoInALaterFrame)
{
    std::vector<std::string> answers;
    const auto note = [&](bool success, const std::string& error) { answers.push_back(success ? "success" : error); };
    App().Single<SignIn>().Start(SignInProvider::Apple, note);
    App().Single<SignIn>().Authenticate(SignInProvider::Apple, [&](const auto& r) { note(r.success, r.error); });
    App().Single<StoreBilling>().Purchase({"gems", ""}, [&](const auto& r) { note(r.success, r.error); });
    App().Single<Sharing>().Share({}, [&](const auto& r) { note(r.error.empty(), r.error); });
    App().Single<Adverts>().ShowVideo(1, [&](bool rewarded) { note(rewarded, "no reward"); });
    EXPECT_THAT(answers, ElementsAre());
    Step();
    EXPECT_THAT(answers, ElementsAre("unavailable", "unavailable", "unavailable", "unavailable", "no reward"));
}

TEST_F(DeviceTest, ADoubleRecordsCallsAndAnswersWhatIsQueued)
{
    auto& signIn = InstallService<ScriptedSignIn>();
    auto& analytics = InstallService<ScriptedAnalytics>();
    signIn.results.push_back({.success = true, .userID = "liu"});
    const auto report = [](const SignInResult& result) {
        App().Single<Analytics>().LogEvent("login", {{"id", result.userID}, {"time", 1.5}});
    };
    App().Single<SignIn>().Authenticate(SignInProvider::Facebook, report);
    App().Single<SignIn>().Authenticate(SignInProvider::Apple, report);
    Step(2);
    EXPECT_THAT(signIn.calls, ElementsAre("Authenticate Facebook", "Authenticate Apple"));
    EXPECT_THAT(signIn.signedIn, ElementsAre(SignInProvider::Facebook));
    EXPECT_THAT(analytics.calls, ElementsAre("event login id=liu time=1.5"));
}

TEST_F(DeviceTest, OnlyWebAddressesReachTheOpenerAndNoShellReadsThem)
{
    Links& links = App().Single<Links>();
    const std::string address = "HTTPS://localhost/?a=$(id)&b='c d';e";
    EXPECT_FALSE(links.Open(address));

    const std::filesystem::path opener = Files().Folder() / "opener";
    WriteFile(opener, "#!/bin/sh\nprintf %s \"$1\" >> \"$0.got\"\n");
    std::filesystem::permissions(opener, std::filesystem::perms::owner_all);
    App().Device().linkOpener = opener;
    for (const char* refused : {"file:///etc/passwd", "--help", "javascript:http://a", "http://a\nb", ""})
        EXPECT_FALSE(links.Open(refused)) << refused;
    EXPECT_TRUE(links.Open(address));
    const std::shared_ptr<void> busy = App().Busy();
    EXPECT_TRUE(StepUntil([&] { return Files().Read("opener.got") == address; }));
}
