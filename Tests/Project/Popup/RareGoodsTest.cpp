#include "LocalServer/Acts/Wealth.h"
#include "LocalServer/Turn.h"
#include "Tests/Support/SignedInTest.h"

namespace
{
using RareGoodsTest = SignedInTest;

// No town makes these goods. If nothing says where they come from, the player waits for them in vain.
TEST_F(RareGoodsTest, WhoLacksThemReadsWhereToFindThem)
{
    SignInAs("veteran");
    Server().WithLord(
        [](const LocalServer::Seat& seat)
        {
            seat.lord.Purse.clear();
            for (LocalServer::Slot& slot : seat.holding.Slots)
                slot.Level = 16, slot.Work = {}; // the next Mansion takes bamboo and silk
            for (auto& [id, hero] : seat.holding.Heroes)
                hero.Level = 40, hero.Experience = 0; // at this level, a drill takes a book
        });
    Restart();
    SignInAs("veteran");

    const auto tap = [this](std::initializer_list<const char*> buttons)
    {
        for (const char* button : buttons)
            Tap(button);
        return AnswerDialog();
    };
    EXPECT_THAT(tap({"Land00", "BuildItem", "CastleInfoPopup/Lack"}), testing::HasSubstr("Villages"));
    Tap("CastleInfoPopup/CloseBtn");
    EXPECT_THAT(tap({"Land09", "MenuItem01", "TrainingSelectItemUI0/Training"}), testing::HasSubstr("Bandit Camps"));
    Tap("TrainingHeroInfoPopup/CloseBtn");
    EXPECT_THAT(tap({"Land11", "MenuItem02", "Storage/Slot0", "EnchantBtn", "NormalBtn"}),
                // The special enchant also costs Sycees, and only these may be lacking.
                testing::AllOf(testing::HasSubstr("Villages"), testing::HasSubstr("Sycees")));
}

// A champion keeps the book that he finds in a camp, but a drill only takes those in the Storage.
TEST_F(RareGoodsTest, WhoHasFoundABookReadsWhereItMustGo)
{
    SignInAs("veteran");
    Server().WithLord(
        [](const LocalServer::Seat& seat)
        {
            constexpr int HAN_TIE_QI = 801, BOOK_OF_LESSONS = 1300027;
            for (auto& [id, hero] : seat.holding.Heroes)
                if (hero.HeroID == HAN_TIE_QI)
                {
                    hero.Level = 40, hero.Experience = 0;
                    hero.Items.clear();
                    LocalServer::PackItem(seat, hero, BOOK_OF_LESSONS);
                }
        });
    Restart();
    SignInAs("veteran");

    for (const char* button : {"Land09", "MenuItem01", "[Han Tie-qi]/Training"})
        Tap(button);
    EXPECT_THAT(AnswerDialog(), testing::HasSubstr("Storage"));
    for (const char* button : {"TrainingHeroInfoPopup/CloseBtn", "ButtonPanel/Hero", "[Han Tie-qi]/Portrait",
                               "LeftTab/Btn01", "Inventory/Slot0", "[To Storage]", "HeroCardProfilePopup/CloseBtn",
                               "HeroActionPopup/CloseBtn", "Land09", "MenuItem01", "[Han Tie-qi]/Training"})
        Tap(button);
    m_Player.Until("HeroTrainingPopup/DrillOK");
}
} // namespace
