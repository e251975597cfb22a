// Tests of events that fall due between requests.

#include "LocalServer/Realm/Settling.h"
#include "LocalServer/Formulas/Society.h"
#include "Tests/Support/RealmTest.h"

using namespace testing;

namespace LocalServer
{
namespace
{
using SettlingTest = RealmTest;

// Faulty events for the tests. The event of the lord "Trap" throws an exception. The event of the lord "Echo" is due
// again and again. The lord "Riddle" has no event, but causes an exception while the events are collected.
const Settling ODD_LORDS(
    [](const Moment& moment, Agenda& agenda)
    {
        if (Lord* lord = LordNamed(moment, "Trap"))
            agenda.Add(lord->LastLogin, lord->ID,
                       [lord](const Moment&)
                       {
                           lord->Name = "Half done";
                           throw std::out_of_range("it stumbled");
                       });
        if (const Lord* lord = LordNamed(moment, "Echo"))
            agenda.Add(lord->LastLogin, lord->ID, [](const Moment&) {});
        if (LordNamed(moment, "Riddle"))
            throw std::out_of_range("a riddle");
    });

TEST_F(SettlingTest, WhatFailsAsItFallsDueLeavesNothingAndHoldsUpNobody)
{
    int64_t lostID = NONE;
    Begin("settled");
    With(
        [&](const Seat& seat)
        {
            ASSERT_EQ(Send(seat, Action::Attack, {103, 38}, {203, 201}), 0);
            March& march = seat.realm.Marches.begin()->second;
            march.HomeID = lostID = seat.NewID();
            Other(seat, "Lady Mei").lord.Name = "Trap";
        });
    Skip(TimeSpan::FromHours(1));
    With(
        [&](const Seat& seat)
        {
            EXPECT_TRUE(LordNamed(seat, "Trap"));
            EXPECT_THAT(seat.realm.Marches, IsEmpty());
            EXPECT_EQ(HeroOf(seat, 203).Post.Kind, PostKind::Idle);
        });
    EXPECT_THAT(TakeErrors(), UnorderedElementsAre(HasSubstr("it stumbled"), HasSubstr(std::to_string(lostID))));
    Restart();
    LogInAsGuest();
}

TEST_F(SettlingTest, ADamagedRecordKeepsNobodyOutAndHoldsUpNoOtherFamily)
{
    int64_t lostID = NONE;
    Begin("settled");
    With(
        [&](const Seat& seat)
        {
            ASSERT_EQ(Send(seat, Action::Attack, {103, 38}, {203, 201}), 0);
            Other(seat, "Lady Mei").lord.Name = "Riddle";
        });
    Skip(TimeSpan::FromHours(1));
    With([](const Seat& seat) { EXPECT_THAT(seat.realm.Marches, IsEmpty()); });
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("a riddle")));

    With(
        [&](const Seat& seat)
        {
            seat.realm.Personas[seat.lord.ID].LastVisit = {};
            seat.holding.Shield = {};
            Lord& neighbor = *LordNamed(seat, "Riddle");
            neighbor.Name = "Lady Mei";
            neighbor.PrimaryID = lostID = seat.NewID();
        });
    TakeErrors();
    LogInAsGuest();
    With([](const Seat& seat) { EXPECT_EQ(seat.lord.LastLogin, seat.now); });
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr(std::to_string(lostID))));
}

TEST_F(SettlingTest, AWrongTimeBringsNoEndlessPast)
{
    Begin("settled");
    With(
        [](const Seat& seat)
        {
            Other(seat, "Lady Mei").lord.Name = "Echo";
            seat.realm.Midnight = DateTime(1, 1, 2);
        });
    With([](const Seat& seat) { EXPECT_GT(seat.realm.Midnight, seat.now); });
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("again and again")));
}

TEST_F(SettlingTest, AMidnightThatFailsIsNotTheLast)
{
    Begin("settled");
    const auto afterANight = [&](const std::function<void(const Seat&, Hero&)>& act)
    {
        Skip(TimeSpan::FromDays(1));
        With([&](const Seat& seat) { act(seat, seat.holding.Heroes.begin()->second); });
    };
    int64_t oddID = NONE;
    With(
        [&](const Seat& seat)
        {
            seat.holding.Heroes.begin()->second.HitPoints = 1;
            oddID = seat.NewID();
            seat.holding.Heroes[oddID] = {.ID = oddID, .HeroID = 99'999, .HitPoints = 1};
        });
    afterANight(
        [&](const Seat& seat, const Hero& hurt)
        {
            EXPECT_EQ(hurt.HitPoints, 1);
            seat.holding.Heroes.erase(oddID);
        });
    EXPECT_THAT(TakeErrors(), Contains(HasSubstr("is left out")).Times(1));
    afterANight([](const Seat&, const Hero& hurt) { EXPECT_GT(hurt.HitPoints, 1); });
}
} // namespace
} // namespace LocalServer
