#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Base/FramePopupBase.h"

class MailGifts;
class MessageListPopupContentsUI;
struct UserMessageData;

// One mail in full, and from there its neighbours. The mailbox keeps or deletes it once this has closed.
class MessageDetailPopup : public MiniFramePopupBase
{
public:
    void DestroyPopup() override;
    // The mailbox has listed anew: this mail's record may be another one now.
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
    // Gives its height.
    float ShowResult(bool isFirstPage);
    void ShowButtons();
    void ShowNextMessage(bool isNext);
    void CloseWith(Wish wish);
    void OnReplyBtnClick();
    void OnForwardBtnClick();
    void OnLogBtnClick();
    void OnLogRead();

    // ---- What a mail asks (MessageDetailPopup.Requests.cpp)

    void RequestCall(bool isAccept);
    void OnAnswered();
    void RequestShrineExplore(bool isAccept);
    // Without a hero it refuses.
    void AnswerExploration(int64_t hiredID);
    void AnswerFamily(bool isAccept);
    void AnswerInvitation(bool isAccept);
    void OnGuildJoined();
    void RequestDiplomacyGuild(bool isAccept);

    Ref<MailGifts> m_Gifts;
    int m_CurrPage = 0;
    Wish m_Wish = Wish::None;
};
