#include "Project/Scenes/KingdomScene/KingdomScene.h"
#include "LocalServer/Acts/Lords.h"
#include "LocalServer/Formulas/Society.h"
#include "LocalServer/Realm/Map.h"
#include "LocalServer/Turn.h"
#include "Project/Data/Current.h"
#include "Project/Data/Edit.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/UserInfoData.h"
#include "Tests/Support/SignedInTest.h"

namespace
{
class KingdomSceneTest : public SignedInTest
{
};

TEST_F(KingdomSceneTest, AMapThatStaysOpenShowsThatAPalaceHasFallen)
{
    SignInAs("veteran");
    KingdomScene::GoKingdomScene(0, 0, GLEnum::KingdomLandIndex::Land00, true);
    m_Player.Expect("KingdomLandInfoPopup/Lord", "Murong Ba");
    Server().WithLord([](const LocalServer::Seat& seat)
                      { GiveUp(seat, *LandAt(seat, {User().m_CurrKingdomID, 0}).holding); });
    Skip(TimeSpan::FromMinutes(10));
    m_Player.Expect("KingdomLandInfoPopup/Lord", "None");
}

TEST_F(KingdomSceneTest, APalaceThatChangesHandsWhileItIsShownKeepsNothingOfTheFormerLord)
{
    SignInAs("veteran");
    KingdomScene::GoKingdomScene(0, 0, GLEnum::KingdomLandIndex::Land00, true);
    for (const char* path : {"KingdomLandInfoPopup/FamilyReq", "AlertPopup/Btn00"})
        Tap(path);
    m_Player.Until("KingdomLandInfoPopup/FamilyWait");
    for (const char* sign : {"NoticeUI", "HellgateSprite"})
        EXPECT_TRUE(m_Player.Find("Land00")->Find(sign)->IsActive()) << sign;
    Server().WithLord(
        [](const LocalServer::Seat& seat)
        {
            const LocalServer::Land palace = LandAt(seat, {User().m_CurrKingdomID, 0});
            const std::string name = palace.holding->NameValue;
            GiveUp(seat, *palace.holding);
            FoundHolding(seat, *LordNamed(seat, "Dugu Xin"), palace.type, palace.place, name);
        });
    Skip(TimeSpan::FromMinutes(10));
    m_Player.Expect("KingdomLandInfoPopup/Lord", "Dugu Xin");
    m_Player.Until("KingdomLandInfoPopup/FamilyReq");
    for (const char* sign : {"NoticeUI", "HellgateSprite"})
        EXPECT_FALSE(m_Player.Find("Land00")->Find(sign)->IsActive()) << sign;
}

TEST_F(KingdomSceneTest, ATapOnThePhantomManorIsATapOnItsPalace)
{
    SignInAs("veteran");
    KingdomScene::GoKingdomScene(0, 3, GLEnum::KingdomLandIndex::Land00);
    Tap("Land00/HellgateSprite");
    m_Player.Expect("KingdomLandInfoPopup/Addr", "Address : 0, 3, 0");
}

TEST_F(KingdomSceneTest, WhoHasAllTownsThatHeCanHoldIsSentToStudyOnlyWhileAnArtBringsAnother)
{
    using enum GLEnum::TechnologyType;
    SignInAs("veteran");
    const auto settle = [this]
    {
        KingdomScene::GoKingdomScene(0, 3, GLEnum::KingdomLandIndex::Land09, true);
        Tap("KingdomLandInfoPopup/Settlement");
        return AnswerDialog();
    };
    EXPECT_THAT(settle(), testing::HasSubstr("Town Limit - number of towns you can occupy 3"));
    Edit(CurrTerritory())->SetTechnologyLevel(int(AppliedMath), 0);
    EXPECT_THAT(settle(), testing::HasSubstr("if you research"));
}
} // namespace
