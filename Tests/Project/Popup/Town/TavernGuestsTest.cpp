#include "LocalServer/Acts/Heroes.h"
#include "LocalServer/Formulas/Economy.h"
#include "LocalServer/Turn.h"
#include "Project/Data/Current.h"
#include "Project/Data/Edit.h"
#include "Project/Data/Territory/Tasks.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Global/HoldingSwitch.h"
#include "Project/Popup/Town/TempleInfoPopup/TempleInfoPopup.h"
#include "Tests/Support/SignedInTest.h"

using GLEnum::BuildingType;

namespace
{
struct TavernGuestsTest : SignedInTest
{
    static void OpenTavern()
    {
        Open<TempleInfoPopup>(
            [](TempleInfoPopup& popup)
            {
                popup.m_SelectedLandData = CurrTerritory()->GetLandData(BuildingType::Temple);
                popup.SetActiveTab(int(TempleInfoPopup::Tab::Employ));
            });
    }

    void OpenGuestList()
    {
        OpenTavern();
        m_Player.Until("HeroItemUI0");
    }

    // Hires heroes up to the limit, but not this one.
    void FillHouseWithout(int guestID)
    {
        Server().WithLord(
            [guestID](const LocalServer::Seat& seat)
            {
                for (const auto& [id, row] : seat.book.heroes)
                    if (id != guestID && !HasHired(seat, id) && HiredCount(seat) < HiringLimit(seat))
                        Hire(seat, id);
            });
        ASK(TerritoryHeroList(callBack));
    }

    void GoTo(int64_t townID)
    {
        HoldingSwitch::RequestSetCurrentTerritory(townID);
        ASSERT_TRUE(
            StepUntil([&] { return HoldingSwitch::IsMapAtRest() && CurrTerritory()->m_TerritoryID == townID; }));
    }
};

TEST_F(TavernGuestsTest, ANewTavernInASecondTownHasThemAtOnce)
{
    SignInAs("veteran");
    // Guests come to the first town. The second town must then get its own guests without a wait.
    OpenGuestList();
    int64_t townID = 0;
    Server().WithLord(
        [&](const LocalServer::Seat& seat)
        {
            for (LocalServer::Holding* town : seat.realm.HoldingsOf(seat.lord))
                if (town->IsTown() && !town->SlotOf(BuildingType::Temple))
                {
                    const auto slot = std::ranges::find(town->Slots, BuildingType::None, &LocalServer::Slot::Building);
                    slot->Building = BuildingType::Temple;
                    slot->Level = 1;
                    townID = town->ID;
                }
        });
    GoTo(townID);
    OpenGuestList();
}

TEST_F(TavernGuestsTest, ThePriceForOthersIsShownOnceTheNextAreThere)
{
    SignInAs("settled");
    Server().ForgetRequests();
    Server().Spoil(HeaderIDs::TEMPLE_HERO_LIST, Fault::Hold(), 2);
    OpenTavern();
    for (const size_t time : {1, 2})
    {
        ASSERT_TRUE(Arrived(HeaderIDs::TEMPLE_HERO_LIST, time));
        EXPECT_EQ(m_Player.Read("UpdateListBtn/PriceLabel"), "") << time;
        Server().Release();
        m_Player.Until("HeroItemUI0");
        EXPECT_GT(std::stoi(m_Player.Read("UpdateListBtn/PriceLabel")), 0);
        Skip(TimeSpan::FromSeconds(double(CurrTerritory()->TempleHeroRemainingSeconds())));
    }
}

TEST_F(TavernGuestsTest, WhoComesFromATavernFindsThatOfTheNextTownMarkedForItsOwnVisitors)
{
    SignInAs("veteran");
    OpenGuestList();
    int64_t townID = 0;
    Server().WithLord(
        [&](const LocalServer::Seat& seat)
        {
            for (const LocalServer::Holding* town : seat.realm.HoldingsOf(seat.lord))
                if (town != &seat.holding && town->SlotOf(BuildingType::Temple))
                    townID = town->ID;
        });
    GoTo(townID);
    m_Player.Until(NameOf(CurrTerritory()->GetLandData(BuildingType::Temple)->m_LandIndex) + "/PopInfoUI");
}

TEST_F(TavernGuestsTest, WhoHasNoRoomForAGuestIsSentToStudyOnlyWhileAnArtMakesRoom)
{
    static constexpr int GUEST = 102;
    SignInAs("veteran");
    InviteToTavern({GUEST});
    FillHouseWithout(GUEST);
    ASK(TerritoryInfo(callBack));
    OpenGuestList();
    const auto hire = [this]
    {
        Tap("HeroItemUI0/HireBtn");
        return AnswerDialog();
    };
    EXPECT_THAT(hire(), testing::HasSubstr("number of champions you can hire 45"));
    Edit(CurrTerritory())->SetTechnologyLevel(int(GLEnum::TechnologyType::MagicalPowers), 0);
    EXPECT_THAT(hire(), testing::HasSubstr("by studying"));
}

TEST_F(TavernGuestsTest, ARareGuestWithoutARoomOnlyJoinsTheCollection)
{
    constexpr int RARE_GUEST = 503;
    SignInAs("settled");
    FillHouseWithout(RARE_GUEST);
    InviteToTavern({RARE_GUEST});
    OpenGuestList();
    Tap("HeroItemUI0/CollectBtn");
    m_Player.Expect("FacebookSharePopup/MainLine", "to your collection");
}

TEST_F(TavernGuestsTest, NobodyPaysForAnotherGuestWhileAllWhoCouldComeServeHimOrAreThere)
{
    // These five are all guests with two stars. One serves in another town, and three have just been hired.
    constexpr int IN_ANOTHER_TOWN = 201, HIRED[] = {202, 204, 205}, LAST = 206;
    SignInAs("veteran");
    Server().WithLord(
        [&](const LocalServer::Seat& seat)
        {
            for (const int heroID : HIRED)
                Hire(seat, heroID);
        });
    ASK(TerritoryHeroList(callBack));
    InviteToTavern({IN_ANOTHER_TOWN});
    OpenGuestList();
    Tap("HeroItemUI0/ChangeBtn");
    EXPECT_THAT(AnswerDialog(false), testing::HasSubstr("same star"));

    InviteToTavern({IN_ANOTHER_TOWN, LAST});
    ASK(TempleHeroList(callBack));
    Tap("HeroItemUI0/ChangeBtn");
    EXPECT_EQ(AnswerDialog(), "Everyone who could come instead already serves you.");
}
} // namespace
