#pragma once

#include "Project/Popup/Base/PanelPopupBase.h"
#include "Tests/Support/GameTest.h"

// The game in a bare scene, for a popup on its own.
class PopupTest : public GameTest
{
protected:
    void SetUp() override { StartInBareScene(); }

    static PopupManager& Popups() { return PopupMgr(); }
    // Defines the template of a popup class that exists only in a test, with `contents` in its "Anchor_MM/Offset".
    static void DefinePopup(const std::string& className, const std::string& contents = "");

    // Calls `ExpectTidyOn` with `open`: in English and Korean for three screen widths, in other languages for one.
    void ExpectTidyEverywhere(const std::string& name, const std::function<void()>& open);
};
