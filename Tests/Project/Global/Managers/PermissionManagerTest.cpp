#include "Project/Global/Managers/Permission/PermissionManager.h"

#include "Project/Global/Managers/PopupManager/PopupManager.h"
#include "Tests/Support/GameTest.h"
#include "Tests/Support/ScriptedServices.h"

namespace
{
struct PermissionManagerTest : GameTest
{
    PermissionManagerTest() { StartInBareScene(); }

    // Checks the permissions. Returns whether the notice was shown, after closing it.
    bool Check()
    {
        m_GoesOn = false;
        const Ref<PermissionManager> manager = App().Root().CreateChild("Rights")->Add<PermissionManager>();
        manager->m_Permissions.push_back({"CAMERA", false});
        manager->CheckPermissions([this] { m_GoesOn = true; });
        App().StepFor(1);
        if (!PopupMgr().IsExistPopup("AccessConfirmPopup"))
            return false;
        EXPECT_FALSE(m_GoesOn);
        m_Player.Press("CloseBtn");
        App().StepFor(1);
        return true;
    }

    bool m_GoesOn = false;
};
} // namespace

TEST_F(PermissionManagerTest, AnOldSystemShowsTheNoticeOnce)
{
    App().Device().systemText = "API-22";
    for (const bool isFirst : {true, false})
    {
        EXPECT_EQ(Check(), isFirst);
        EXPECT_TRUE(m_GoesOn);
    }
}

TEST_F(PermissionManagerTest, ANewSystemAsksForWhatIsMissingAndARefusalEndsTheGame)
{
    App().Device().systemText = "API-23";
    ScriptedPermissions& rights = InstallService<ScriptedPermissions>();
    EXPECT_FALSE(Check());
    EXPECT_TRUE(m_GoesOn);

    rights.denied = {"CAMERA"};
    EXPECT_FALSE(Check()) << "the game goes on without it";
    EXPECT_TRUE(m_GoesOn);

    rights.denied = {"WRITE_EXTERNAL_STORAGE"};
    rights.refusals = {{"CAMERA"}, rights.denied};
    for (const bool isGranted : {true, false})
    {
        EXPECT_TRUE(Check());
        EXPECT_EQ(m_GoesOn, isGranted);
        EXPECT_EQ(App().HasQuit(), !isGranted);
    }
}
