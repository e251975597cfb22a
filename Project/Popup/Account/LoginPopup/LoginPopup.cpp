#include "Project/Popup/Account/LoginPopup/LoginPopup.h"

#include "Engine/Core/Text.h"
#include "Engine/Interface/Label.h"
#include "Engine/Interface/TextInput.h"
#include "Project/Data/GLEnum/PopupType.h"
#include "Project/Global/GL.h"
#include "Project/Global/Managers/Account/AccountManager.h"
#include "Project/Global/Managers/LocalString/Words.h"
#include "Project/Popup/Account/GameIDPopup/GameIDPopup.h"
#include "Project/Popup/Common/FormParts.h"
#include "Project/Popup/Common/View.h"

void LoginPopup::InitScripts()
{
    const Ref<SceneObject> contents = m_PopupPanelObj->Find("ContentsUI/Anchor_MM/Offset");
    // A new player makes up an ID and a password here. The tip gives their allowed lengths, since the server's refusal
    // doesn't say what was wrong.
    const std::string tip = GameIDPopup::TipText();
    contents->Find<Label>("TipLabel")->SetText(tip.substr(0, tip.find('\n')));
    m_IDInput = SetUpFieldRow(contents->Find("ID"), Caption::OptID);
    m_PWInput = SetUpFieldRow(contents->Find("Password"), Caption::OptPW);
    m_IDInput->OnSubmit.Add(HANDLER(InputSubmit));
    m_PWInput->OnSubmit.Add(HANDLER(InputSubmit));
    View(contents).SetText("OK", Caption::Login);
    View(contents).OnTap("OK", HANDLER(OKBtnClick));
    View(contents).OnTap("HelpBtn", HANDLER(OnCancelBtnClick));
    MiniFramePopupBase::InitScripts();
}

void LoginPopup::SetCommonFrameUIData()
{
    m_CommonFrameUI->SetTexts(GLEnum::PopupType::LoginPopup);
}

// The return key moves the focus to the field that is still empty. If both are filled, it signs in.
void LoginPopup::InputSubmit()
{
    const bool hasID = !m_IDInput->Value().empty();
    const bool hasPW = !m_PWInput->Value().empty();
    if (hasID && hasPW)
    {
        PlayButtonSound();
        OKBtnClick();
    }
    else if (hasID || hasPW)
        (hasID ? m_PWInput : m_IDInput)->SetFocus(true);
}

void LoginPopup::OKBtnClick()
{
    const std::string id = Text::Trim(m_IDInput->Value());
    const std::string password = Text::Trim(m_PWInput->Value());
    if (id.empty() || password.empty())
        return GL::Inst().ShowAlertPopup(Message::LoginErrorTitle,
                                         id.empty() ? Message::LoginEmptyID : Message::LoginEmptyPW);
    AccountMgr().Login(id, password, HANDLER(LoginCallBack));
}

void LoginPopup::OnCancelBtnClick()
{
    GL::Inst().GoCustomerPage();
}

void LoginPopup::LoginCallBack(bool isLogin)
{
    m_IsSuccess = isLogin;
    if (isLogin)
        return HidePopup();
    // The server opens a new account when it receives the ID and the password a second time. So never send a password
    // again that the player has typed only once, not even after a lost reply.
    m_PWInput->SetValue("");
    m_PWInput->SetFocus(true);
}

void LoginPopup::DestroyPopup()
{
    const Handler<> callBack = std::exchange(m_LoginSuccessCallBack, {});
    if (m_IsSuccess)
        callBack.CallIfAlive();
    MiniFramePopupBase::DestroyPopup();
}
