#pragma once

#include "Engine/Core/Object.h"

// The functions that the PopupManager calls on a popup. Only the manager creates popups. A popup's constructor only
// sets fields.
class PopupBase : public Object
{
public:
    static constexpr std::string_view POPUP_RES_PATH = "Prefabs/Popup/";

    virtual void LoadPopup() {}
    virtual void LateLoadPopup() {}
    virtual void UpdatePopup() {}
    virtual void UpdateGUI() {}
    virtual void ClosePopup() {}
    // Closes the popup, even if `ClosePopup` would refuse or ask the player first.
    virtual void Dismiss() { ClosePopup(); }
    virtual void DestroyPopup() {}
    virtual void PausePopup(bool /*pause*/) {}
    virtual void QuitPopup() {}
    // Whether the back key and a scene change close the popup.
    virtual bool CanEscapePopup() const { return true; }
    // Whether the popup must be visible and take taps even while the scene is still faded out.
    virtual bool RisesAboveFade() const { return false; }
    // Whether analytics count the popup as a screen.
    virtual bool IsScreen() const { return true; }

protected:
    // The three steps of creating a popup, in this order. InitDefaults comes last, so that the popup's own class can
    // change what its bases have set.
    virtual void InitVariables() {}
    virtual void LoadBGPanel() {}
    virtual void InitDefaults() {}
    // Called after DestroyPopup, even if that has thrown an exception: objects left behind would cover the screen
    // forever.
    virtual void DestroyObjects() {}

private:
    friend class PopupManager;

    // How many frames ago the manager loaded the popup. The manager stops counting at 3.
    int m_Age = 0;
};
