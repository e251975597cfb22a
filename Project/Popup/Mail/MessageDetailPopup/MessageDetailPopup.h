#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Base/FramePopupBase.h"

class MailGifts;
class MessageListPopupContentsUI;
struct UserMessageData;

// Shows a whole mail, with buttons for the previous and the next one. If the player chooses to keep or to delete the
// mail, the mailbox does so after this popup has closed.
class MessageDetailPopup : public MiniFramePopupBase
{
public:
    void DestroyPopup() override;
    // To be called when the mailbox has loaded its list again, since the record of this mail may have been replaced.
    void OnListed(const std::vector<Ptr<UserMessageData>>& mails);

    Ptr<UserMessageData> m_UserMessageData;
    Ref<MessageListPopupContentsUI> m_MessageListPopupContentsUI;

private:
    enum class Wish
    {
        None,
        Keep,
        Delete
    };

    void InitDefaults() override { SetPopupSize(900, 690); }
    void InitScripts() override;
    void SetCommonFrameUIData() override;

    void UpdateMessageUI(Ptr<UserMessageData> mail);
    void ReadContents();
    void ShowPage(int page);
    // On the first page of a report, shows its picture and its counts, and returns their height. Otherwise returns 0.
    float ShowResult(bool isFirstPage);
    void ShowButtons();
    void ShowNextMessage(bool isNext);
    void CloseWith(Wish wish);
    void OnReplyBtnClick();
    void OnForwardBtnClick();
    void OnLogBtnClick();
    void OnLogRead();

    // ---- Answering requests in a mail (MessageDetailPopup.Requests.cpp)

    void RequestCall(bool isAccept);
    void OnAnswered();
    void RequestShrineExplore(bool isAccept);
    // Sends this hero to the exploration. NO_HERO (-1) refuses the invitation.
    void AnswerExploration(int64_t hiredID);
    void AnswerFamily(bool isAccept);
    void AnswerInvitation(bool isAccept);
    void OnGuildJoined();
    void RequestDiplomacyGuild(bool isAccept);

    // ---- Member variables

    Ref<MailGifts> m_Gifts;
    int m_CurrPage = 0;
    Wish m_Wish = Wish::None;
};
