#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Base/FramePopupBase.h"

struct ChattingMessageData;
struct ChattingUserData;

// The card of somebody who has spoken in the chat, with what the player can do about him.
class ChattingUserMngPopup : public Mini2FramePopupBase
{
public:
    // Fetches the card, and opens it.
    static void ShowSenderOf(const ChattingMessageData& message);

    MutablePtr<ChattingUserData> m_chattingUserData;
    std::string m_PositionGradeName;
    // Gets the name of him whom the player wants to whisper to.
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
