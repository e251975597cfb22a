#include "Project/Data/DM.h"
#include "Project/Data/Edit.h"
#include "Project/Data/GLEnum.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Data/Manage/ManageInfoData.h"
#include "Project/Effect/BackShineEffect.h"
#include "Project/Global/InAppLink.h"
#include "Project/Global/Managers/Effect/EffectManager.h"
#include "Project/Global/Managers/PopupManager/PopupManager.h"
#include "Project/Global/Managers/Scene/SceneManager.h"
#include "Tests/Support/ScriptedServices.h"
#include "Tests/Support/ServerTest.h"

using namespace GLEnum;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

namespace
{
struct DialogsTest : ServerTest
{
    DialogsTest() { StartInBareScene(); }

    // Presses this button of the open dialog, and returns what the dialog showed before.
    std::string ReadAndPress(const char* button)
    {
        m_Player.Until(button);
        const std::string shown = m_Player.Tree();
        m_Player.Press(button);
        App().StepFor(0.5f);
        return shown;
    }

    static size_t Live(EffectType type) { return EffectMgr().Effects(type).size(); }
};
} // namespace

TEST_F(DialogsTest, TheBackKeyClosesAPopupOrAsksWhetherToQuit)
{
    ScriptedAdverts& adverts = InstallService<ScriptedAdverts>();
    Gl().InitAfterManagers();
    adverts.calls.clear();
    Gl().ShowLoadingPopup();
    Gl().ShowLoadingPopup("Again");
    App().StepFor(1);
    m_Player.Back();
    App().StepFor(1);
    EXPECT_EQ(PopupMgr().GetPopupCount(), 1) << "one cover, which can't be escaped";
    Gl().HideLoadingPopup();
    App().StepFor(1);

    m_Player.Back();
    EXPECT_THAT(ReadAndPress("Btn01"), HasSubstr("Exit Game"));
    EXPECT_FALSE(App().HasQuit());
    EXPECT_THAT(adverts.calls, ElementsAre("ShowBanner", "HideBanner"));
    m_Player.Back();
    ReadAndPress("Btn00");
    EXPECT_TRUE(App().HasQuit());
}

TEST_F(DialogsTest, OnlyATestServerShowsTheCode)
{
    for (const int serverID : {98, 99})
    {
        Gateway().SetServerID(serverID);
        Gl().ShowAlertPopup(Message::LackElementTitle, "No", 42, {});
        EXPECT_EQ(ReadAndPress("Btn00").find("No(42)") != std::string::npos, serverID == 99);
    }
}

TEST_F(DialogsTest, FinishingAtOnceNeverCostsLessThanNothing)
{
    OpenSession();
    ASK(CodeDataHashList(callBack));
    ASK(ManageInfoCodeData(callBack, false));
    Edit(DM::Inst().ManageData())->m_TaskSecondsPerDiamond = 60;
    for (const auto& [seconds, discount, price] :
         {std::tuple(3600, 0, "61"), {3599, 10, "50"}, {59, 5, "0"}, {0, 0, "0"}})
    {
        Gl().ShowImmediateTaskConfirmPopup(seconds, discount, {});
        EXPECT_THAT(ReadAndPress("Btn01"), HasSubstr(std::string("using ") + price + " Sycees"));
    }
}

TEST_F(DialogsTest, AShortageLeadsToItsTabOfTheShopOnYes)
{
    std::vector<ShopItemTabType> tabs;
    Gl().OnScreenAsked.Add([&](const InAppLink& link) { tabs.push_back(link.tab); });
    for (const char* button : {"Btn01", "Btn00"})
    {
        Gl().ShowLackDiamondConfirmPopup();
        ReadAndPress(button);
        Gl().ShowExceedLineCountConfirmPopup(Message::LackElementTitle, Message::LackElementTitle);
        ReadAndPress(button);
    }
    EXPECT_THAT(tabs, ElementsAre(ShopItemTabType::Cash, ShopItemTabType::Buff));
}

TEST_F(DialogsTest, ANewToastReplacesTheOldAndAllEffectsEndByThemselves)
{
    Gl().ShowInstantMessage("Old news");
    App().StepFor(0.3f);
    Gl().ShowInstantMessage(Message::BuildingComplete, "Farm");
    Gl().ShowDiaConsumeEffect({0, -200}, 1200);
    EffectMgr().ShowCommonEffectAtEffectPosition(CommmonPopupEffectType::Build);
    EffectMgr().ShowHeroExploreAtEffectPosition();
    App().StepFor(0.4f);
    EXPECT_THAT(m_Player.Tree(), testing::AllOf(HasSubstr("'Farm'"), HasSubstr("-1,200"), HasSubstr("Effect_Build"),
                                                HasSubstr("Effect_Explore"), Not(HasSubstr("Old news"))));
    App().StepFor(2);
    EXPECT_EQ(Gl().GameUIRootObj()->Find("MainEffectPanel")->ChildCount(), 0u);
}

TEST_F(DialogsTest, AnEffectWaitsInGameTimeAndGoesWithItsParentOrTheScene)
{
    const Ref<SceneObject> stays = Gl().GameUIRootObj()->CreateChild("Stays");
    const Ref<SceneObject> goes = Gl().GameUIRootObj()->CreateChild("Goes");
    for (const Ref<SceneObject>& parent : {stays, goes})
        EffectMgr().ShowEffect<BackShineEffect>(
            parent, [](BackShineEffect&) {}, 0.5f);
    App().Time().SetScale(0);
    App().StepFor(1);
    EXPECT_EQ(Live(EffectType::BackShineEffect), 0u);

    Destroy(goes);
    App().Time().SetScale(1);
    Gl().ShowNoResCodeAlertPopup();
    App().StepFor(1);
    EXPECT_EQ(Live(EffectType::BackShineEffect), 1u);
    SceneMgr().CurrScene()->LaunchNextScene(SceneType::KingdomScene, true);
    EXPECT_EQ(stays->ChildCount(), 0u);
    ASSERT_TRUE(StepUntilScene(SceneType::KingdomScene));
    EXPECT_FALSE(PopupMgr().HasPopup());
}
