#include "Project/Popup/Mail/MessageListPopup/MessageListPopup.h"

#include "Engine/Core/Text.h"
#include "Engine/Interface/Panel.h"
#include "Engine/Interface/TextInput.h"
#include "Project/Data/Config/StoredObject.h"
#include "Project/Data/ConfigData.h"
#include "Project/Global/Managers/Time/TimeManager.h"
#include "Project/Network/Http/Protocol/GuildAdmin.h"
#include "Project/Network/Http/Protocol/Kin.h"
#include "Project/Network/Http/Protocol/Mail.h"
#include "Project/Popup/Common/FormParts.h"
#include "Project/Popup/Mail/MessageListPopup/MessageListPopupContentsUI.h"
#include "Project/Popup/Screen.h"

using Tab = GLEnum::MessageListType;
using Target = GLEnum::MessageTarget;

// ---- The form for writing a mail

namespace
{
struct Letter
{
    bool operator==(const Letter&) const = default;

    Target target = Target::User;
    int64_t guildID = -1;
    // The name of the lord who receives the letter. Empty if a guild or the family receives it.
    std::string receiver;
    std::string title, contents;
    JSON_FIELDS(target, guildID, receiver, title, contents)
};

// The letters that the player has begun, the last edited one first.
std::vector<Letter> Drafts()
{
    return Config().MailDrafts().Load<std::vector<Letter>>().value_or(std::vector<Letter>());
}

// Replaces the draft `former` with `letter`. A letter with neither title nor contents is not kept. If there are too
// many drafts, the oldest ones are dropped.
void Keep(const Letter& former, const Letter& letter)
{
    constexpr size_t MOST_DRAFTS = 20;
    std::vector<Letter> drafts = Drafts();
    std::erase(drafts, former);
    if (!letter.title.empty() || !letter.contents.empty())
        drafts.insert(drafts.begin(), letter);
    drafts.resize(std::min(drafts.size(), MOST_DRAFTS));
    Config().MailDrafts().SaveLater(drafts);
}
} // namespace

class MessageWriteUI : public Component
{
public:
    // Shows the letter that the player has begun, an empty form, or the reason why the player may not write.
    void Show();

    Ref<MessageListPopup> m_Popup;

private:
    void OnCreate() override;
    void TakeUpLetter();
    void ShowLetter();
    void KeepLetter();
    void Send();
    void OnSent();
    void OnBlocked();
    static std::string BlockText();

    Letter m_Letter;
    Ref<TextInput> m_Receiver, m_Title, m_Contents;
    Ref<SceneObject> m_ContentsPanel;
};

void MessageWriteUI::OnCreate()
{
    const View view = Node();
    m_Receiver = view.Get<TextInput>("Receiver/Field");
    m_Title = view.Get<TextInput>("Title/Field");
    m_Contents = view.Get<TextInput>("Contents/Field");
    m_ContentsPanel = view["ContentsPanel"];
    m_ContentsPanel->Get<Panel>()->SetDepth(m_Popup->m_PopupPanel->Depth() + 1);
    m_ContentsPanel->Find<TouchArea>("BGSprite")->AlsoTell(m_Contents);
    m_Contents->OnChange.Add({this, [this] { FollowTypedText(*m_ContentsPanel); }});
    for (const Ref<TextInput>& field : {m_Receiver, m_Title, m_Contents})
        field->OnTyped.Add(HANDLER(KeepLetter));
    view.OnTap("Send", HANDLER(Send));
    User().ChatAndMessageBlockUpdateCallBack.Add(HANDLER(Show));
}

void MessageWriteUI::Show()
{
    const View view = Node();
    const bool canWrite = User().CanMessage();
    view.Show("Form", canWrite);
    view.Show("BlockLabel", !canWrite);
    if (!canWrite)
        return view.SetText("BlockLabel", BlockText());

    TakeUpLetter();
    ShowLetter();
}

void MessageWriteUI::ShowLetter()
{
    const Target target = m_Letter.target;
    View(Node()).SetText("Receiver/Caption", target == Target::Guild ? Caption::MsgGuild : Caption::MsgReceiver);
    m_Receiver->SetReadOnly(target != Target::User);
    m_Receiver->SetValue(target == Target::Family  ? Words(Caption::MsgFamily, User().m_NickName)
                         : target == Target::Guild ? m_Popup->m_TargetGuildName
                                                   : m_Letter.receiver);
    m_Title->SetValue(m_Letter.title);
    m_Contents->SetValue(m_Letter.contents);
    FollowTypedText(*m_ContentsPanel);
}

// Loads the last draft that is addressed to the receiver in `m_Popup`, or to any lord if no receiver is set. If there
// is none, starts a new letter.
void MessageWriteUI::TakeUpLetter()
{
    const Letter to{m_Popup->m_MessageTarget, m_Popup->m_TargetGuildID, std::exchange(m_Popup->m_TargetNickname, {})};
    // If no new receiver is set, keep the current letter. The search below would miss a letter without title and text.
    if (to.receiver.empty() && !m_Letter.receiver.empty())
        return;
    const auto isIt = [&](const Letter& letter)
    {
        return letter.target == to.target && letter.guildID == to.guildID &&
               (to.receiver.empty() || letter.receiver == to.receiver);
    };
    const std::vector<Letter> drafts = Drafts();
    const auto begun = std::ranges::find_if(drafts, isIt);
    m_Letter = begun != drafts.end() ? *begun : to;
}

void MessageWriteUI::KeepLetter()
{
    const Letter former = m_Letter;
    if (m_Letter.target == Target::User)
        m_Letter.receiver = m_Receiver->Value();
    m_Letter.title = m_Title->Value();
    m_Letter.contents = m_Contents->Value();
    Keep(former, m_Letter);
}

std::string MessageWriteUI::BlockText()
{
    return Words(Message::BlockSendMessage, TimeMgr().DateTimeBaseString(User().m_MessageEndTime));
}

void MessageWriteUI::Send()
{
    using enum Message;
    const Target target = m_Popup->m_MessageTarget;
    if (!User().CanMessage() || (target == Target::Guild && m_Popup->m_TargetGuildID == -1))
        return;
    const std::string receiver = Text::Trim(m_Receiver->Value());
    const std::string title = Text::Trim(m_Title->Value());
    const std::string contents = Text::Trim(m_Contents->Value());
    if (title.empty() || contents.empty() || (target == Target::User && receiver.empty()))
        return GL::Inst().ShowAlertPopup(InvalidInputTitle, InvalidInputMessage);

    using Family = FamilyMessageSendCBData;
    using Guild = GuildMessageSendCBData;
    using User = MessageSendCBData;
    if (target == Target::Family)
        HttpNetMgr().FamilyMessageSend(
            title, contents,
            Reply(&Family::SendResCode)
                .Then(HANDLER(OnSent))
                .Invalid({Family::SEND_FAIL_INVALIDFAMILY})
                .Alert(Family::SEND_FAIL_INVALIDDATA, InvalidInputTitle, InvalidInputMessage));
    else if (target == Target::Guild)
        HttpNetMgr().GuildMessageSend(m_Popup->m_TargetGuildID, title, contents,
                                      Reply(&Guild::SendResCode)
                                          .Then(HANDLER(OnSent))
                                          .Invalid({Guild::SEND_FAIL_INVALIDGUILD})
                                          .Alert(Guild::SEND_FAIL_INVALIDDATA, InvalidInputTitle, InvalidInputMessage)
                                          .On(Guild::SEND_FAIL_BLOCK, HANDLER(OnBlocked)));
    else
        HttpNetMgr().MessageSend(
            receiver, title, contents,
            Reply(&User::SendResCode)
                .Then(HANDLER(OnSent))
                .Alert(User::SEND_FAIL_INVALID_NICKNAME, InvalidNickNameTitle, InvalidNickNameMessage)
                .Alert(User::SEND_FAIL_INVALID_CONTENTS, InvalidInputTitle, InvalidInputMessage)
                .On(User::SEND_FAIL_BLOCK, HANDLER(OnBlocked)));
}

void MessageWriteUI::OnSent()
{
    GL::Inst().ShowInstantMessage(Message::MessageSendSucceededMessage);
    // Leave the form empty, even if there is another draft. Otherwise a second tap on "Send" would send that draft.
    Keep(std::exchange(m_Letter, {m_Letter.target, m_Letter.guildID}), {});
    ShowLetter();
}

void MessageWriteUI::OnBlocked()
{
    GL::Inst().ShowAlertPopup(Message::InvalidInputTitle, BlockText());
    Show();
}

// ---- The mailbox popup

namespace
{
MessageListPopup& Open(Tab tab)
{
    MessageListPopup& popup = *PopupMgr().ShowPopup<MessageListPopup>();
    popup.SetActiveTab(int(tab));
    return popup;
}

std::string TipOf(Tab tab)
{
    const ManageInfoData& rules = Tuning();
    const std::string tip = LocalStringMgr().GetPopupTipString(GLEnum::PopupType::MessageListPopup, int(tab));
    const std::string limit =
        tab == Tab::Keep ? std::to_string(rules.m_MessageMaxCountToKeep)
                         : StringUtil::GetBuildTimeString(TimeManager::GetTimeSpan(rules.m_UserMessageDurationTime));
    return TryFormat(tip, limit).value_or(tip);
}
} // namespace

void MessageListPopup::ShowInbox()
{
    Open(Tab::Normal);
}

void MessageListPopup::WriteTo(const std::string& nickName)
{
    Open(Tab::Write).m_TargetNickname = nickName;
}

void MessageListPopup::WriteToGuild(int64_t guildID, const std::string& guildName)
{
    MessageListPopup& popup = Open(Tab::Write);
    popup.m_MessageTarget = Target::Guild;
    popup.m_TargetGuildID = guildID;
    popup.m_TargetGuildName = guildName;
}

void MessageListPopup::WriteToFamily()
{
    Open(Tab::Write).m_MessageTarget = Target::Family;
}

void MessageListPopup::ReplyTo(const std::string& nickName)
{
    m_MessageTarget = Target::User;
    m_TargetGuildID = -1;
    m_TargetNickname = nickName;
    SetActiveTab(int(Tab::Write));
}

void MessageListPopup::InitScripts()
{
    m_ContentsUI = AddContents<MessageListPopupContentsUI>([this](auto& ui) { ui.m_Popup = this; });
    m_WriteUI = AddContents<MessageWriteUI>([this](auto& ui) { ui.m_Popup = this; }, "WriteUI");
    User().UserMessageCountUpdatedCallBack.Add(HANDLER(ShowNewMarks));
    TabbedFramePopupBase::InitScripts();
}

void MessageListPopup::SetCommonFrameUIData()
{
    m_CommonFrameUI->SetTexts(GLEnum::PopupType::MessageListPopup, int(Tab::Count));
    ShowNewMarks();
}

void MessageListPopup::OnTabShown(int tabIndex)
{
    const Tab tab = Tab(tabIndex);
    m_CommonFrameUI->SetTip(TipOf(tab));
    m_WriteUI->Node().SetActive(tab == Tab::Write);
    m_ContentsUI->Node().SetActive(tab != Tab::Write);
    if (tab == Tab::Write)
        m_WriteUI->Show();
    else
        m_ContentsUI->ShowBox(tab);
}

void MessageListPopup::ShowNewMarks()
{
    using Group = GLEnum::MessageGroupType;
    const UserInfoData& user = User();
    ActivateNewMark(int(Tab::Normal), user.GetMessageCount(Group::Normal, GLEnum::MessageState::New) > 0);
    ActivateNewMark(int(Tab::Important), user.GetMessageCount(Group::Important, GLEnum::MessageState::New) > 0);
}
