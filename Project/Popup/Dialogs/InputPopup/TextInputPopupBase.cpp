#include "Project/Popup/Dialogs/InputPopup/TextInputPopupBase.h"

#include "Engine/Core/Format.h"
#include "Engine/Core/Text.h"
#include "Engine/Input/Input.h"
#include "Engine/Interface/Label.h"
#include "Engine/Interface/TextInput.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Global/GL.h"
#include "Project/Global/Managers/LocalString/StringUtil.h"
#include "Project/Popup/Common/View.h"

void TextInputPopupBase::FindObjects()
{
    m_ContentsObj = m_PopupPanelObj->Find("ContentsUI/Anchor_MM/Offset/Anchor_M");
    m_Input = m_ContentsObj->AllBelow<TextInput>().at(0);
    MiniFramePopupBase::FindObjects();
}

void TextInputPopupBase::InitScripts()
{
    m_Input->SetValue(m_DefaultValue);
    View(m_ContentsObj).OnTap("ButtonUI/OK", HANDLER(OnOKBtnClick));
    if (const Ref<SceneObject> cancel = m_ContentsObj->Find("ButtonUI/Cancel"))
        View(cancel).OnTap({}, HANDLER(OnCancelBtnClick));
    MiniFramePopupBase::InitScripts();
}

// The field may have shortened the initial text. Store the shortened text, to recognize a text that the player hasn't
// changed.
void TextInputPopupBase::OnShowingEnd()
{
    m_DefaultValue = Text::Trim(m_Input->Value());
    MiniFramePopupBase::OnShowingEnd();
}

void TextInputPopupBase::SetText(std::string_view labelPath, std::string_view text) const
{
    m_ContentsObj->Find<Label>(labelPath)->SetText(text);
}

void TextInputPopupBase::SetUpLineField(std::string_view caption)
{
    SetText("InputUI/Input/LabelOffset/TitleLabel", caption);
    m_Input->SetKind(m_IsPassword ? InputKind::Password : InputKind::Standard);
    m_Input->SetLimit(m_IsKnownName ? 0 : m_MaxCharCount);
}

std::string TextInputPopupBase::ShownMessage() const
{
    return TryFormat(m_MessageText).value_or(m_MessageText);
}

void TextInputPopupBase::OnOKBtnClick()
{
    const std::string text = Text::Trim(m_Input->Value());
    if (Accepts(text))
        OnInputBtnClick(true, text);
}

void TextInputPopupBase::OnCancelBtnClick()
{
    OnInputBtnClick(false, "");
}

bool TextInputPopupBase::Accepts(const std::string& text) const
{
    return text != m_DefaultValue;
}

bool TextInputPopupBase::HasLength(const std::string& text, const std::string& alertTitle,
                                   const std::string& alertMessage) const
{
    const int length = Text::Length(text);
    if (length >= m_MinCharCount && length <= m_MaxCharCount)
        return true;
    GL::Inst().ShowAlertPopup(alertTitle, alertMessage);
    return false;
}

bool TextInputPopupBase::AvoidsForbiddenWords(const std::string& text) const
{
    if (!StringUtil::HasForbiddenWord(text, m_FilterText))
        return true;
    ShowFilterAlert();
    return false;
}

void TextInputPopupBase::ShowFilterAlert()
{
    GL::Inst().ShowAlertPopup(Message::InvalidInputFilterTitle, Message::InvalidInputFilterMessage);
}

void TextInputPopupBase::SetSender(Handler<std::string> send, std::function<std::string()> kept)
{
    m_Send = std::move(send);
    m_Kept = std::move(kept);
}

void TextInputPopupBase::OnInputBtnClick(bool inputOK, std::string_view inputString)
{
    if (inputOK && m_Send)
    {
        m_Send(std::string(inputString));
        StartRoutine(this, CloseOnceKept(std::string(inputString)));
        return;
    }
    m_InputString = Text::Trim(inputString);
    if (inputOK && m_InputConfirmCallBack)
        return m_InputConfirmCallBack(m_InputString, HANDLER(OnInputConfirmed));
    m_InputOK = inputOK;
    HidePopup();
}

// The popup may already be closed when the caller answers.
void TextInputPopupBase::OnInputConfirmed(bool isOK)
{
    if (!isOK || IsPopupClosed())
        return;
    m_InputOK = true;
    HidePopup();
}

Routine TextInputPopupBase::CloseOnceKept(std::string text)
{
    co_await Until([&] { return m_Kept() == text; });
    HidePopup();
}

void TextInputPopupBase::OnHiding()
{
    // Taking the focus away also closes a phone's keyboard.
    if (m_Input)
        m_Input->SetFocus(false);
}

void TextInputPopupBase::DestroyPopup()
{
    // A second tap on the popup's button must not hit anything below the popup.
    if (Input& input = App().Single<Input>(); m_Send || m_InputConfirmCallBack)
        input.SkipTapsAt(input.LastTap());
    Report(m_InputEndingCallBack, m_InputOK, m_InputString);
    MiniFramePopupBase::DestroyPopup();
}
