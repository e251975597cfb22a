#include "Engine/Core/Format.h"
#include "Project/Data/Current.h"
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
} // namespace
