#pragma once
// The fixture for tests of a lord. It is noon, and Liu, lord 7, is in his capital: holding 70 on land 3 of kingdom 103.
// The tables are those of the local server.

#include "LocalServer/CodeTables.h"
#include "Programs/Support/LocalServing.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/Edit.h"
#include "Project/Data/Guild/GuildData.h"
#include "Project/Data/Territory/Tasks.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/Managers/Time/TimeManager.h"
#include "Tests/Support/GameTables.h"
#include "Tests/Support/RequestTest.h"

class LordTest : public RequestTest
{
protected:
    static inline const DateTime NOON{2030, 5, 10, 12, 0, 0};

    // Quests of the local server's table.
    enum QuestID
    {
        MAIN = 1,
        DAILY = 101,
        ALL_DAILIES = 110,
        MERCHANT = 121,
        NORMAL = 201,
        SOCIAL = 301,
        PREMIUM = 501,
        SHRINE = 601,
        WEEKLY = 701,
        THREE_DAY_EVENT = 1001
    };

    LordTest() { Settle(); }

    static void Settle()
    {
        using enum CodeTable;
        LoadGameTables(
            {Format, Building, Hero, ArmUnit, Tech, VisualNovel, Quest, ShopItem, ManageInfo, VIPInfo, Guild});
        TimeMgr().SetServerTime(NOON);
        UserInfoData::ExtractUserInfo(Parsed(R"({"UserID": 7, "NickName": "Liu", "DiamondCount": 20,
                                                 "PrimaryTerritoryID": 70, "CurrTerritoryID": 70})"));
        const auto capital = MakePtr<TerritoryData>();
        capital->m_TerritoryID = 70;
        capital->m_NameValue = "\"Xu\"";
        capital->m_KingdomID = 103;
        capital->m_KingdomLandID = GLEnum::KingdomLandIndex::Land03;
        capital->m_ResStorageCount = 10000;
        EditUser().AddTerritoryData(capital);
    }

    // A table as the server sends it, for a test that changes it before reading it.
    static Json ServedTable(CodeTable table)
    {
        const LocalServer::Options options = LocalServing::OptionsOfThisBuild();
        LocalServer::CodeTables served(options);
        return served.Reply(served.FIRST + int(table), "English");
    }

    static TerritoryData& Holding() { return *Edit(CurrTerritory()); }

    static Json QuestRecord(int64_t orderedID, int questID, GLEnum::QuestProgressType progress, int missionID = 1,
                            DateTime start = NOON)
    {
        return Json::Object({{"OrderedID", orderedID},
                             {"QuestID", questID},
                             {"MissionID", missionID},
                             {"ProgressType", int(progress)},
                             {"MissionStartTime", TimeManager::DateTimeString(start)}});
    }
    static void GiveQuests(std::initializer_list<Json> records)
    {
        EditUser().ExtractUserQuestList(Json::Object({{"QuestList", Json::List(records)}}));
    }
    static void JoinGuild()
    {
        EditGuilds().ExtractMyGuildInfo(Parsed(R"({"GuildID": 5, "JoinState": 1, "MasterGuildID": -1,
                                                             "GuildMemberCount": 12, "ShrineCount": 1})"));
    }

    // Adds a timed item of this type, which has been in use since noon.
    static MutablePtr<ItemUsingData> UseItem(GLEnum::ShopItemType type, int64_t seconds)
    {
        const auto item = MakePtr<ItemUsingData>();
        item->m_ItemUsingID = int(type);
        item->m_ShopItemData = DM::Inst().GetShopItemData(type);
        item->m_StartTime = NOON;
        item->m_ReqTime = seconds;
        Holding().AddItemUsingData(item);
        return item;
    }

    // Notes the event under this name, each time that it is raised.
    template <class... Args>
    void Hear(const Event<Args...>& event, const std::string& name)
    {
        event.Add([this, name] { m_Heard += (m_Heard.empty() ? "" : " ") + name; });
    }
    std::string TakeHeard() { return std::exchange(m_Heard, ""); }

    template <class Record, class Key, class Owner>
    static std::vector<int64_t> IDs(const std::vector<Ptr<Record>>& records, Key Owner::*id)
    {
        std::vector<int64_t> ids;
        for (const Ptr<Record>& record : records)
            ids.push_back(int64_t((*record).*id));
        return ids;
    }

private:
    std::string m_Heard;
};
