#pragma once

#include "Project/Data/GLEnum/Community.h"
#include "Project/Popup/List/RecyclerView.h"

class CommonListUI;
class MailGifts;
class MessageDetailPopup;
class MessageListPopup;
class PagerUI;
class PopupBase;
struct MessageListCBData;
struct UserMessageData;

// Lists the mails of one tab.
class MessageListPopupContentsUI : public RecyclerView
{
public:
    using Mail = Ptr<UserMessageData>;

    void ShowBox(GLEnum::MessageListType box);
    void ShowMessageDetail(const Mail& mail);
    // Calls `onMail` with the mail after or before the open one, which may be on another page. If there is no such
    // mail, only shows the player a message.
    void ShowNextMessage(bool isNext, Handler<Mail> onMail);
    void TakeGift(const Mail& mail, Vec2 buttonPosition);
    void Keep(const Mail& mail);
    void Delete(const std::vector<int64_t>& messageIDs);
    void RedrawRows();
    // Loads the list again, since its mails may be gone or have changed. Keeps the scroll position, and updates the
    // open mail.
    void ReadAgain();

    Ref<MessageListPopup> m_Popup;

private:
    void OnCreate() override;
    void ShowEmptyMessageUI(bool isEmpty) override;

    bool IsKeptBox() const { return m_Box == GLEnum::MessageListType::Keep; }
    // The rows of the list: the mails, and separators that show a date. Kept mails have no separators.
    std::vector<Mail> Entries() const;
    std::vector<Mail> MailsInBox() const;
    void ListFrom(int64_t page);
    void ReadBox(int64_t page);
    void AskForPage(int64_t page, const Handler<>& onShown = {});
    Mail NeighbourOfOpenMail(bool isNext) const;
    bool ShowPage(int64_t page, const MessageListCBData& result);
    void ShowList();
    void ShowFooter();
    void OnTopPopupChanged(const Ref<PopupBase>& top);
    void OnLoadFailed();
    void OnRemoved(const std::vector<int64_t>& messageIDs);
    void SelectAll();
    void DeleteSelected();

    GLEnum::MessageListType m_Box = GLEnum::MessageListType::None;
    std::vector<Mail> m_Mails;
    bool m_IsKeepingListLoaded = false;
    int64_t m_CountPerPage = 0;
    int64_t m_TotalMessageCount = 0;
    Ref<CommonListUI> m_List;
    Ref<PagerUI> m_Pager;
    Ref<MailGifts> m_Gifts;
    Ref<MessageDetailPopup> m_OpenMail;
};
