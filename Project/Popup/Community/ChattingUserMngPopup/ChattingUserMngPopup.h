#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Base/FramePopupBase.h"

struct ChattingMessageData;
struct ChattingUserData;

// The profile of somebody in the chat, with buttons for what the player can do, such as block, write to or invite them.
class ChattingUserMngPopup : public Mini2FramePopupBase
{
public:
    // Requests the profile of the message's sender, and then opens the popup. For the player's own private message,
    // this is the profile of its receiver.
    static void ShowSenderOf(const ChattingMessageData& message);

    MutablePtr<ChattingUserData> m_chattingUserData;
    std::string m_PositionGradeName;
    // Called with the name of the person to whom the player wants to write a private message.
    Handler<std::string> m_SendPrivateMessageClick;

private:
    void InitScripts() override;
    void SetCommonFrameUIData() override;
    void ShowCard() const;
    std::vector<const char*> Buttons() const;
    void SetButtonUIData();

    void OnPrivateMessageBtnOKClick();
    void SetBlocked(bool isBlocked);
    void OfferFamily();
    void CancelFamily();
    void OfferInvitation();
    void Invite();
    void CancelInvitation();
    void SetFamilyState(int state);
    void SetInvited(bool isInvited);
};
