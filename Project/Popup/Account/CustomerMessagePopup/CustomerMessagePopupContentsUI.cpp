#include "Project/Popup/Account/CustomerMessagePopup/CustomerMessagePopupContentsUI.h"

#include "Engine/Core/Text.h"
#include "Engine/Interface/Button.h"
#include "Engine/Interface/Label.h"
#include "Engine/Interface/Panel.h"
#include "Engine/Interface/ScrollView.h"
#include "Engine/Interface/TextInput.h"
#include "Project/Global/Build.h"
#include "Project/Global/Managers/Account/AccountManager.h"
#include "Project/Network/Http/Protocol/Session.h"
#include "Project/Popup/Account/CustomerMessagePopup/CustomerMessagePopup.h"
#include "Project/Popup/Common/FormParts.h"
#include "Project/Popup/Screen.h"

using Kind = GLEnum::CustomerMessagePopupType;

// ---- Fields of the message form

void CustomerMessagePopupContentsUI::OnCreate()
{
    const View view = Node();
    if (!m_CustomerPopup->m_Tip.empty())
        view.SetText("TipLabel", m_CustomerPopup->m_Tip);
    view.OnTap("Send", HANDLER(OnSendBtnClick));
    view.OnTap("Close", {this, [this] { m_CustomerPopup->ClosePopup(); }});

    m_FormObj = view["Anchor_M/ContentsUI"];
    m_TitleInput = SetUpField("Title", Caption::MsgTitle);
    m_FormObj->Find("Title")->SetActive(m_CustomerPopup->m_PopupType != Kind::VNovel);
    SetUpSender();
    SetUpContents();
}

Ref<TextInput> CustomerMessagePopupContentsUI::SetUpField(std::string_view name, const DisplayText& caption) const
{
    const Ref<SceneObject> field = m_FormObj->Find(name);
    field->Find<Label>("LabelOffset/TitleLabel")->SetText(caption);
    return field->Find<TextInput>("BGSprite");
}

void CustomerMessagePopupContentsUI::SetUpSender()
{
    const UserInfoData& user = User();
    m_SenderInput = SetUpField("Sender", Caption::OptNickName);
    m_SenderInput->SetValue(user.m_NickName);
    // Players who can't sign in have no name here yet, but need support most, so they may type one.
    m_SenderInput->SetReadOnly(m_CustomerPopup->m_PopupType != Kind::Guest && !user.m_NickName.empty());

    m_EmailInput = SetUpField("Email", Caption::OptEmail);
    m_EmailInput->SetValue(user.m_EmailAddr);
    if (user.m_EmailAddr.empty())
        AccountMgr().GetEmailAddress(HANDLER(SetEmailAddress));
}

// The address may arrive after the player has typed another one or closed the form.
void CustomerMessagePopupContentsUI::SetEmailAddress(const std::string& email)
{
    if (m_EmailInput && m_EmailInput->Value().empty())
        m_EmailInput->SetValue(email);
}

void CustomerMessagePopupContentsUI::SetUpContents()
{
    m_ContentsInput = SetUpField("Contents", Caption::MsgContents);
    m_ContentsInput->SetValue(m_CustomerPopup->m_Contents);
    m_ContentsInput->OnChange.Add(HANDLER(OnContentsInput));
    m_ContentsInput->OnSubmit.Add(HANDLER(OnContentsInput));

    m_ContentsPanelObj = m_FormObj->Find("Contents/ContentsPanel");
    m_ContentsPanelObj->Get<Panel>()->SetDepth(m_CustomerPopup->m_PopupPanel->Depth() + 1);
    m_ContentsPanelObj->Find<TouchArea>("BGSprite")->AlsoTell(m_ContentsInput);
    for (const char* ground : {"Contents/BGSprite", "Contents/ContentsPanel/BGSprite"})
        View(m_FormObj).On(ButtonTrigger::OnClick, ground, HANDLER(OnContentFocusClick));

    m_TipContentsLabel = m_ContentsPanelObj->Find<Label>("LabelOffset/TipContentsLabel");
    m_TipContentsLabel->SetText(m_CustomerPopup->m_TipContents);
    m_TipContentsLabel->Node().SetY(
        -(m_ContentsPanelObj->Find<Label>("LabelOffset/ContentsLabel")->PrintedSize().y + CONTENTS_GAP));
    m_TipContentsLabel->Node().SetActive(!m_CustomerPopup->m_TipContents.empty());
    OnContentsInput();
    m_ContentsPanelObj->Get<ScrollView>()->ResetPosition();
}

void CustomerMessagePopupContentsUI::OnContentFocusClick()
{
    m_TipContentsLabel->Node().SetActive(false);
}

void CustomerMessagePopupContentsUI::OnContentsInput()
{
    FollowTypedText(*m_ContentsPanelObj);
}

// ---- Sending the message

void CustomerMessagePopupContentsUI::OnSendBtnClick()
{
    const Kind kind = m_CustomerPopup->m_PopupType;
    const std::string name = Text::Trim(m_SenderInput->Value());
    const std::string email = Text::Trim(m_EmailInput->Value());
    const std::string title =
        kind == Kind::VNovel ? m_CustomerPopup->m_HideContents : Text::Trim(m_TitleInput->Value());
    const std::string contents = Text::Trim(m_ContentsInput->Value());

    GL& gl = GL::Inst();
    if ((name.empty() && kind != Kind::Guest) || title.empty() || contents.empty())
        return gl.ShowInstantMessage(Message::InvalidInputMessage);
    if (kind != Kind::VNovel && !StringUtil::ContainsMailAddress(email))
        return gl.ShowInstantMessage(Message::CreateIDInfoEmailMessage);
    if (contents == Text::Trim(m_CustomerPopup->m_Contents))
        return;

    using Result = CustomerMessageCBData;
    HttpNetMgr().CustomerMessage(
        kind, name, email, title, contents, Build::DeviceUniqueID(),
        Reply(&Result::SendResCode)
            .Then(HANDLER(OnSent))
            .Alert(Result::SEND_FAIL_INVALID_NICKNAME, Message::InvalidNickNameTitle, Message::InvalidNickNameMessage)
            .Alert(Result::SEND_FAIL_INVALID_CONTENTS, Message::InvalidInputTitle, Message::InvalidInputMessage));
}

void CustomerMessagePopupContentsUI::OnSent()
{
    GL::Inst().ShowInstantMessage(Message::MessageSendSucceededMessage);
    m_CustomerPopup->ClosePopup();
}
