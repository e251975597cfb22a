#include "Project/Popup/Account/GameIDPopup/GameIDPopup.h"

#include "Engine/Core/Text.h"
#include "Engine/Interface/TextInput.h"
#include "Project/Data/ConfigData.h"
#include "Project/Network/Http/Protocol/Account.h"
#include "Project/Popup/Common/FormParts.h"
#include "Project/Popup/Screen.h"

namespace
{
// The first mistake in the player's input, if there is one.
std::optional<DisplayText> Complaint(const std::string& password, const std::string& again, const std::string& email)
{
    const ManageInfoData& limits = Tuning();
    const LocalStringManager& texts = LocalStringMgr();
    if (const int length = Text::Length(password);
        length < limits.m_MinCharPassword || length > limits.m_MaxCharPassword)
        return texts.GetMessageString(Message::InputCharLengthMessage, texts.GetButtonString(Caption::OptPW),
                                      limits.m_MinCharPassword, limits.m_MaxCharPassword);
    if (password != again)
        return Message::CreateIDInfoPasswordMessage;
    if (!StringUtil::ContainsMailAddress(email))
        return Message::CreateIDInfoEmailMessage;
    return std::nullopt;
}
} // namespace

std::string GameIDPopup::TipText()
{
    const ManageInfoData& limits = Tuning();
    return Words(Message::CreateIDInfoTipMessage, limits.m_MinCharGameID, limits.m_MaxCharGameID,
                 limits.m_MinCharPassword, limits.m_MaxCharPassword);
}

void GameIDPopup::InitScripts()
{
    const View view = Contents();
    view.SetText("TipLabel", TipText());
    m_PWInput = SetUpFieldRow(view["Password"], Caption::OptPW);
    m_PWREInput = SetUpFieldRow(view["PasswordAgain"], Caption::OptPWRE);
    m_EmailInput = SetUpFieldRow(view["Email"], Caption::OptEmail);
    m_EmailInput->SetValue(User().m_EmailAddr);
    view.OnTap("OK", HANDLER(OnOKBtnClick));
    view.OnTap("Cancel", HANDLER(HidePopup));
    MiniFramePopupBase::InitScripts();
}

void GameIDPopup::SetCommonFrameUIData()
{
    m_CommonFrameUI->SetTexts(GLEnum::PopupType::GameIDChangePopup);
}

void GameIDPopup::OnOKBtnClick()
{
    const std::string password = Text::Trim(m_PWInput->Value());
    const std::string email = Text::Trim(m_EmailInput->Value());
    if (const auto complaint = Complaint(password, Text::Trim(m_PWREInput->Value()), email))
        return GL::Inst().ShowAlertPopup(Message::InvalidInputTitle, *complaint);
    if (password == Config().LoginPW() && email == User().m_EmailAddr)
        return;

    using Result = ChangeGameIDInfoCBData;
    HttpNetMgr().ChangeGameIDInfo(
        password, email,
        Reply(&Result::ChangeResCode)
            .Then(HANDLER(OnChanged))
            .Alert(Result::CHANGE_FAIL_INVALIDDATA, Message::InvalidInputTitle, Message::InvalidInputMessage)
            .Alert(Result::CHANGE_FAIL_SERVER, Message::LoginErrorTitle, Message::LoginServerError));
}

void GameIDPopup::OnChanged()
{
    m_IsSuccess = true;
    HidePopup();
}

void GameIDPopup::DestroyPopup()
{
    std::exchange(CreateEndingCallBack, {}).CallIfAlive(m_IsSuccess);
    MiniFramePopupBase::DestroyPopup();
}
