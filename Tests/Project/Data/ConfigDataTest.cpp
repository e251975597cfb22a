#include "Tests/Project/Data/DataTest.h"

#include "Engine/Data/BuildSettings.h"
#include "Engine/Data/Settings.h"
#include "Project/Data/Config/StoredObject.h"
#include "Project/Data/ConfigData.h"
#include "Project/Data/Edit.h"
#include "Project/Data/Quest/QuestStateData.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/Build.h"

using namespace GLEnum;
using testing::HasSubstr;
using testing::Not;
using testing::SizeIs;

namespace
{
struct ConfigDataTest : DataTest
{
    static Settings& Stored() { return App().Single<Settings>(); }
    // The settings file: what the next start would read if the process were killed now.
    static std::string OnDisk() { return App().Single<Files>().Read(Settings::FILE_NAME).value_or(""); }
};

const DateTime NOON(2030, 1, 10, 12);
} // namespace

TEST_F(ConfigDataTest, ChangesAreOnTheDiskAfterTheirFrameAndComeBack)
{
    EXPECT_EQ(Config().FrameRate(), 60);
    EXPECT_EQ(Config().LanguageCode(), SystemLanguage::Unknown);
    EXPECT_EQ(Config().HiredHeroIndex(), 0);
    Config().ChatCommonOn.Set(false);
    Config().ChatLastID("C_3").Set(-5000000000);
    Config().LastReqFamilyTime.Set(NOON);
    Step();
    EXPECT_THAT(OnDisk(), HasSubstr("2030-01-10 12:00:00"));

    Restart();
    EXPECT_EQ(Config().ChatCurrentType(), ChattingMessageType::Kingdom);
    EXPECT_EQ(Config().ChatLastID("C_3").Get(), -5000000000);
    EXPECT_EQ(Config().HiredHeroIndex(), 1);
    EXPECT_FALSE(Config().IsNewFamily(NOON));
    EXPECT_TRUE(Config().IsNewFamily(NOON.AddSeconds(1)));
}

TEST_F(ConfigDataTest, TheOddKeysAreSpelledAsStoredFilesHaveThem)
{
    Edit(Data().UserInfoData())->m_UserID = 77;
    Config().ServerID.Set(4);
    Config().CurMainQuestChapter.Set(1);
    Config().LoginToken.Set("token");
    Config().SortOrder(SortOrderType::TerritoryHero).Set(1);
    Config().MenuOrder(GameMenuMngPopupType::Kingdom).Set("Hero,Shop");
    Config().SetNotifyData(CompleteType::Research, 3, "2030-01-10 12:00:00");
    Config().ChatNewFlagLastID("G_1").Set(2);
    Config().RecentAddrData().Save(1);
    Config().SaveMerchantState({});
    Config().SetSocialData("Hero", 9);
    for (const char* key : {"LoginServerID", "CurMainQuestCapter", "FqfqrqArps1", "SortOrderTerritoryHero",
                            "MenuOrderKingdom", "NotifyNo_Research", "NotifyTime_Research", "ChatNewFlag_G_1",
                            "RecentAddr_4", "QuestDataSpecial", "Social_77_Hero"})
        EXPECT_TRUE(Stored().HasKey(key)) << key;

    EXPECT_TRUE(Config().AlreadSocialData("Hero", 9));
    Data().ClearUserInfoData();
    EXPECT_FALSE(Config().AlreadSocialData("Hero", 9));
}

TEST_F(ConfigDataTest, StrangeEntriesReadAsEachKindDefinesThem)
{
    for (const char* key : {"BGMOn", "Purchase", "LoginType"})
        Stored().SetInt(key, 2);
    for (const char* key : {"Chat_C_1", "LastReqFamilyTime", "LoginPW"})
        Stored().SetString(key, "abc");
    EXPECT_FALSE(Config().BGMOn());
    EXPECT_TRUE(Config().IsPurchaseData());
    EXPECT_EQ(Config().LoginType(), LoginType::None) << "this edition has no such sign-in";
    App().Single<BuildSettings>().Set("IsDized", "yes");
    EXPECT_EQ(Config().LoginType(), LoginType::DizedID);
    EXPECT_EQ(Config().ChatLastID("C_1").Get(), 0);
    EXPECT_TRUE(Config().LastReqFamilyTime().IsNone());
    EXPECT_EQ(Config().LoginPW(), "");
}

TEST_F(ConfigDataTest, CredentialsAreBoundToTheDevice)
{
    App().Device().deviceID = "device-1";
    Config().LoginPW.Set("secret");
    EXPECT_EQ(Stored().GetString("LoginPW"), "QcWehjjjpPpVpsCqsBRQBA==");
    Restart();
    EXPECT_EQ(Config().LoginPW(), "secret");
    App().Device().deviceID = "device-2";
    Restart();
    EXPECT_EQ(Config().LoginPW(), "");

    App().Device().deviceID = "";
    Restart();
    Config().LoginPW.Set("비밀 번호");
    Restart();
    EXPECT_EQ(Config().LoginPW(), "비밀 번호");
    EXPECT_THAT(Config().GetDeviceUUID(), SizeIs(36));
    EXPECT_EQ(ConfigData::Encrypt("", "device-1") + ConfigData::Encrypt("secret", ""), "");
}

TEST_F(ConfigDataTest, DeletingTheAccountLeavesOnlyTheArchiveVersionsAndWhatOthersAreWriting)
{
    for (const int64_t player : {7, 8})
    {
        EditUser().m_UserID = player;
        Config().ChatDraft().Save(std::string("Hello"));
        Config().MailDrafts().Save(std::string("Dear"));
    }
    Config().LoginID.Set("general");
    Config().FrameRate.Set(15);
    Config().BundleVersion(BundleType::HeroProfile).Set(3);
    Config().Save();
    Config().Unregister();
    EXPECT_THAT(OnDisk(), AllOf(HasSubstr("ChatDraft_7"), HasSubstr("MailDrafts_7"), Not(HasSubstr("_8"))));
    EXPECT_THAT(OnDisk(), Not(HasSubstr("general")));
    EXPECT_THAT(OnDisk(), HasSubstr("BundleVersion_HeroProfile"));
    EXPECT_EQ(Config().BundleVersion(BundleType::HeroProfile).Get(), 3);
    EXPECT_EQ(Config().FrameRate(), 60);
}

TEST_F(ConfigDataTest, WhoSignsInAfterADeletionIsStillKnownAtTheNextStart)
{
    App().Device().deviceID = "";
    Config().LoginToken.Set("old");
    const std::string guest = Build::DeviceUniqueID();
    Config().Unregister();
    EXPECT_EQ(Config().LoginToken(), "");
    Restart();
    EXPECT_EQ(Build::DeviceUniqueID(), guest) << "the server knows the machine's guest by it alone";

    Config().LoginToken.Set("new");
    Restart();
    EXPECT_EQ(Config().LoginToken(), "new");
}

TEST_F(ConfigDataTest, ADamagedRecordReadsAsNoneAndAPendingPurchaseStays)
{
    Config().SetIsPurchaseData(true);
    EXPECT_THAT(OnDisk(), HasSubstr("Purchase"));
    Stored().SetString("PurchaseData", "AAAA");
    Stored().SetString("ArmPreset", "no Base64!");
    EXPECT_FALSE(Config().PurchaseData().Load<std::string>());
    EXPECT_FALSE(Config().ArmPresetData().Load<std::vector<int>>());
    EXPECT_FALSE(Config().ChatBlackListData().Load<std::vector<int>>());
    EXPECT_THAT(TakeWarnings(), SizeIs(2));
    EXPECT_TRUE(Stored().HasKey("PurchaseData"));
    EXPECT_FALSE(Stored().HasKey("ArmPreset"));

    Config().PurchaseReceiptData().Save(std::string("receipt"));
    EXPECT_EQ(Config().PurchaseReceiptData().Load<std::string>(), "receipt");
    Config().SetIsPurchaseData(false);
    EXPECT_FALSE(Stored().HasKey("PurchaseData") || Stored().HasKey("PurchaseReceiptData"));
}

TEST_F(ConfigDataTest, EachHoldingRemembersItsLastCommander)
{
    for (const auto& [holding, hero] : {std::pair(7, 42), {9, 50}, {7, 43}})
        Config().SaveAllExplorerCommander(holding, hero);
    for (const auto& [holding, hero] : {std::pair(7, 43), {9, 50}, {8, -1}})
        EXPECT_EQ(Config().LoadAllExPloreCommander(holding), hero);
}

TEST_F(ConfigDataTest, ANoticeRestsForTheRunOrForSevenDays)
{
    SetServerTime(NOON);
    EXPECT_FALSE(Config().IsDisplayNotice(-1));
    Config().SetCloseNoticeDate(5, false);
    EXPECT_FALSE(Config().IsDisplayNotice(5));
    Restart();
    SetServerTime(NOON);
    EXPECT_TRUE(Config().IsDisplayNotice(5));
    Config().SetCloseNoticeDate(5, true);

    Restart();
    SetServerTime(NOON.AddDays(7).AddSeconds(-1));
    EXPECT_FALSE(Config().IsDisplayNotice(5));
    EXPECT_TRUE(Config().IsDisplayNotice(6));
    SetServerTime(NOON.AddDays(7));
    EXPECT_TRUE(Config().IsDisplayNotice(5));
}

TEST_F(ConfigDataTest, DeclinedOffersComeBackAfterTheirDays)
{
    SetServerTime(NOON);
    Config().SetNewVerCheck("Ver.1.1.0");
    EXPECT_FALSE(Config().IsNewVerCheck("Ver.1.1.0")) << "asked before any table is read";
    EXPECT_TRUE(Config().IsNewVerCheck("Ver.1.2.0"));

    Load(CodeTable::ManageInfo, R"({"ClientVersionCheckIntervalDay": 3, "ShopItemCoffeeIntervalDay": 3})");
    EXPECT_TRUE(Config().IsCoffeeLastCheckOver());
    Config().SetCoffeeLastCheckDate();
    for (const auto& [hours, due] : {std::pair(71, false), {72, true}})
    {
        SetServerTime(NOON.AddHours(hours));
        EXPECT_EQ(Config().IsNewVerCheck("Ver.1.1.0"), due);
        EXPECT_EQ(Config().IsCoffeeLastCheckOver(), due);
    }
    Restart();
    SetServerTime(NOON.AddHours(71));
    EXPECT_FALSE(Config().IsNewVerCheck("Ver.1.1.0")) << "a cold start knows the table's days";
}

TEST_F(ConfigDataTest, QuestsAreDueAgainAfterTheNextDailyReset)
{
    Load(CodeTable::ManageInfo, R"({"DailyQuestTime": "12:00:00"})");
    SetServerTime(NOON.AddMinutes(-1));
    EXPECT_TRUE(Config().IsReloadQuestData());
    Config().SetNextQuestDate();
    SetServerTime(NOON);
    EXPECT_FALSE(Config().IsReloadQuestData());
    Config().SetEventQuestCheck();
    SetServerTime(NOON.AddSeconds(1));
    EXPECT_TRUE(Config().IsReloadQuestData());
    EXPECT_FALSE(Config().IsEventQuestChecked());
    SetServerTime(NOON.AddDays(1).AddSeconds(1));
    EXPECT_TRUE(Config().IsEventQuestChecked());
}

TEST_F(ConfigDataTest, CracksAndEventsAreNewUntilSeen)
{
    Edit(Data().UserInfoData())->m_KingdomCrackStartTime = NOON;
    EXPECT_FALSE(Config().IsNewCrackLog(NOON));
    Edit(Data().UserInfoData())->m_KingdomCrackStartTime = NOON.AddDays(1);
    EXPECT_TRUE(Config().IsNewCrackLog(NOON.AddDays(1)));
    Config().SetLastCrackDate(NOON.AddDays(1));
    EXPECT_FALSE(Config().IsNewCrackLog(NOON.AddDays(1)));

    EXPECT_FALSE(Config().ShowEventPopup());
    Config().CodeDataVersion.Set(8);
    EXPECT_TRUE(Config().ShowEventPopup());
    Config().SetEventLastCode();
    EXPECT_FALSE(Config().ShowEventPopup());
}

TEST_F(ConfigDataTest, AQuestIsNewWhenItComesIntoAState)
{
    QuestStateData seen;
    seen.Add(10, QuestProgressType::Finish);
    EXPECT_FALSE(Config().IsNewMerchantState(seen));
    seen.Add(11, QuestProgressType::New);
    seen.Add(12, QuestProgressType::Reward);
    EXPECT_TRUE(Config().IsNewMerchantState(seen));
    Config().SaveMerchantState(seen);
    Config().SaveQuestSate(QuestListType::Main, seen);

    // Each row has the IDs of the quests that are new, those that are accepted, and those whose reward waits. Then it
    // has the expected results: whether the merchant's list is marked as new, and whether the main list is.
    const std::tuple<QuestStateData, bool, bool> CASES[] = {{{{11}, {}, {12}}, false, false},
                                                            {{{11}, {}, {12, 13}}, true, true},
                                                            {{{}, {11}, {12}}, true, false},
                                                            {{{11}, {}, {}}, false, false}};
    for (const auto& [now, merchant, main] : CASES)
    {
        EXPECT_EQ(Config().IsNewMerchantState(now), merchant) << ToJson(now);
        EXPECT_EQ(Config().IsNewQuestState(QuestListType::Main, now), main) << ToJson(now);
    }
}

TEST(GLConstTest, VersionsCompareByTheirNumbers)
{
    const std::tuple<const char*, const char*, int> CASES[] = {{"Ver.1.0.9", "Ver.1.0.36", -1},
                                                               {"Ver.1.10.0", "Ver.1.9.99", 1},
                                                               {"Ver.1.1", "1.1.0", 0},
                                                               {"Ver.1.0.36", "", 1}};
    for (const auto& [a, b, order] : CASES)
        EXPECT_EQ(GLConst::CompareVersions(a, b), order) << a << " against " << b;
}
