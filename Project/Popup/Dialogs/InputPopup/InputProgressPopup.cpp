#include "Project/Popup/Dialogs/InputPopup/InputProgressPopup.h"

#include "Engine/Core/Numbers.h"
#include "Engine/Core/Text.h"
#include "Engine/Interface/Label.h"
#include "Engine/Interface/Slider.h"
#include "Engine/Interface/TextInput.h"
#include "Project/Data/GLEnum/PopupType.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Global/Managers/Time/TimeManager.h"
#include "Project/Popup/Common/CountdownUI.h"
#include "Project/Popup/Common/View.h"

void InputProgressPopup::FindObjects()
{
    m_InputUIObj = m_PopupPanelObj->Find("ContentsUI/Anchor_MM/Offset/Anchor_M/InputUI");
    m_ButtonUIObj = m_PopupPanelObj->Find("ContentsUI/Anchor_MM/Offset/Anchor_M/ButtonUI");
    m_ProgressSlider = m_InputUIObj->Find<Slider>("Progress/Slider");
    m_ProgressInput = m_InputUIObj->Find<TextInput>("Progress/Input");
    MiniFramePopupBase::FindObjects();
}

void InputProgressPopup::InitScripts()
{
    m_ProgressSlider->OnChange.Add(HANDLER(OnSliderValueChange));
    m_ProgressInput->OnSubmit.Add(HANDLER(OnInputSubmit));
    View(m_ButtonUIObj).OnTap("OK", HANDLER(OKBtnClick));
    View(m_ButtonUIObj).OnTap("Cancel", HANDLER(OnCancelBtnClick));

    m_DefaultValue = m_CurValue;
    Choose(m_CurValue);
    MoveSliderToValue();
    ShowTexts();
    RefreshWaiting();
    MiniFramePopupBase::InitScripts();
}

void InputProgressPopup::SetCommonFrameUIData()
{
    if (m_InputTitle.empty())
        m_CommonFrameUI->SetTexts(GLEnum::PopupType::InputPopup);
    else
        m_CommonFrameUI->SetTitle(m_InputTitle);
}

void InputProgressPopup::ShowTexts()
{
    m_InputUIObj->Find<Label>("LabelOffset/MsgLabel")->SetText(m_MessageText);
    m_InputUIObj->Find<Label>("LabelOffset/SubMsgLabel")->SetText(m_SubMessageText);
    m_InputUIObj->Find<Label>("Progress/Input/LabelOffset/UnitLabel")->SetText(m_UnitString);
    m_ButtonUIObj->Find<Label>("OK/LabelOffset/BtnLabel")->SetText(DisplayText(Caption::OK));
    m_ButtonUIObj->Find<Label>("Cancel/LabelOffset/BtnLabel")->SetText(DisplayText(Caption::Cancel));
    m_ButtonUIObj->Find<Label>("Waiting/LabelOffset/BtnLabel")->SetText(DisplayText(Caption::DoLordHiring));
}

void InputProgressPopup::Choose(int64_t value)
{
    m_CurValue = value < m_MinValue ? m_MinValue : static_cast<int>(std::min<int64_t>(value, m_MaxValue));
    m_ProgressInput->SetValue(std::to_string(m_CurValue));
}

float InputProgressPopup::Span() const
{
    return static_cast<float>(int64_t{m_MaxValue} - m_MinValue);
}

void InputProgressPopup::MoveSliderToValue()
{
    const float above = static_cast<float>(int64_t{m_CurValue} - m_MinValue);
    m_ProgressSlider->SetValueQuietly(m_MinValue == m_MaxValue ? 1 : above / Span());
}

void InputProgressPopup::OnSliderValueChange()
{
    Choose(m_MinValue + RoundToLong(m_ProgressSlider->Value() * Span()));
}

void InputProgressPopup::OnInputSubmit()
{
    Choose(Text::ParseInt(Text::Trim(m_ProgressInput->Value())).value_or(m_MinValue));
    MoveSliderToValue();
}

void InputProgressPopup::RefreshWaiting()
{
    const View view(m_ButtonUIObj);
    const bool waits = TimeMgr().GetRemainTime(m_ProgressLimitTime) > TimeSpan();
    view.Show("OK", !waits);
    view.Show("Waiting", waits);
    if (waits)
        view.Get<CountdownUI>("TimeLabel")->Until(m_ProgressLimitTime, HANDLER(RefreshWaiting));
}

void InputProgressPopup::OKBtnClick()
{
    // The number in the field counts even if the player hasn't pressed the return key. If it had to be corrected, the
    // popup stays open to show the corrected number.
    const std::string typed = m_ProgressInput->Value();
    OnInputSubmit();
    if (Text::ParseInt(typed) == m_CurValue && m_CurValue != m_DefaultValue)
        OnInputBtnClick(true);
}

void InputProgressPopup::OnCancelBtnClick()
{
    OnInputBtnClick(false);
}

void InputProgressPopup::OnInputBtnClick(bool inputOK)
{
    m_InputOK = inputOK;
    HidePopup();
}

void InputProgressPopup::DestroyPopup()
{
    Report(m_InputEndingCallBack, m_InputOK, m_CurValue);
    MiniFramePopupBase::DestroyPopup();
}
