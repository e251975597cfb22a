#include "Project/Popup/Account/GameIDPopup/GameIDPopup.h"

#include "Engine/Core/Text.h"
#include "Engine/Interface/Label.h"
#include "Engine/Interface/TextInput.h"
#include "Project/Data/ConfigData.h"
#include "Project/Data/DM.h"
#include "Project/Data/Manage/ManageInfoData.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/GL.h"
#include "Project/Global/Managers/Account/AccountManager.h"
#include "Project/Global/Managers/LocalString/LocalStringManager.h"
#include "Project/Global/Managers/LocalString/StringUtil.h"
#include "Project/Global/Managers/Network/HttpNetworkManager.h"
#include "Project/Network/Http/Protocol/Account.h"
#include "Project/Popup/Common/FormParts.h"

using Caption = GLEnum::ButtonStringType;
using Message = GLEnum::MessageStringType;

namespace
{
// What the player must mend first, if anything.
std::optional<DisplayText> Complaint(const std::string& password, const std::string& again, const std::string& email)
{
    const ManageInfoData& limits = *DM::Inst().ManageData();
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
    const ManageInfoData& limits = *DM::Inst().ManageData();
    return LocalStringMgr().GetMessageString(Message::CreateIDInfoTipMessage, limits.m_MinCharGameID,
                                             limits.m_MaxCharGameID, limits.m_MinCharPassword,
                                             limits.m_MaxCharPassword);
}

void GameIDPopup::InitScripts()
{
    const Ref<SceneObject> contents = m_PopupPanelObj->Find("ContentsUI/Anchor_MM/Offset");
    contents->Find<Label>("TipLabel")->SetText(TipText());
    m_PWInput = SetUpFieldRow(contents->Find("Password"), Caption::OptPW);
    m_PWREInput = SetUpFieldRow(contents->Find("PasswordAgain"), Caption::OptPWRE);
    m_EmailInput = SetUpFieldRow(contents->Find("Email"), Caption::OptEmail);
    m_EmailInput->SetValue(DM::Inst().UserInfoData()->m_EmailAddr);
    SetUpDialogButton(contents->Find("ButtonUI/OK"), Caption::OK, HANDLER(OnOKBtnClick));
    SetUpDialogButton(contents->Find("ButtonUI/Cancel"), Caption::Cancel, HANDLER(OnCloseBtnClick));
    MiniFramePopupBase::InitScripts();
}

void GameIDPopup::SetCommonFrameUIData()
{
    m_CommonFrameUI->SetTexts(GLEnum::PopupType::GameIDChangePopup);
}

void GameIDPopup::OnOKBtnClick()
{
    PlayButtonSound();
    GL& gl = GL::Inst();
    const std::string password = Text::Trim(m_PWInput->Value());
    const std::string email = Text::Trim(m_EmailInput->Value());
    if (const auto complaint = Complaint(password, Text::Trim(m_PWREInput->Value()), email))
        return gl.ShowAlertPopup(Message::InvalidInputTitle, *complaint);
    if (password == DM::Inst().ConfigData().LoginPW() && email == DM::Inst().UserInfoData()->m_EmailAddr)
        return;
    m_PW = password;
    gl.ShowLoadingPopup();
    HttpNetMgr().ChangeGameIDInfo(password, email, HANDLER(ChangeGameIDInfoCallBack));
}

void GameIDPopup::ChangeGameIDInfoCallBack(const Ptr<CommonCBData>& cbData)
{
    GL& gl = GL::Inst();
    if (!gl.CheckNTCommonCBData(cbData))
        return;
    gl.HideLoadingPopup();
    switch (cbData.As<ChangeGameIDInfoCBData>()->ChangeResCode)
    {
    case ChangeGameIDInfoCBData::CHANGE_SUCCESS:
        // At once: the popup and its opener may be gone, and the old password no longer signs in.
        AccountMgr().SetPassword(m_PW);
        m_IsSuccess = true;
        return HidePopup();
    case ChangeGameIDInfoCBData::CHANGE_FAIL_INVALIDDATA:
        return gl.ShowAlertPopup(Message::InvalidInputTitle, Message::InvalidInputMessage);
    case ChangeGameIDInfoCBData::CHANGE_FAIL_SERVER:
        return gl.ShowAlertPopup(Message::LoginErrorTitle, Message::LoginServerError);
    default: return gl.ShowNoResCodeAlertPopup();
    }
}

void GameIDPopup::DestroyPopup()
{
    std::exchange(CreateEndingCallBack, {}).CallIfAlive(m_IsSuccess);
    MiniFramePopupBase::DestroyPopup();
}
