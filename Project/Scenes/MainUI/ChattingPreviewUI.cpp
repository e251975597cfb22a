#include "Project/Scenes/MainUI/ChattingPreviewUI.h"

#include "Engine/Interface/Label.h"
#include "Project/Data/Chat/ChattingMessageData.h"
#include "Project/Data/ConfigData.h"
#include "Project/Global/Managers/Chatting/ChattingManager.h"
#include "Project/Popup/Community/ChattingPopup/ADRewardUI.h"
#include "Project/Popup/Community/ChattingPopup/ChattingPopup.h"
#include "Project/Popup/Screen.h"

using enum Message;

namespace
{
DisplayText PreviewText()
{
    ChattingManager& chat = ChattingMgr();
    if (!chat.IsChattingAvailable())
        return ChatServerNotAvailableMessage;
    if (const Ptr<ChattingMessageData> newest = chat.GetLastMessageData())
        return newest->IsPrivate() ? newest->GetPrivateMessageContentsForPreviewUI(newest->IsMine())
                                   : newest->GetMessageContentsForPreviewUI(false);
    return ChattingManager::GetTitleString(chat.GetCurrentMessageType(), GLEnum::ChattingMessageClass::User) + " " +
           DisplayText(ChatServerLoggedInMessage);
}
} // namespace

void ChattingPreviewUI::OnCreate()
{
    View(Node()).OnTap("BGSprite", HANDLER(ShowChattingPopup));
    ChattingMgr().ChatMessageListUpdatedCallBack.Add(HANDLER(SetUIData));
    ChattingMgr().ChatBlackListUpdatedCallBack.Add(HANDLER(SetUIData));
    ChattingMgr().ChatMessageCountUpdatedCallBack.Add(HANDLER(UpdateMarks));
    if (ADRewardUI::IsOffered())
        StartRoutine(WatchForReward());
}

// At the first call after a sign-in, no chat channel is chosen yet, so there is nothing to show. The main display
// chooses the channel after this call.
void ChattingPreviewUI::OnHoldingChanged()
{
    if (ChattingMgr().GetCurrentMessageType() != GLEnum::ChattingMessageType::None ||
        !ChattingMgr().IsChattingAvailable())
        SetUIData();
}

void ChattingPreviewUI::SetUIData()
{
    StringUtil::SetCroppedString(*View(Node()).Get<Label>("ContentsLabel"), std::string(PreviewText()));
}

void ChattingPreviewUI::UpdateMarks()
{
    const ChattingManager& chat = ChattingMgr();
    const bool hasNews =
        chat.IsChattingAvailable() &&
        std::ranges::any_of(ChattingManager::ChannelsOn(), [&](auto channel) { return chat.IsNewMessage(channel); });
    View(Node()).Show("NewMark", hasNews && !m_ShowADReward);
    View(Node()).Show("RewardMark", m_ShowADReward);
}

Routine ChattingPreviewUI::WatchForReward()
{
    for (;;)
    {
        co_await Seconds(1);
        const bool isDue = m_User && Config().ShowADReward() && m_User->ADTimeRemainingSeconds() == 0;
        if (std::exchange(m_ShowADReward, isDue) != isDue)
            UpdateMarks();
    }
}

// Opens the chat, and hides the mark for a video reward. If the player ignores the reward, the mark stays hidden.
void ChattingPreviewUI::ShowChattingPopup()
{
    if (ChattingMgr().IsChattingAvailable())
        PopupMgr().ShowPopup<ChattingPopup>();
    if (std::exchange(m_ShowADReward, false))
        Config().ShowADReward.Set(false);
    SetUIData();
    UpdateMarks();
}
