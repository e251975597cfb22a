// What a player owns is where he looks for it, whichever way it came or went.

#include "LocalServer/Turn.h"
#include "Programs/Support/Samples.h"
#include "Project/Popup/Screen.h"
#include "Tests/Support/SignedInTest.h"

using namespace HeaderIDs;

namespace
{
using ItemsTest = SignedInTest;
} // namespace

TEST_F(ItemsTest, WhatAPaidPackageHoldsIsSeenInTheStorage)
{
    static constexpr int BEGINNERS_PACKAGE = 501, HOARD = 2006;
    SignInAs("stocked");
    Server().WithLord([](const LocalServer::Seat& seat) { seat.lord.Purchases.Undelivered.insert(BEGINNERS_PACKAGE); });
    ASK(BuyShopHeroItem(BEGINNERS_PACKAGE, callBack));
    EXPECT_TRUE(StepUntil([] { return CurrTerritory()->GetTerritoryStorageItemCount(HOARD) == 1; }));
}

TEST_F(ItemsTest, WhatWasBrokenWithoutAReplyIsNotOfferedForBreaking)
{
    SignInAs("veteran");
    Samples::Find("Popup/HeroItemBreakPopup")->open();
    Server().Spoil(HERO_ITEM_BREAK, Fault::Drop());
    Tap("HeroItemBreakPopup/OK");
    for (const char* question : {"break", "Rare items", "connect"})
        EXPECT_THAT(AnswerDialog(), testing::HasSubstr(question));
    m_Player.UntilGone("HeroItemBreakPopup");
}
