#pragma once

#include "Project/Popup/Base/PanelPopupBase.h"

// A popup that slides up from below the screen.
class MovablePopupBase : public PanelPopupBase
{
public:
    static constexpr float DEFAULT_POPUP_SHOW_DURATION = 0.5f;
    static constexpr float DEFAULT_POPUP_HIDE_DURATION = 0.3f;

    void UpdatePopup() override;

protected:
    void InitVariables() override;
    void SetPopupInitPos() override;
    void BeginMotion() override;
    virtual void DoShowing(float elapsedTime);
    virtual void DoHiding(float elapsedTime);

    // How much of the animation has passed, from 0 to 1.
    float ShowProgress(float elapsedTime) const { return m_ShowDuration > 0 ? elapsedTime / m_ShowDuration : 1; }
    float HideProgress(float elapsedTime) const { return m_HideDuration > 0 ? elapsedTime / m_HideDuration : 1; }

    float m_ShowDuration = DEFAULT_POPUP_SHOW_DURATION;
    float m_HideDuration = DEFAULT_POPUP_HIDE_DURATION;
    bool m_IgnoreTimeScale = true;
    Vec2 m_ShowingStartPos;
    Vec2 m_ShowingEndPos;

private:
    double Now() const;
    // Calls `pose` with the elapsed time. Returns true when the animation has ended.
    bool Advance(float duration, void (MovablePopupBase::*pose)(float));

    double m_AnimStartTime = 0;
};
