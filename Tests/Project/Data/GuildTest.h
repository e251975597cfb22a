#pragma once
// What the tests of guilds, families and shrines share: lord 1 in his capital at noon, and small tables.

#include "Project/Data/Guild/GuildCodeData.h"
#include "Project/Data/Guild/GuildData.h"
#include "Project/Data/Guild/MyGuildData.h"
#include "Project/Data/Kingdom/KingdomLandData.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/Managers/Time/TimeManager.h"
#include "Tests/Project/Data/DataTest.h"
#include "Tests/Support/RequestTest.h"

class GuildTest : public RequestTest
{
protected:
    struct Tables : DataTest
    {
        using DataTest::IDs;
        using DataTest::Load;
    };

    // Buildings 1 and 2 are passive, 3 and 4 active, 5 a shrine.
    static constexpr int HALL = 1, FORGE = 2, SCHOOL = 3, STABLE = 4, SHRINE = 5;

    GuildTest();

    static GuildData& Guilds() { return DM::Inst().GuildData(); }
    static MyGuildData& Guild() { return *Guilds().MyGuild(); }
    static UserInfoData& Lord() { return *DM::Inst().UserInfoData(); }
    static TerritoryData& Holding() { return *Lord().CurrTerritoryData(); }

    static DateTime Noon() { return DateTime(2026, 1, 1, 12); }
    static void SetClock(double secondsAfterNoon) { TimeMgr().SetServerTime(Noon().AddSeconds(secondsAfterNoon)); }
    // The lord is a member of guild 7, whose master is lord 2. These keys take the place of its own.
    static void Join(std::string_view keys = "{}");
    static void Build(std::string_view lists) { Guilds().ExtractGuildBuildingData(Parsed(lists)); }

    // The guild's events since the last time, by name and in their order.
    std::string Heard() { return std::exchange(m_Heard, ""); }

    // A land on the map, of lord 9 "Mei" in guild 7.
    const Ptr<KingdomLandData> m_Land = MakePtr<KingdomLandData>();

private:
    std::string m_Heard;
};
