#include "Project/Data/ConfigData.h"
#include "Project/Data/DM.h"
#include "Project/Data/Edit.h"
#include "Project/Data/FileManager.h"
#include "Project/Network/Http/Protocol/CodeData.h"
#include "Tests/Support/ServerTest.h"

using namespace HeaderIDs;
using namespace testing;

namespace
{
using Gate = HttpNetworkManager;

constexpr std::array TABLES = {&Gate::BuildingCodeData, &Gate::TechCodeData, &Gate::QuestCodeData,
                               &Gate::BundleInfoCodeData};

Json TechTable(int edition)
{
    return Json::Object({{"TechDataList", Json::List()}, {"Edition", edition}});
}

class CodeTableRequestsTest : public ServerTest
{
protected:
    CodeTableRequestsTest() { Open(); }

    void Open()
    {
        const Json empty = *Json::Parse(R"({"BuildingDataList": [], "ShrineExplorationDataList": [], "TechDataList": [],
            "QuestDataList": [], "MainStartIntroList": [], "BundleDataList": []})");
        for (int id = BUILDING_CODE_DATA; id <= EVENT_CODE_DATA; ++id)
            Server().ReplaceTable(id, empty);
        OpenSession();
    }

    void StartAgain()
    {
        Restart();
        Open();
    }

    void Preload()
    {
        m_Version = ASK(CodeDataHashList(callBack)).As<CodeDataHashListCBData>()->CodeDataVersion;
        for (const auto table : TABLES)
            (Gateway().*table)({}, true);
    }

    // Loads all tables, and returns the IDs of those that had to be requested.
    std::vector<int> LoadAll()
    {
        Preload();
        Server().ForgetRequests();
        for (const auto table : TABLES)
            EXPECT_TRUE(Ask([&](NetCallBack callBack) { (Gateway().*table)(callBack, false); }).As<CodeDataCBData>());
        Version().Set(m_Version);
        std::vector<int> fetched;
        for (const LocalServer::Request& request : Server().Requests())
        {
            EXPECT_EQ(request.fields.GetInt("CodeDataVersion"), -1);
            fetched.push_back(request.protocolID);
        }
        return fetched;
    }

    static decltype(ConfigData::CodeDataVersion)& Version() { return DM::Inst().ConfigData().CodeDataVersion; }
    static bool IsLoaded(CodeTable table) { return EditDM().Extractor().IsLoaded(table); }

    int m_Version = 0;
};
} // namespace

TEST_F(CodeTableRequestsTest, ATableIsFetchedOnlyWhenItsFileIsNotTheServers)
{
    EXPECT_THAT(LoadAll(), SizeIs(4));

    StartAgain();
    EXPECT_THAT(LoadAll(), IsEmpty());
    EXPECT_TRUE(IsLoaded(CodeTable::Building) && IsLoaded(CodeTable::BundleInfo));

    StartAgain();
    Server().ReplaceTable(TECH_CODE_DATA, TechTable(2));
    FileManager::CodeData(CodeTable::Building).Delete();
    FileManager::CodeData(CodeTable::Quest).Save("damaged");
    EXPECT_THAT(LoadAll(), ElementsAre(BUILDING_CODE_DATA, TECH_CODE_DATA, QUEST_CODE_DATA));
    EXPECT_THAT(LoadAll(), IsEmpty());

    Server().Spoil(CODE_DATA_HASH_LIST, Fault::Answer(Json::Object()));
    EXPECT_THAT(LoadAll(), SizeIs(4)) << "without hashes no file is trusted";
}

TEST_F(CodeTableRequestsTest, ANewHashListDiscardsTheVerdictsOfTheOld)
{
    LoadAll();
    Preload();
    // Wait until the game has checked its cached technologies and then its cached quests.
    ASK(QuestCodeData(callBack, false));
    Server().Spoil(QUEST_CODE_DATA, Fault::Hold());
    const Answer leftOver;
    FileManager::CodeData(CodeTable::Quest).Delete();
    Server().ForgetRequests();
    Gateway().QuestCodeData(leftOver, false);
    ASSERT_TRUE(Arrived(QUEST_CODE_DATA));

    Server().ReplaceTable(TECH_CODE_DATA, TechTable(2));
    EXPECT_THAT(LoadAll(), ElementsAre(TECH_CODE_DATA, QUEST_CODE_DATA));
    EXPECT_EQ(leftOver.Result()->ResCode, CommonCBData::NT_ALREADY);
    Server().Release();
    App().StepFor(0.1f);
}

TEST_F(CodeTableRequestsTest, WhenTheServerSaysThatTheFileIsGoodItHasToBeThere)
{
    ASK(TechCodeData(callBack, false));
    StartAgain();
    Server().Spoil(TECH_CODE_DATA, Fault::Refuse(0), 2);
    EXPECT_EQ(ASK(TechCodeData(callBack, false))->ResCode, 0);
    EXPECT_TRUE(IsLoaded(CodeTable::Tech));

    FileManager::CodeData(CodeTable::Tech).Delete();
    const Ptr<CommonCBData> result = ASK(TechCodeData(callBack, false));
    EXPECT_EQ(result->ResCode, CommonCBData::CODEDATA_VERSION);
    EXPECT_THAT(result->ResMessage, HasSubstr("restart"));
}

TEST_F(CodeTableRequestsTest, ATableThatIsRefusedOrUnreadableIsNotKept)
{
    Server().ReplaceTable(TECH_CODE_DATA, Json::Object({{"TechDataList", "none"}}));
    Server().Spoil(TECH_CODE_DATA, Fault::Refuse(CommonCBData::MAINTENANCE, "Back at noon"));
    EXPECT_EQ(ASK(TechCodeData(callBack, false))->ResMessage, "Back at noon");
    EXPECT_EQ(ASK(TechCodeData(callBack, false))->ResCode, CommonCBData::FAIL);
    EXPECT_FALSE(FileManager::CodeData(CodeTable::Tech).Exists());
    EXPECT_FALSE(IsLoaded(CodeTable::Tech));
}

TEST_F(CodeTableRequestsTest, AClientWithOldTablesIsSentBackForNewOnes)
{
    LoadAll();
    LogInAsGuest();
    EXPECT_EQ(ASK(UserInfo(callBack))->ResCode, 0);
    Server().ReplaceTable(TECH_CODE_DATA, TechTable(2));
    EXPECT_EQ(ASK(UserInfo(callBack))->ResCode, CommonCBData::CODEDATA_VERSION);
}
