#include "Engine/Core/Format.h"
#include "Project/Data/Current.h"
#include "Project/Data/Lord/LordInfoData.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/UserInfoData.h"
#include "Tests/Support/SignedInTest.h"

namespace
{
using MansionTest = SignedInTest;

TEST_F(MansionTest, ItsLordPageCountsWhatIsBuiltWhileItIsOpen)
{
    SignInAs("settled");
    Tap("Land01");
    Tap("BuildItem");
    m_Player.UntilGone("BuildingPanel");
    Tap("Land00");
    Tap("MenuItem02");
    const int64_t score = User().m_RankingPoint, prosperity = CurrTerritory()->TotalProsperity();
    m_Player.Expect("LordBlock", Format("Score {0}", score));
    Tap("CastleInfoPopup/Btn00");
    Skip(TimeSpan::FromMinutes(1));
    ASSERT_TRUE(StepUntil([=] { return CurrTerritory()->TotalProsperity() > prosperity; }));
    Tap("CastleInfoPopup/Btn02");
    m_Player.Expect("LordBlock", Format("Score {0}", score + CurrTerritory()->TotalProsperity() - prosperity));
}

TEST_F(MansionTest, ItsLordPageCountsWhoHasBeenGivenAPostMeanwhile)
{
    SignInAs("veteran");
    Tap("Land00");
    Tap("MenuItem02");
    const auto expectFree = [this](int count)
    {
        m_Player.ScrollTo("LordPage", "HoldingBlock/Left5");
        m_Player.Expect("HoldingBlock/Left5", Format("Available in this Town {0}", count));
    };
    m_Player.Until("LordBlock");
    const int free = User().m_LordInfoData->m_TerritoryHeroMovableCount;
    const Ptr<TerritoryData> town = CurrTerritory();
    EXPECT_EQ(free, std::ssize(town->GetMovableHeroDataListWithCorpsMaster(town->m_TerritoryID))) << "idle champions";
    expectFree(free);
    Tap("CastleInfoPopup/Btn01");
    m_Player.ScrollTo("CastleInfoPopup/ListUI", "[Lumber Camp]/Posted");
    Tap("[Lumber Camp]/Posted");
    m_Player.ScrollTo("HeroDeployBuildingPopup/ListUI", "[He Qu]/SelectBtn");
    Tap("[He Qu]/SelectBtn");
    // The dialog says that the hero can't take his units along.
    AnswerDialog();
    m_Player.UntilGone("HeroDeployBuildingPopup");
    Tap("CastleInfoPopup/Btn02");
    expectFree(free - 1);
}
} // namespace
