#pragma once
// The fixture for tests of maps and marches. Lord 7 is in his town 70, which lies on land 5 of kingdom 300 in world 1.
// The test writes the server's replies itself.

#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/Edit.h"
#include "Project/Data/Hero/TerritoryHeroData.h"
#include "Project/Data/Kingdom/KingdomData.h"
#include "Project/Data/March/ActionData.h"
#include "Project/Data/March/KingdomActionData.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/Managers/Time/TimeManager.h"
#include "Tests/Support/GameTables.h"
#include "Tests/Support/RequestTest.h"

class MapTest : public RequestTest
{
protected:
    using Index = GLEnum::KingdomLandIndex;
    using LandType = GLEnum::KingdomLandType;
    using ActionType = GLEnum::KingdomActionType;

    static inline const DateTime NOON{2030, 5, 1, 12};

    MapTest()
    {
        LoadGameTables({CodeTable::Format, CodeTable::ArmUnit, CodeTable::Hero, CodeTable::ManageInfo});
        TimeMgr().SetServerTime(NOON);
        m_Town->m_TerritoryID = 70;
        m_Town->m_WorldID = m_Town->m_WorldAddress = 1;
        m_Town->m_KingdomID = 300;
        m_Town->m_KingdomAddress = 3;
        m_Town->m_KingdomLandID = Index::Land05;
        m_Town->m_ResStorageCount = 1e6;
        EditUser().m_UserID = 7;
        EditUser().m_PrimaryTerritoryID = 70;
        EditUser().m_DistanceScaleRate = 1;
        EditUser().AddTerritoryData(m_Town);
        EditUser().SetCurrTerritoryID(70);
    }

    static KingdomActionData& Marches() { return EditMarches(); }

    static Json With(Json object, std::string_view changes)
    {
        object.Merge(Parsed(changes));
        return object;
    }

    // An attack that left the town at noon for land 9 of its kingdom, and takes a minute.
    static Json March(int64_t id, std::string_view changes = "{}")
    {
        Json march = Parsed(R"({"ActionType": 0, "ActionFlag": 1, "SubActionID": -1, "StartTime": "2030-05-01 12:00:00",
            "ReqTime": 60, "S_WorldID": 1, "S_KingdomID": 300, "S_KingdomLandID": 5, "S_UserID": 7, "S_TerritoryID": 70,
            "T_WorldID": 1, "T_KingdomID": 300, "T_KingdomLandID": 9, "T_UserID": 8, "T_TerritoryID": 80})");
        march["ActionID"] = id;
        return With(march, changes);
    }

    static Json MarchLists(const std::vector<Json>& own, const std::vector<Json>& enemies = {})
    {
        Json lists = Json::Object({{"ActionList", own}, {"ActionEnemyList", enemies}});
        for (const Json& march : own)
            lists["ActionIDList"].Add(march["ActionID"]);
        for (const Json& march : enemies)
            lists["EnemyActionIDList"].Add(march["ActionID"]);
        return lists;
    }

    static std::vector<int64_t> IDs(const KingdomActionData::Marches& marches)
    {
        std::vector<int64_t> ids;
        for (const Ptr<ActionData>& march : marches)
            ids.push_back(march->m_ActionID);
        return ids;
    }

    // In the game's hero table, hero 101 has a speed of 14 and eats 3 food.
    static MutablePtr<TerritoryHeroData> Hero(int64_t hiredID)
    {
        return MakePtr<TerritoryHeroData>(hiredID, 7, *DM::Inst().GetHeroUnitData(101), 70,
                                          GLEnum::HeroSectionType::None, NOON, false, false);
    }

    // Updates the marches and the kingdom for this many seconds, as the scene of a map does.
    static void Watch(float seconds)
    {
        for (; seconds > 0; seconds -= 0.25f)
        {
            Marches().Update();
            if (const Ptr<KingdomData> kingdom = User().CurrKingdomData())
                kingdom->Update();
            WaitAnswered(0.25f);
        }
    }

    size_t Asked(int headerID) { return Server().Requests(headerID).size(); }

    MutablePtr<TerritoryData> m_Town = MakePtr<TerritoryData>();
};
