#pragma once

#include "Engine/Core/DateTime.h"
#include "Project/Popup/Base/FramePopupBase.h"

class Slider;
class TextInput;

// Asks for a whole number in a range, by a slider and a field that stay in step. The opener sets the fields in the
// frame of opening. The value that it opened with is no answer.
class InputProgressPopup : public MiniFramePopupBase
{
public:
    static constexpr float POPUP_WIDTH = 620;
    static constexpr float POPUP_HEIGHT = 460;

    // Called once, after the hiding: whether OK was accepted, and the value last chosen.
    Handler<bool, int> m_InputEndingCallBack;
    // Empty: the standard title.
    std::string m_InputTitle;
    std::string m_MessageText;
    std::string m_SubMessageText;
    int m_MinValue = 0;
    int m_MaxValue = 0;
    int m_CurValue = 0;
    std::string m_UnitString;
    // Until this server time a button that counts down stands in the place of OK.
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
