#pragma once

#include "Project/Global/Managers/PopupManager/PopupManager.h"
#include "Project/Popup/Base/PanelPopupBase.h"
#include "Tests/Support/GameTest.h"

// Each text at and below this object lies on its paper, and clear of the others.
void ExpectTidy(SceneObject& screen);

// The game in an empty scene, for a popup on its own.
class PopupTest : public GameTest
{
protected:
    void SetUp() override { StartInEmptyScene(); }

    static PopupManager& Popups() { return PopupMgr(); }
    // Until nothing is about to open, opening or closing.
    static void Settle() { App().StepFor(0.9f); }

    template <class T>
    static Ref<T> Open(const std::function<void(T&)>& setUp = [](T&) {})
    {
        const Ref<T> popup = Popups().ShowPopup<T>();
        setUp(*popup);
        Settle();
        return popup;
    }

    // The template of a popup class that only a test knows, with this in its "Anchor_MM/Offset".
    static void DefinePopup(const std::string& className, const std::string& contents = "");
    // In the corner of the screen, where no dialog reaches.
    static void TapBeside();
    // How often this clip was played.
    static int Played(const std::string& clip);

    // Opens something in English and Korean on a wide, a squat and a long screen. Each text must lie on its paper and
    // clear of the others. With JADE_SHOTS set to a folder, a picture of each goes there.
    void ExpectTidyEverywhere(const std::string& name, const std::function<void()>& open);
};
