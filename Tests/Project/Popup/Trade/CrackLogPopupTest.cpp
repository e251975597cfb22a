#include "Project/Popup/Trade/CrackLogPopup/CrackLogPopup.h"

#include "Project/Data/Edit.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/Managers/PopupManager/PopupManager.h"
#include "Tests/Support/PopupTest.h"
#include "Tests/Support/ServerTest.h"

namespace
{
struct CrackLogPopupTest : ServerTest
{
    CrackLogPopupTest()
    {
        StartInBareScene();
        OpenSession();
    }

    void Moves(std::initializer_list<std::pair<std::string, int>> holdings)
    {
        Json list = Json::List();
        for (const auto& [name, cells] : holdings)
            list.Add(Json::Object({{"TerritoryNameValue", '"' + name + '"'}, {"CrackCount", cells}}));
        const Json reply = Json::Object({{"ResCode", 0}, {"TerritoryCrackList", list}});
        Server().Spoil(HeaderIDs::TERRITORY_CRACK_LIST, Fault::Answer(reply));
    }

    // The game calls `ShowCrackLog` when the player enters a town. Returns how often it has requested the log so far.
    size_t EnterTown()
    {
        Gl().ShowCrackLog();
        WaitAnswered(1);
        return Server().Requests(HeaderIDs::TERRITORY_CRACK_LIST).size();
    }
};

using CrackLogLookTest = PopupTest;
} // namespace

TEST_F(CrackLogPopupTest, AnEarthquakeIsToldOnceAndOnlyWhenItMovedSomething)
{
    UserInfoData& user = EditUser();
    user.m_KingdomType = GLEnum::KingdomType::Real;
    EXPECT_EQ(EnterTown(), 0u) << "the one before the first visit counts as seen";
    user.m_KingdomCrackStartTime = DateTime(2024, 3, 1);
    user.m_KingdomType = GLEnum::KingdomType::Beginner;
    EXPECT_EQ(EnterTown(), 0u);

    user.m_KingdomType = GLEnum::KingdomType::Real;
    Server().Spoil(HeaderIDs::TERRITORY_CRACK_LIST, Fault::Refuse(CommonCBData::FAIL));
    EXPECT_EQ(EnterTown(), 1u);
    Moves({{"Xu", 0}});
    EXPECT_EQ(EnterTown(), 2u);
    EXPECT_FALSE(PopupMgr().HasPopup());

    Moves({{"Luoyang", 3}, {"Ye", -2}});
    EnterTown();
    m_Player.Until("ButtonUI");
    EXPECT_EQ(m_Player.Read("LogLabel"),
              "The kingdom [Luoyang] moved - 3 to west.\nThe kingdom [Ye] moved - 2 to east.");
    m_Player.Press("ButtonUI");
    App().StepFor(1);
    EXPECT_EQ(EnterTown(), 3u);
}

TEST_F(CrackLogLookTest, IsTidy)
{
    ExpectTidyEverywhere("CrackLogPopup",
                         []
                         {
                             Popups().ShowPopup<CrackLogPopup>()->m_TerritoryCrackDataList = {
                                 {"\"Luoyang\"", 3}, {"\"Ye\"", -2}, {"\"Chengdu\"", 12}};
                         });
}
