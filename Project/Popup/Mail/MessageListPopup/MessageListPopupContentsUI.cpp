#include "Project/Popup/Mail/MessageListPopup/MessageListPopupContentsUI.h"

#include "Engine/Interface/Label.h"
#include "Engine/Interface/ScrollView.h"
#include "Engine/Interface/Sprite.h"
#include "Engine/Interface/Tween.h"
#include "Project/Data/Mail/UserMessageData.h"
#include "Project/Global/Managers/Time/TimeManager.h"
#include "Project/Network/Http/Protocol/Mail.h"
#include "Project/Popup/List/CommonListUI.h"
#include "Project/Popup/List/PagerUI.h"
#include "Project/Popup/Mail/MailGifts.h"
#include "Project/Popup/Mail/MessageDetailPopup/MessageDetailPopup.h"
#include "Project/Popup/Mail/MessageListPopup/MessageListPopup.h"
#include "Project/Popup/Screen.h"

using GLEnum::MessageType;

namespace
{
constexpr int64_t MAX_PAGE_COUNT = 9999;
constexpr float MAILICON_ALPHA_OLD = 0.7f;
// The width of the check box, the icon and the button. The title gets the rest of the row's width.
constexpr float BESIDE_THE_TITLE = 330;

bool IsMail(const Ptr<UserMessageData>& entry)
{
    return entry->m_MessageType != MessageType::DateSplite;
}

// A row with a mail, or with the date of the mails below it.
class MessageListItemUI : public RecyclerRow<UserMessageData>
{
public:
    void SetUIData() override
    {
        const View view = Node();
        const bool isMail = IsMail(m_Data);
        for (const char* part : {"BGSprite", "Anchor_L", "Anchor_R"})
            view.Show(part, isMail);
        view.Show("Anchor_M", !isMail);
        if (!isMail)
            return view.SetText("DateLabel", TimeMgr().DateString(m_Data->m_CreatedTime));

        view.SetText("TitleLabel", StringUtil::ProcessWidgetText(m_Data->Title() + Suffix()));
        view.Show("Replay", !m_Data->HasGiftToReceive() && m_Data->IsLetter() && !m_Data->ReplyTarget().empty());
        view.Show("Gift", m_Data->HasGiftToReceive());
        view.Show("NewSprite", m_Data->IsNew());
        view.Show("Tick", m_Data->m_IsSelected);
        ShowIcon(*view.Get<Sprite>("MailSprite"));
    }

    Ref<MessageListPopupContentsUI> m_ContentsUI;

private:
    void FindObjects() override
    {
        RecyclerRow::FindObjects();
        const View view = Node();
        view.Get<Label>("TitleLabel")->SetWidth(int(m_StretchXWidth - BESIDE_THE_TITLE));
        view.OnTap("BGSprite", {this, [this] { m_ContentsUI->ShowMessageDetail(m_Data); }});
        view.OnTap("CheckBox", HANDLER(OnCheckBoxClick));
        view.OnTap("Replay", {this, [this] { m_ContentsUI->m_Popup->ReplyTo(m_Data->ReplyTarget()); }});
        view.OnTap("Gift", {this, [this, view] { m_ContentsUI->TakeGift(m_Data, view["Gift"]->WorldPosition()); }});
    }

    void OnCheckBoxClick()
    {
        m_Data->m_IsSelected = !m_Data->m_IsSelected;
        SetUIData();
    }

    std::string Suffix() const
    {
        if (!m_Data->IsLetter())
            return {};
        return " " + Words(m_Data->IsUserRecvMessage() ? Message::UserRecvMessageTitleNickname
                                                       : Message::UserSendedMessageTitleNickname,
                           Literal(m_Data->SenderNickName()));
    }

    // The icon of an unread mail moves only for a moment after it is shown, so that the screen needn't be drawn all the
    // time.
    void ShowIcon(Sprite& icon) const
    {
        const bool isOld = m_Data->IsOld();
        icon.SetSpriteName(SNConst::GetMessageIconSpriteName(
            isOld && m_Data->IsUserRecvMessage() ? MessageType::Old : m_Data->m_MessageType));
        if (!icon.Entry())
            icon.SetSpriteName(SNConst::GetMessageIconSpriteName(MessageType::User));
        icon.SetAlpha(isOld ? MAILICON_ALPHA_OLD : 1);
        for (const Ref<Tween>& tween : icon.Node().GetAll<Tween>())
        {
            tween->Rewind();
            tween->SetEnabled(!isOld);
        }
    }
};
} // namespace

// ---- The list of mails

void MessageListPopupContentsUI::OnCreate()
{
    const View view = Node();
    m_List = view.Get<CommonListUI>("ListUI");
    m_Pager = view.Get<PagerUI>("Pager");
    m_Pager->m_Ask = {this, [this](int64_t page) { AskForPage(page); }};
    m_Gifts = Node().Add<MailGifts>(
        [this](MailGifts& gifts)
        {
            gifts.m_OnChanged = HANDLER(RedrawRows);
            gifts.m_ReadAgain = HANDLER(ReadAgain);
        });
    view.OnTap("SelectAll", HANDLER(SelectAll));
    view.OnTap("DeleteSelected", HANDLER(DeleteSelected));
    PopupMgr().PopupUpdatedCallBack.Add(HANDLER(OnTopPopupChanged));
}

void MessageListPopupContentsUI::ShowBox(GLEnum::MessageListType box)
{
    m_Box = box;
    m_Mails.clear();
    ListFrom(0);
}

void MessageListPopupContentsUI::ListFrom(int64_t page)
{
    ClearViewItem();
    m_List->ShowEmptyMessage(true, "");
    View(Node()).Show("ListButtonUI", false);
    ReadBox(page);
}

void MessageListPopupContentsUI::ReadAgain()
{
    m_IsKeepingListLoaded = false;
    ReadBox(m_Pager->Page());
}

void MessageListPopupContentsUI::ReadBox(int64_t page)
{
    if (!IsKeptBox())
        return AskForPage(page);
    if (m_IsKeepingListLoaded)
        return ShowList();
    const auto onListed = [this]
    {
        m_IsKeepingListLoaded = true;
        ShowList();
    };
    HttpNetMgr().MessageKeepList(Reply().Then({this, onListed}).Failed(HANDLER(OnLoadFailed)));
}

void MessageListPopupContentsUI::AskForPage(int64_t page, const Handler<>& onShown)
{
    using Group = GLEnum::MessageGroupType;
    const auto onListed = [=, this](const MessageListCBData& result)
    {
        if (ShowPage(page, result))
            onShown();
    };
    HttpNetMgr().MessageList(page, m_Box == GLEnum::MessageListType::Important ? Group::Important : Group::Normal,
                             GLEnum::NormalMessageType::All,
                             Reply<MessageListCBData>().Then({this, onListed}).Failed(HANDLER(OnLoadFailed)));
}

void MessageListPopupContentsUI::OnLoadFailed()
{
    if (!IsListLoaded())
        m_Popup->ClosePopup();
}

bool MessageListPopupContentsUI::ShowPage(int64_t page, const MessageListCBData& result)
{
    const bool isTurned = page != m_Pager->Page();
    if (!m_Pager->Arrived(page, result.TotalMessageCount, result.CountPerPage))
        return false;
    // If the same page was loaded again, keep its scroll position.
    if (isTurned)
        ClearViewItem();
    m_CountPerPage = result.CountPerPage;
    m_TotalMessageCount = result.TotalMessageCount;
    ShowList();
    return true;
}

// Loads the list again after a second mailbox was open above this one, since both share the mails in the model.
void MessageListPopupContentsUI::OnTopPopupChanged(const Ref<PopupBase>& top)
{
    const bool isOnTop = top.Get() == m_Popup.Get() || top.Get() == m_OpenMail.Get();
    if (isOnTop && Node().IsActive() && IsListLoaded() && m_Mails != MailsInBox())
        ListFrom(m_Pager->Page());
}

std::vector<Ptr<UserMessageData>> MessageListPopupContentsUI::MailsInBox() const
{
    std::vector<Mail> mails = IsKeptBox() ? User().GetKeepingMessageDataList() : User().GetUserMessageDataList();
    std::erase_if(mails, std::not_fn(IsMail));
    return mails;
}

std::vector<Ptr<UserMessageData>> MessageListPopupContentsUI::Entries() const
{
    return IsKeptBox() ? m_Mails : UserInfoData::WithDates(m_Mails);
}

void MessageListPopupContentsUI::ShowList()
{
    const std::vector<Mail> before = std::exchange(m_Mails, MailsInBox());
    // A page that is loaded again has new records, so copy the ticks to them.
    for (const Mail& ticked : before)
        if (const Mail mail = User().FindMessage(ticked->m_MessageID); mail && ticked->m_IsSelected)
            mail->m_IsSelected = true;
    if (IsListLoaded())
        ReplaceRecyclerView(Entries());
    else
        SetRecyclerView<MessageListItemUI>(m_List->ItemPanel(), m_List->ItemPanel()->Find("MessageItemUI"), Entries(),
                                           [this](MessageListItemUI& row) { row.m_ContentsUI = this; });
    ShowFooter();
    if (m_OpenMail)
        m_OpenMail->OnListed(m_Mails);
}

void MessageListPopupContentsUI::ShowFooter()
{
    const int64_t total = IsKeptBox() ? User().GetKeepingMessageCount() : m_TotalMessageCount;
    const int64_t before = IsKeptBox() ? 0 : m_Pager->Page() * m_CountPerPage;
    const int64_t last = IsKeptBox() ? total : std::min(before + m_CountPerPage, total);
    const auto figure = [](int64_t count) { return StringUtil::GetCountString(MAX_PAGE_COUNT, count); };
    const View view = Node();
    view.Show("ListButtonUI", true);
    view.Show("SelectAll", !m_Mails.empty());
    view.Show("DeleteSelected", !m_Mails.empty());
    view.Show("Pager", !m_Mails.empty() && !IsKeptBox());
    const int64_t first = std::min(before + 1, last);
    view.SetText("InfoLabel", Words(Message::MessagePageInfo, figure(total), figure(first), figure(last)));
}

void MessageListPopupContentsUI::ShowEmptyMessageUI(bool isEmpty)
{
    m_List->ShowEmptyMessage(isEmpty,
                             IsKeptBox() ? Message::NoInfoKeepMessageMessage : Message::NoInfoUserMessageMessage);
}

void MessageListPopupContentsUI::RedrawRows()
{
    for (const Ref<MessageListItemUI>& row : ViewItemUIDataList<MessageListItemUI>())
        row->SetUIData();
}

// ---- Opening a mail

void MessageListPopupContentsUI::ShowMessageDetail(const Mail& mail)
{
    const Ref<MessageDetailPopup> detail = PopupMgr().ShowPopup<MessageDetailPopup>();
    detail->m_UserMessageData = mail;
    detail->m_MessageListPopupContentsUI = this;
    m_OpenMail = detail;
}

// Returns the mail after or before the open mail, or null if the list has none. Don't search the list for the open mail
// itself: new mails may have moved it to another page.
Ptr<UserMessageData> MessageListPopupContentsUI::NeighbourOfOpenMail(bool isNext) const
{
    Mail before;
    for (const Mail& mail : m_Mails)
    {
        const int order = mail->CompareTo(*m_OpenMail->m_UserMessageData);
        if (order > 0)
            return isNext ? mail : before;
        if (order < 0)
            before = mail;
    }
    return isNext ? nullptr : before;
}

void MessageListPopupContentsUI::ShowNextMessage(bool isNext, Handler<Mail> onMail)
{
    if (const Mail neighbour = NeighbourOfOpenMail(isNext))
        return onMail(neighbour);
    if (IsKeptBox())
        return GL::Inst().ShowInstantMessage(isNext ? Message::NoInfoNextMessage : Message::NoInfoPrevMessage);
    const auto turn = [=, this]
    {
        const auto onShown = [=, this]
        {
            m_List->ItemPanel()->Get<ScrollView>()->SetAmount(isNext ? 0 : 1);
            ShowNextMessage(isNext, onMail);
        };
        m_Pager->Turn(isNext, {this, [=, this](int64_t page) { AskForPage(page, onShown); }});
    };
    if (isNext || m_Pager->Page() == 0)
        return turn();
    // New mails may have moved the wanted mail to the current page, so load this page again.
    AskForPage(m_Pager->Page(), {this, [=, this]
                                 {
                                     const Mail neighbour = NeighbourOfOpenMail(isNext);
                                     neighbour ? onMail(neighbour) : turn();
                                 }});
}

void MessageListPopupContentsUI::TakeGift(const Mail& mail, Vec2 buttonPosition)
{
    m_Gifts->Take(mail, buttonPosition);
}

// ---- Keeping and deleting mail

void MessageListPopupContentsUI::SelectAll()
{
    const bool wereAll = std::ranges::all_of(m_Mails, [](const Mail& mail) { return mail->m_IsSelected; });
    for (const Mail& mail : m_Mails)
        mail->m_IsSelected = !wereAll;
    RedrawRows();
}

void MessageListPopupContentsUI::DeleteSelected()
{
    std::vector<int64_t> messageIDs;
    for (const Mail& mail : m_Mails)
        if (mail->m_IsSelected && !mail->HasGiftToReceive())
            messageIDs.push_back(mail->m_MessageID);
    if (!messageIDs.empty())
        Delete(messageIDs);
}

void MessageListPopupContentsUI::Delete(const std::vector<int64_t>& messageIDs)
{
    using Flag = GLEnum::MessageKeepFlag;
    using Result = MessageDeleteCBData;
    HttpNetMgr().MessageDelete(messageIDs, int(IsKeptBox() ? Flag::Keep : Flag::Normal),
                               Reply(&Result::DeleteResCode)
                                   .Then({this, [this, messageIDs] { OnRemoved(messageIDs); }})
                                   .Failed(HANDLER(ReadAgain))
                                   .On(Result::DELETE_FAIL_INVALID, {this, [this] { OnRemoved({}); }}));
}

void MessageListPopupContentsUI::Keep(const Mail& mail)
{
    using enum Message;
    if (User().GetKeepingMessageCount() >= Tuning().m_MessageMaxCountToKeep)
        return GL::Inst().ShowAlertPopup(ExceedMsgKeepCountTitle, ExceedMsgKeepCountMessage);
    m_IsKeepingListLoaded = false;
    using Result = MessageKeepCBData;
    HttpNetMgr().MessageKeep(mail->m_MessageID,
                             Reply(&Result::KeepResCode)
                                 .Then({this, [this, id = mail->m_MessageID] { OnRemoved({id}); }})
                                 .Failed(HANDLER(ReadAgain))
                                 .Alert(Result::KEEP_FAIL_MAXCOUNT, ExceedMsgKeepCountTitle, ExceedMsgKeepCountMessage)
                                 .Invalid({Result::KEEP_FAIL_INVALID}, HANDLER(ReadAgain)));
}

// If the page now has too few mails, loads it again, so that mails from the next page fill it. If the page no longer
// exists, the last page is loaded instead.
void MessageListPopupContentsUI::OnRemoved(const std::vector<int64_t>& messageIDs)
{
    std::erase_if(m_Mails, [&](const Mail& mail) { return std::ranges::count(messageIDs, mail->m_MessageID) > 0; });
    ReplaceRecyclerView(Entries());
    m_TotalMessageCount -= std::ssize(messageIDs);
    ShowFooter();
    if (IsKeptBox() || !m_Pager->Arrived(m_Pager->Page(), m_TotalMessageCount, m_CountPerPage))
        return;
    const int64_t due = std::min(m_CountPerPage, m_TotalMessageCount - m_Pager->Page() * m_CountPerPage);
    if (std::ssize(m_Mails) < due)
        m_Pager->Reload();
}
