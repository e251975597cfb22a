#pragma once

#include "Engine/Core/DateTime.h"
#include "Project/Popup/Base/FramePopupBase.h"

class Slider;
class TextInput;

// Asks for a whole number in a range, with a slider and an input field. The caller sets the public members right after
// it has opened the popup. OK does nothing if the number is still the initial one.
class InputProgressPopup : public MiniFramePopupBase
{
public:
    static constexpr float POPUP_WIDTH = 620;
    static constexpr float POPUP_HEIGHT = 460;

    // Called once, after the popup was hidden. The first argument is whether the player chose OK, the second is the
    // last value.
    Handler<bool, int> m_InputEndingCallBack;
    // If empty, the popup has the standard title.
    std::string m_InputTitle;
    std::string m_MessageText;
    std::string m_SubMessageText;
    int m_MinValue = 0;
    int m_MaxValue = 0;
    int m_CurValue = 0;
    std::string m_UnitString;
    // Until this server time, a button with a countdown replaces OK.
    DateTime m_ProgressLimitTime;

    void OnInputBtnClick(bool inputOK);

    void DestroyPopup() override;

protected:
    void InitDefaults() override { SetPopupSize(POPUP_WIDTH, POPUP_HEIGHT); }
    void FindObjects() override;
    void InitScripts() override;
    void SetCommonFrameUIData() override;

private:
    void ShowTexts();
    void Choose(int64_t value);
    float Span() const;
    void MoveSliderToValue();
    void RefreshWaiting();
    void OnSliderValueChange();
    void OnInputSubmit();
    void OKBtnClick();
    void OnCancelBtnClick();

    Ref<SceneObject> m_InputUIObj;
    Ref<SceneObject> m_ButtonUIObj;
    Ref<Slider> m_ProgressSlider;
    Ref<TextInput> m_ProgressInput;
    int m_DefaultValue = 0;
    bool m_InputOK = false;
};
