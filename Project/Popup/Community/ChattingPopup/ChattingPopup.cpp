#include "Project/Popup/Community/ChattingPopup/ChattingPopup.h"

#include "Engine/Core/Text.h"
#include "Engine/Interface/EdgeAnchor.h"
#include "Engine/Interface/Label.h"
#include "Engine/Interface/TextInput.h"
#include "Project/Data/Chat/ChattingMessageData.h"
#include "Project/Data/Config/StoredObject.h"
#include "Project/Data/ConfigData.h"
#include "Project/Data/Guild/GuildData.h"
#include "Project/Global/HoldingSwitch.h"
#include "Project/Global/Managers/Chatting/ChattingManager.h"
#include "Project/Global/Managers/Time/TimeManager.h"
#include "Project/Network/Http/Protocol/Chat.h"
#include "Project/Popup/Community/ChattingPopup/ADRewardUI.h"
#include "Project/Popup/Community/ChattingPopup/ChattingMessageListUI.h"
#include "Project/Popup/Screen.h"

using enum Message;
using Channel = GLEnum::ChattingMessageType;

namespace
{
constexpr GLEnum::PopupType TEXTS = GLEnum::PopupType::ChattingPopup;
constexpr float VIDEO_BUTTON_ROOM = 150;
constexpr float INPUT_LEFT = 68;
constexpr float INPUT_GAP = 12;

// The text that the player has typed or sent, but that the chat doesn't show yet. There is one draft for all channels.
struct Draft
{
    static Draft Load();
    void Keep() const { Config().ChatDraft().SaveLater(*this); }
    // Whether the chat shows the line that was sent.
    bool IsSaid() const;
    // What the input field shows if the line could not be sent.
    std::string SentAndText() const { return sent + (sent.empty() || text.empty() ? "" : " ") + text; }

    // What the player has typed, but not sent.
    std::string text;
    // The last line that was sent, until it is known whether it has reached the chat.
    std::string sent;
    // The channel to which that line was sent.
    Channel channel = Channel::None;
    // The ID of the newest message in that channel before the line was sent.
    int64_t lastRead = 0;
    JSON_FIELDS(text, sent, channel, lastRead)
};

Draft Draft::Load()
{
    Draft draft = Config().ChatDraft().Load<Draft>().value_or(Draft());
    // Older versions of the game stored a sent line in `text`, together with its channel. Unsent text had no channel.
    if (draft.sent.empty() && draft.channel != Channel::None)
        std::swap(draft.text, draft.sent);
    return draft;
}

bool Draft::IsSaid() const
{
    const auto isIt = [this](const Ptr<ChattingMessageData>& line)
    { return line->m_UserNickName == User().m_NickName && line->m_MessageContents == sent; };
    return !sent.empty() && std::ranges::any_of(ChattingMgr().GetMessageDataList(channel, lastRead), isIt);
}

// As many whole words of the text as fit into one chat message.
std::string FirstLineOf(const std::string& text)
{
    const std::string line = ChattingMgr().CheckChatMessage(text);
    return line.size() < text.size() ? line.substr(0, line.rfind(' ')) : line;
}

// Why the player can't write in this channel; empty if they can.
DisplayText WhyClosed(Channel channel)
{
    if (channel == Channel::Kingdom && User().IsBeginnerKingdom())
        return NoInfoMyKingdomDataMessage;
    if (channel == Channel::Guild && !Guilds().HasJoinedGuild())
        return NoInfoMyGuildDataMessage;
    return {};
}

std::string TipOf(Channel channel)
{
    const std::string tip = LocalStringMgr().GetPopupTipString(TEXTS, int(channel));
    if (channel != Channel::Kingdom)
        return tip;
    const std::string address = User().IsBeginnerKingdom()
                                    ? DisplayText(InvalidAddrBeginner)
                                    : DisplayText(StringUtil::GetKingdomLandAddressString(*CurrTerritory()));
    return TryFormat(tip, address).value_or(tip);
}
} // namespace

void ChattingPopup::InitScripts()
{
    const View view = Contents();
    m_List = view["ListUI"]->Add<ChattingMessageListUI>();
    m_Input = view.Get<TextInput>("ContentsInput");
    ShowDraft();
    DropWhatWasSaid();
    m_Input->OnTyped.Add(HANDLER(OnInputContentsInput));
    m_Input->OnSubmit.Add(HANDLER(OnInputSubmit));
    view.OnTap("SendBtn", HANDLER(OnSendBtnClick));
    view.OnTap("PrivateBtn", {this, [this] { SetPrivateMessageUI(false); }});
    view.Show("ADRewardUI", ADRewardUI::IsOffered());
    if (ADRewardUI::IsOffered())
        view["ADRewardUI"]->Add<ADRewardUI>();

    m_Channels = ChattingManager::ChannelsOn();
    const auto current = std::ranges::find(m_Channels, ChattingMgr().GetCurrentMessageType());
    SetActiveTab(current == m_Channels.end() ? 0 : int(current - m_Channels.begin()));
    TabbedFramePopupBase::InitScripts();
}

void ChattingPopup::SetCommonFrameUIData()
{
    std::vector<std::string> titles;
    for (const Channel channel : m_Channels)
        titles.push_back(LocalStringMgr().GetPopupTabTitle(TEXTS, int(channel)));
    m_CommonFrameUI->SetTexts(TEXTS);
    m_CommonFrameUI->SetTabTitles(titles);
    m_CommonFrameUI->SetTipSpace(ADRewardUI::IsOffered() ? VIDEO_BUTTON_ROOM : 0);

    ChattingManager& chat = ChattingMgr();
    chat.m_IsChatPopupOpened = true;
    chat.ChatMessageListUpdatedCallBack.Add({this, [this]
                                             {
                                                 m_List->SetMessageListItem();
                                                 UpdateChatUI();
                                                 DropWhatWasSaid();
                                             }});
    chat.ChatBlackListUpdatedCallBack.Add({this, [this] { m_List->ResetMessageListItem(); }});
    chat.ChatMessageCountUpdatedCallBack.Add(HANDLER(ResetChatMessageNewMark));
    User().ChatAndMessageBlockUpdateCallBack.Add(HANDLER(UpdateChatUI));
}

void ChattingPopup::DestroyPopup()
{
    ChattingMgr().m_IsChatPopupOpened = false;
    if (ChattingMgr().GetCurrentMessageType() == Channel::None)
        ChattingMgr().SetCurrentMessageType(ChattingMgr().FirstChannel());
    TabbedFramePopupBase::DestroyPopup();
}

// ---- Chat channels

Channel ChattingPopup::ShownChannel() const
{
    return size_t(ActiveTab()) < m_Channels.size() ? m_Channels[size_t(ActiveTab())] : Channel::None;
}

void ChattingPopup::OnTabShown(int)
{
    m_CommonFrameUI->SetTip(TipOf(ShownChannel()));
    SetPrivateMessageUI(m_ChatPrivateModeDict[ShownChannel()]);
    ListenToChannel();
    if (ShownChannel() == Channel::Guild && !Guilds().HasJoinedGuild() && !m_IsMyGuildInfoLoaded)
        AskForOwnGuild();
}

void ChattingPopup::ListenToChannel()
{
    ChattingMgr().SetCurrentMessageType(WhyClosed(ShownChannel()).empty() ? ShownChannel() : Channel::None);
    m_List->ShowChannel(ShownChannel());
    ResetChatMessageNewMark();
    UpdateChatUI();
}

// A guild may have accepted the player since they signed in.
void ChattingPopup::AskForOwnGuild()
{
    const auto arrived = [this]
    {
        m_IsMyGuildInfoLoaded = true;
        ListenToChannel();
        if (Guilds().HasJoinedGuild())
            HttpNetMgr().GuildBuildingList({});
        else if (CurrTerritory()->IsArmyBase())
            HoldingSwitch::ReturnBaseAlert();
    };
    HttpNetMgr().MyGuildInfo(Reply().Then({this, arrived}).Failed(HANDLER(ClosePopup)));
}

void ChattingPopup::ResetChatMessageNewMark()
{
    for (size_t tab = 0; tab < m_Channels.size(); ++tab)
        ActivateNewMark(int(tab), ChattingMgr().IsNewMessage(m_Channels[tab]));
}

void ChattingPopup::UpdateChatUI()
{
    const View view = Contents();
    std::string notice = WhyClosed(ShownChannel());
    // "ClosedUI" is in the middle of the list of messages, so show it only if the list is empty.
    view.Show("ClosedUI", !notice.empty() && m_List->IsEmpty());
    view.SetText("ClosedLabel", notice);
    if (notice.empty() && !User().CanChatting())
        notice = Words(BlockSendChatting, TimeMgr().DateTimeBaseString(User().m_ChattingEndTime));
    view.SetText("MessageUI", notice);
    view.Show("MessageUI", !notice.empty());
    view.Show("InputUI", notice.empty());
}

// ---- Private messages

void ChattingPopup::OnPrivateNickNameInputClickCallBack(bool isOK, const std::string& nickName)
{
    if (!isOK)
        return;
    if (nickName == User().m_NickName)
        return GL::Inst().ShowAlertPopup(InvalidNickNameTitle, ChattingPrivateMyselfMessage);
    SetPrivateUserNickName(nickName);
}

void ChattingPopup::SetPrivateUserNickName(const std::string& nickName)
{
    m_ChatPrivateNicknameDict[ShownChannel()] = nickName;
    SetPrivateMessageUI(true);
}

// If the player hasn't chosen whom to whisper to, the messages go to everybody.
void ChattingPopup::SetPrivateMessageUI(bool isPrivate)
{
    const View view = View(m_PopupPanelObj).At("InputUI");
    const std::string& target = m_ChatPrivateNicknameDict[ShownChannel()];
    const bool whispers = isPrivate && !target.empty();
    m_ChatPrivateModeDict[ShownChannel()] = whispers;
    view.Show("AllBtn", !whispers);
    view.Show("PrivateBtn", whispers);
    view.Show("PrivateLabel", whispers);
    view.SetText("PrivateLabel", Format("[{0} {1}]", DisplayText(Caption::ChattingPrivateTo), Literal(target)));
    const float room = whispers ? view.Get<Label>("PrivateLabel")->PrintedSize().x + INPUT_GAP : 0;
    view.Get<EdgeAnchor>("ContentsInput")->Tie(EdgeAnchor::LEFT, 0, INPUT_LEFT + room);
}

void ChattingPopup::OnNoPrivateTarget()
{
    SetPrivateUserNickName("");
    OnRefused();
}

// ---- Writing and sending messages

void ChattingPopup::OnInputContentsInput()
{
    const std::string clean = Text::Replace(Text::Replace(m_Input->Value(), "[", ""), "]", "");
    if (clean != m_Input->Value())
        m_Input->SetValue(clean);
    // The draft is the text in the field. While a line is being sent, the draft must also keep that line, since sending
    // may fail.
    Draft draft = m_CanSend ? Draft() : Draft::Load();
    draft.text = clean;
    draft.Keep();
}

void ChattingPopup::OnInputSubmit()
{
    OnSendBtnClick();
    // The return key has removed the focus from the field. If the line is being sent, set the focus again, so that the
    // player can type the next line.
    m_Input->SetFocus(!m_CanSend);
}

void ChattingPopup::OnSendBtnClick()
{
    if (!User().CanChatting())
        return UpdateChatUI();
    const std::string text = Text::Trim(m_Input->Value());
    const std::string line = FirstLineOf(text);
    if (!m_CanSend || line.empty())
        return;
    if (!ChattingManager::CheckChatMessageFilter(line))
        return GL::Inst().ShowAlertPopup(InvalidInputFilterTitle, InvalidInputFilterMessage);

    const std::string rest = Text::Trim(text.substr(line.size()));
    Draft{rest, line, ShownChannel(), ChattingMgr().GetLastMsgID(ShownChannel())}.Keep();
    SetInput(rest);
    SetSendButton(false);
    const auto onFailed = [this]
    {
        ShowDraft();
        SetSendButton(true);
        ChattingMgr().UpdateMessageList();
    };
    // Has no owner, since the player may have closed the chat. They may also have sent another line since then.
    const auto onSent = [line, coolDown = Handler<>(HANDLER(CoolDown))]
    {
        if (const Draft draft = Draft::Load(); draft.sent == line)
            Draft{draft.text}.Keep();
        coolDown.CallIfAlive();
    };
    // An earlier failure may have left the chat client without a channel.
    ChattingMgr().SetCurrentMessageTypeQuietly(ShownChannel());
    using Result = ChatSendMessageCBData;
    ChattingMgr().RequestSendMessage(
        line, Reply(&Result::SendResCode)
                  .Then(onSent)
                  .Alert(Result::CHATTING_INVALID_MESSAGE, InvalidInputFilterTitle, InvalidInputFilterMessage,
                         HANDLER(OnRefused))
                  .Alert(Result::CHATTING_NOT_EXIST_PRIVATE_TARGET, ChattingPrivateErrorTitle,
                         ShownChannel() == Channel::Guild     ? ChattingPrivateErrorGuildMessage
                         : ShownChannel() == Channel::Kingdom ? ChattingPrivateErrorKingdomMessage
                                                              : ChattingPrivateErrorCommonMessage,
                         HANDLER(OnNoPrivateTarget))
                  .Failed({this, onFailed})
                  .Behind(Cover::None));
}

void ChattingPopup::OnRefused()
{
    Draft{Draft::Load().SentAndText()}.Keep();
    ShowDraft();
    CoolDown();
}

void ChattingPopup::ShowDraft()
{
    SetInput(Draft::Load().SentAndText());
}

void ChattingPopup::SetInput(const std::string& text)
{
    // After a failed send, `text` is the unsent line plus what the player has typed since. Together they may exceed the
    // limit for one message, so raise the field's limit.
    m_Input->SetLimit(std::max(ChattingMgr().Config().MaxMessageCharCount, Text::Length(text)));
    m_Input->SetValue(text);
}

// If the reply to a sent line was lost, removes the line from the draft once the chat shows it.
void ChattingPopup::DropWhatWasSaid()
{
    const Draft draft = Draft::Load();
    if (!draft.IsSaid())
        return;
    Draft{draft.text}.Keep();
    SetInput(draft.text);
}

void ChattingPopup::SetSendButton(bool isActive)
{
    const View view = View(m_PopupPanelObj).At("InputUI");
    m_CanSend = isActive;
    view.Show("SendBtn", isActive);
    view.Show("CoolDownBtn", !isActive);
    view.SetText("CoolDownBtn", std::to_string(int(ChattingMgr().Config().ChatSendMessageInterval)));
}

void ChattingPopup::CoolDown()
{
    StartRoutine(this, ActivateSendBtn());
}

Routine ChattingPopup::ActivateSendBtn()
{
    for (float left = ChattingMgr().Config().ChatSendMessageInterval; left > 0; --left)
    {
        View(m_PopupPanelObj).SetText("CoolDownBtn", std::to_string(int(left)));
        co_await Seconds(1);
    }
    SetSendButton(true);
}
