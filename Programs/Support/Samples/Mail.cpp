#include "Programs/Support/Samples.h"

#include "Engine/Scene/Application.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/Mail/UserMessageData.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/Managers/Network/HttpNetworkManager.h"
#include "Project/Global/Reply.h"
#include "Project/Popup/Mail/ForwardInputPopup/ForwardInputPopup.h"
#include "Project/Popup/Mail/MessageDetailPopup/MessageDetailPopup.h"
#include "Project/Popup/Mail/MessageListPopup/MessageListPopup.h"

using GLEnum::MessageGroupType;
using GLEnum::MessageType;

namespace
{
std::function<void()> Mailbox(GLEnum::MessageListType tab)
{
    return [=] { Samples::Show<MessageListPopup>().SetActiveTab(int(tab)); };
}

// Shows the newest mail of this type on this page of the mailbox. If `sender` is given, only that lord's mails count.
template <class Popup>
std::function<void()> WithMail(MessageGroupType group, MessageType type, const std::string& sender = {}, int page = 0)
{
    const auto show = [=]
    {
        for (const Ptr<UserMessageData>& mail : User().GetUserMessageDataList())
            if (mail->m_MessageType == type && (sender.empty() || mail->SenderNickName() == sender))
                return void(Samples::Show<Popup>().m_UserMessageData = mail);
    };
    return [=] { HttpNetMgr().MessageList(page, group, GLEnum::NormalMessageType::All, Reply().Then(show)); };
}

const Samples::List MAIL({
    {"Popup/MessageListPopup", MessageListPopup::ShowInbox, "veteran"},
    {"Popup/MessageListPopup.Important", Mailbox(GLEnum::MessageListType::Important), "veteran"},
    {"Popup/MessageListPopup.Empty", Mailbox(GLEnum::MessageListType::Keep), "new"},
    {"Popup/MessageListPopup.Write", MessageListPopup::WriteToFamily, "veteran"},
    {"Popup/MessageDetailPopup", WithMail<MessageDetailPopup>(MessageGroupType::Normal, MessageType::AttackSelf),
     "veteran"},
    {"Popup/MessageDetailPopup.Gift", WithMail<MessageDetailPopup>(MessageGroupType::Normal, MessageType::Notice),
     "veteran"},
    {"Popup/MessageDetailPopup.Request",
     WithMail<MessageDetailPopup>(MessageGroupType::Important, MessageType::RequestSubmit), "veteran"},
    {"Popup/MessageDetailPopup.Invitation",
     WithMail<MessageDetailPopup>(MessageGroupType::Important, MessageType::RequestSubmit, "Gu Yan"), "veteran"},
    {"Popup/MessageDetailPopup.Exploration",
     WithMail<MessageDetailPopup>(MessageGroupType::Normal, MessageType::Exploration, {}, 1), "veteran"},
    {"Popup/MessageDetailPopup.AllExplore",
     WithMail<MessageDetailPopup>(MessageGroupType::Normal, MessageType::AllExplore), "veteran"},
    {"Popup/ForwardInputPopup", WithMail<ForwardInputPopup>(MessageGroupType::Important, MessageType::User), "veteran"},
});
} // namespace
