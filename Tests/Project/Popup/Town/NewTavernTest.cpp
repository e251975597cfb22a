#include "LocalServer/Turn.h"
#include "Project/Data/Current.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Global/HoldingSwitch.h"
#include "Project/Popup/Town/TempleInfoPopup/TempleInfoPopup.h"
#include "Tests/Support/SignedInTest.h"

using GLEnum::BuildingType;

namespace
{
using NewTavernTest = SignedInTest;

TEST_F(NewTavernTest, InASecondTownItHasVisitorsAtOnce)
{
    SignInAs("veteran");
    const auto lookForVisitors = [&]
    {
        Open<TempleInfoPopup>(
            [](TempleInfoPopup& popup)
            {
                popup.m_SelectedLandData = CurrTerritory()->GetLandData(BuildingType::Temple);
                popup.SetActiveTab(int(TempleInfoPopup::Tab::Employ));
            });
        m_Player.Until("HeroItemUI0");
    };
    // From now on the next ones are hours away.
    lookForVisitors();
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
    HoldingSwitch::RequestSetCurrentTerritory(townID);
    ASSERT_TRUE(StepUntil([&] { return HoldingSwitch::IsMapAtRest() && CurrTerritory()->m_TerritoryID == townID; }));
    lookForVisitors();
}
} // namespace
