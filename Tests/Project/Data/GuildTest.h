#pragma once
// The base class for the tests of guilds, families and shrines.

#include "Project/Data/Edit.h"
#include "Project/Data/Guild/GuildCodeData.h"
#include "Project/Data/Guild/GuildData.h"
#include "Project/Data/Guild/MyGuildData.h"
#include "Project/Data/Kingdom/KingdomLandData.h"
#include "Project/Global/Managers/Time/TimeManager.h"
#include "Tests/Support/HoldingTest.h"

class GuildTest : public HoldingTest
{
protected:
    // Buildings 1 and 2 are passive, 3 and 4 active, 5 a shrine.
    static constexpr int HALL = 1, FORGE = 2, SCHOOL = 3, STABLE = 4, SHRINE = 5;

    GuildTest();

    static MyGuildData& Guild() { return *Edit(Guilds().MyGuild()); }

    static void SetClock(double secondsAfterNoon) { TimeMgr().SetServerTime(NOON.AddSeconds(secondsAfterNoon)); }
    // Makes the lord a member of guild 7, whose master is lord 2. `keys` is a JSON object with values to change in the
    // guild.
    static void Join(std::string_view keys = "{}");
    static void Build(std::string_view lists) { EditGuilds().ExtractGuildBuildingData(Parsed(lists)); }

    // The guild's events since the last call, by name and in their order.
    std::string Heard() { return std::exchange(m_Heard, ""); }

    template <class Record, class Field>
    static std::vector<int> Each(const std::vector<Ptr<Record>>& records, Field field)
    {
        std::vector<int> values;
        for (const Ptr<Record>& record : records)
            values.push_back(int((*record).*field));
        return values;
    }

    // A land on the map. It belongs to lord 9, "Mei", who is in guild 7.
    const MutablePtr<KingdomLandData> m_Land = MakePtr<KingdomLandData>();

private:
    std::string m_Heard;
};
