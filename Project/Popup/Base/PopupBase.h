#pragma once

#include "Engine/Core/Object.h"

// What the PopupManager asks of a popup. Only the manager makes one: the constructor does nothing but set fields.
class PopupBase : public Object
{
public:
    static constexpr std::string_view POPUP_RES_PATH = "Prefabs/Popup/";

    virtual void LoadPopup() {}
    virtual void LateLoadPopup() {}
    virtual void UpdatePopup() {}
    virtual void UpdateGUI() {}
    virtual void ClosePopup() {}
    // The scene changes: even a popup that would refuse to close, or ask first, goes without a word.
    virtual void Dismiss() { ClosePopup(); }
    virtual void DestroyPopup() {}
    virtual void PausePopup(bool /*pause*/) {}
    virtual void QuitPopup() {}
    // Whether the back key and a scene change close it.
    virtual bool CanEscapePopup() const { return true; }
    // Whether it must be seen and reached also while a scene has not faded in.
    virtual bool RisesAboveFade() const { return false; }
    // Whether analytics count it as a screen.
    virtual bool IsScreen() const { return true; }

protected:
    // The three steps of making a popup, in this order: the last word has the class's own defaults.
    virtual void InitVariables() {}
    virtual void LoadBGPanel() {}
    virtual void InitDefaults() {}
    // After DestroyPopup, also when that threw: what stayed behind would cover the screen for good.
    virtual void DestroyObjects() {}

private:
    friend class PopupManager;

    // The manager's steps since the one that loaded it.
    int m_Age = 0;
};
