#include "Project/Global/HoldingSwitch.h"

#include "LocalServer/Turn.h"
#include "Programs/Support/Samples.h"
#include "Project/Data/Current.h"
#include "Project/Data/Kingdom/KingdomLandData.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/Managers/Scene/SceneManager.h"
#include "Project/Global/Reply.h"
#include "Project/Scenes/MapScene.h"
#include "Tests/Support/SignedInTest.h"

using GLEnum::KingdomLandType;
using GLEnum::SceneType;
using namespace HeaderIDs;

namespace
{
class HoldingSwitchTest : public SignedInTest
{
protected:
    void SetUp() override { SignInAs("veteran"); }

    static Ptr<KingdomLandData> OtherHolding(KingdomLandType kind)
    {
        for (const Ptr<KingdomLandData>& land : User().GetUserTerrKLandList(kind))
            if (!land->IsCurrentTerritory() && !land->IsPrimaryTerritory())
                return land;
        throw std::runtime_error("he has no other");
    }

    // The model, the screen and the server have him in the same holding, and nothing is under way.
    void ExpectAt(int64_t territoryID)
    {
        EXPECT_TRUE(StepUntil(
            [=]
            {
                const Ref<MapScene> map = MapScene::Current();
                return map && SceneMgr().NextSceneType() == SceneType::None && !GL::Inst().IsLoading() &&
                       map->ShowsCurrentHolding() && CurrTerritory()->m_TerritoryID == territoryID;
            }));
        EXPECT_FALSE(Covered());
        Server().WithLord([=](const LocalServer::Seat& seat) { EXPECT_EQ(seat.holding.ID, territoryID); });
    }
};

TEST_F(HoldingSwitchTest, AfterALostReplyThePlayerIsWhereTheServerHasHim)
{
    const int64_t home = User().m_PrimaryTerritoryID;
    const int64_t other = OtherHolding(KingdomLandType::Territory)->m_TerritoryID;
    Server().Spoil(TERRITORY_INFO, Fault::Drop());
    HoldingSwitch::RequestSetCurrentTerritory(other);
    AnswerDialog();
    ExpectAt(other);

    // The desertion that he was told had failed
    HttpNetMgr().TerritoryList({});
    const Ptr<KingdomLandData> land = User().GetUserTerrKLandData(other);
    Server().Spoil(KINGDOM_TERR_ABANDON, Fault::Cut());
    HttpNetMgr().KingdomTerrAbandon(land->m_Kingdom.m_KingdomID, land->m_LandIndex, Reply());
    AnswerDialog();
    ExpectAt(home);
}

TEST_F(HoldingSwitchTest, WhileTheLineIsDownEachOKAsksAgainAndFailuresAtOnceAskTogether)
{
    const int64_t other = OtherHolding(KingdomLandType::Shrine)->m_TerritoryID;
    for (int failure = 0; failure < 3; ++failure)
        Server().Spoil(TERRITORY_INFO, Fault::Drop());
    Server().Spoil(TERRITORY_LIST, Fault::Drop());
    HttpNetMgr().TerritoryList(Reply());
    HoldingSwitch::RequestSetCurrentTerritory(other);
    for (int alert = 0; alert < 3; ++alert)
    {
        ASSERT_TRUE(StepUntil([] { return PopupMgr().IsExistPopup("AlertPopup"); }));
        Settle();
        EXPECT_EQ(SceneMgr().CurrSceneType(), SceneType::TerritoryScene);
        m_Player.Back();
        Settle();
    }
    ExpectAt(other);
    EXPECT_FALSE(PopupMgr().HasPopup());
}

TEST_F(HoldingSwitchTest, TheOpenScreensShowWhatAFailedExchangeHasDone)
{
    Samples::Find("Popup/LaboratoryInfoPopup.Basic")->open();
    Server().Spoil(START_RESEARCH, Fault::Drop());
    Tap("[The Black Stone]/Research");
    AnswerDialog();
    m_Player.Until("[The Black Stone]/Cancel");
    EXPECT_FALSE(Covered());
}
} // namespace
