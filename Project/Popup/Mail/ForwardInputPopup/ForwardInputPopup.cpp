#include "Project/Popup/Mail/ForwardInputPopup/ForwardInputPopup.h"

#include "Engine/Interface/Button.h"
#include "Engine/Interface/TextInput.h"
#include "Project/Data/Guild/GuildData.h"
#include "Project/Data/Guild/MyGuildData.h"
#include "Project/Data/Mail/UserMessageData.h"
#include "Project/Network/Http/Protocol/Mail.h"
#include "Project/Popup/Screen.h"

using enum Message;

void ForwardInputPopup::InitScripts()
{
    const ManageInfoData& rules = Tuning();
    m_MinCharCount = rules.m_MinCharNickName;
    m_MaxCharCount = rules.m_MaxCharNickName;
    m_IsKnownName = true;
    m_MessageText = DisplayText(MessageForwardDescription);
    InputPopup::InitScripts();

    const View view = m_ContentsObj;
    view.On(ButtonTrigger::OnClick, "UserItem", {this, [this] { Select(true); }});
    if (Guilds().IsMyGuild())
        view.On(ButtonTrigger::OnClick, "GuildItem", {this, [this] { Select(false); }});
    else
        view["GuildItem"]->SetAlpha(0.35f);
    Select(true);
}

void ForwardInputPopup::SetCommonFrameUIData()
{
    m_CommonFrameUI->SetTexts(GLEnum::PopupType::ForwardInputPopup);
}

void ForwardInputPopup::Select(bool isUser)
{
    if (m_SelectUser)
        m_TypedName = m_Input->Value();
    m_SelectUser = isUser;
    m_InputTitle = DisplayText(isUser ? Caption::MessageFwUser : Caption::MessageFwGuild);
    SetUpLineField(m_InputTitle);
    const View view = m_ContentsObj;
    view.Show("UserItem/Tick", isUser);
    view.Show("GuildItem/Tick", !isUser);
    view.Show("ChangeBtn", isUser);
    m_Input->SetReadOnly(!isUser);
    m_Input->SetValue(isUser ? m_TypedName : Guilds().MyGuild()->m_GuildName);
}

// The name of the player's guild needs no check: the player didn't type it, and couldn't correct it.
bool ForwardInputPopup::Accepts(const std::string& text) const
{
    if (!m_SelectUser)
        return true;
    if (text != User().m_NickName)
        return InputPopup::Accepts(text);
    GL::Inst().ShowAlertPopup(MessageForwardTitle, MessageForwardInvalidMyself);
    return false;
}

void ForwardInputPopup::OnInputBtnClick(bool inputOK, std::string_view inputString)
{
    if (!inputOK)
        return HidePopup();
    Confirm(MessageForwardTitle, Words(MessageForwardConfirm, m_InputTitle, Literal(inputString)),
            {this, [this, name = std::string(inputString)] { Forward(name); }});
}

void ForwardInputPopup::Forward(const std::string& name)
{
    using Result = MessageForwardingCBData;
    using Target = GLEnum::MessageTarget;
    const Handler<> close = HANDLER(ClosePopup);
    const auto onUnable = [this]
    { GL::Inst().ShowAlertPopup(MessageForwardTitle, MessageForwardUnable, HANDLER(ClosePopup)); };
    HttpNetMgr().MessageForwarding(
        int(m_SelectUser ? Target::User : Target::Guild), name, m_UserMessageData->m_MessageID,
        int(m_UserMessageData->m_MessageKeepFlag),
        Reply(&Result::ForwardingResCode)
            .Then(HANDLER(OnForwarded))
            .Alert(Result::FORWARD_FAIL_INVALID_TARGET, MessageForwardTitle, MessageForwardInvalidTarget)
            .Alert(Result::FORWARD_FAIL_INVALID_MESSAGE, MessageForwardTitle, MessageForwardInvalidMessage, close)
            .Otherwise({this, onUnable}));
}

void ForwardInputPopup::OnForwarded()
{
    GL::Inst().ShowInstantMessage(MessageForwardSuccess);
    ClosePopup();
}
