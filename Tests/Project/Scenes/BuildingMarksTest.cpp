// Tests of the marks over buildings. A mark tells the player that there is something new or something to do in the
// building. Marks must appear and disappear even while the player does nothing.

#include "LocalServer/Acts/Wealth.h"
#include "LocalServer/Realm/Exploring.h"
#include "Programs/Support/Samples.h"
#include "Project/Data/Current.h"
#include "Project/Data/Manage/ManageInfoData.h"
#include "Project/Data/Territory/Tasks.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Popup/Equipment/ItemActions.h"
#include "Tests/Support/SignedInTest.h"

using GLEnum::BuildingType;
using LocalServer::Seat;

namespace
{
class BuildingMarksTest : public SignedInTest
{
protected:
    static std::string MarkOf(BuildingType building)
    {
        return NameOf(CurrTerritory()->GetLandData(building)->m_LandIndex) + "/PopInfoUI";
    }
};
} // namespace

TEST_F(BuildingMarksTest, TheStorageIsMarkedWhenAnItemComesInByAQuestOrOutOfAChest)
{
    constexpr int CHEST = 2301, SWORD = 1010;
    SignInAs("stocked");
    const std::string mark = MarkOf(BuildingType::Warehouse);
    const auto see = [&]
    {
        CurrTerritory()->SetLookHeroItemStorage();
        CurrTerritory()->SendLookedItemGainedIDListData();
        m_Player.UntilGone(mark);
    };
    see();
    Server().WithLord([](const Seat& seat) { GrantItem(seat, SWORD); });
    ASK(QuestProgressEnd(1, callBack));
    m_Player.Until(mark);

    see();
    for (const auto& item : CurrTerritory()->GetTerritoryStorageItemDataList(nullptr))
        if (item->m_ItemGainedData->m_ItemID == CHEST)
            ItemActions::Use({item->m_ItemGainedData->m_HeroItemData, item, {}}, {});
    m_Player.Until(mark);
}

TEST_F(BuildingMarksTest, TheManorIsMarkedWhenItsRestEnds)
{
    SignInAs("veteran");
    Samples::EnterShrine();
    const std::string mark = MarkOf(BuildingType::HellGate);
    m_Player.Until(mark);
    const int64_t rest = Tuning().m_ShrineExpInterval;
    Server().WithLord([=](const Seat& shrine) { PartyOf(shrine).EndTime = shrine.now.AddSeconds(60 - double(rest)); });
    ASK(ShrineExplorationList(callBack));
    m_Player.UntilGone(mark);
    Skip(TimeSpan::FromMinutes(1));
    m_Player.Until(mark);
}
