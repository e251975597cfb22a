#pragma once

#include "Project/Popup/Base/PanelPopupBase.h"
#include "Tests/Support/GameTest.h"

// The game in a bare scene, for a popup on its own.
class PopupTest : public GameTest
{
protected:
    void SetUp() override { StartInBareScene(); }

    static PopupManager& Popups() { return PopupMgr(); }
    // The template of a popup class that only a test knows, with this in its "Anchor_MM/Offset".
    static void DefinePopup(const std::string& className, const std::string& contents = "");

    // Opens something in English and Korean on a wide, a squat and a long screen, and in the other languages on the
    // first: see ExpectTidyOn.
    void ExpectTidyEverywhere(const std::string& name, const std::function<void()>& open);
};
