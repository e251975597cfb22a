#pragma once

#include "Project/Data/GLEnum/Community.h"
#include "Project/Popup/Base/FramePopupBase.h"

#include <map>

class ChattingMessageListUI;
class TextInput;

// The chat, with a tab for each channel that is switched on in the options. It opens at the chat client's current
// channel.
class ChattingPopup : public TabbedFramePopupBase
{
public:
    void DestroyPopup() override;

    // Sets whom the player whispers to in the channel that is shown. An empty name means everybody.
    void SetPrivateUserNickName(const std::string& nickName);
    // If `isOK`, the player whispers to `nickName` from now on. The player's own name is refused.
    void OnPrivateNickNameInputClickCallBack(bool isOK, const std::string& nickName);

private:
    using Channel = GLEnum::ChattingMessageType;

    void InitScripts() override;
    void SetCommonFrameUIData() override;
    void OnTabShown(int tabIndex) override;

    Channel ShownChannel() const;
    void ListenToChannel();
    void AskForOwnGuild();
    void ResetChatMessageNewMark();
    void UpdateChatUI();

    void SetPrivateMessageUI(bool isPrivate);
    void OnInputContentsInput();
    void OnInputSubmit();
    void OnSendBtnClick();
    void OnRefused();
    void ShowDraft();
    void SetInput(const std::string& text);
    void DropWhatWasSaid();
    void SetSendButton(bool isActive);
    void CoolDown();
    void OnNoPrivateTarget();
    Routine ActivateSendBtn();

    std::vector<Channel> m_Channels;
    // Whom the player last chose to whisper to in each channel. The names stay while the player speaks to everybody.
    std::map<Channel, std::string> m_ChatPrivateNicknameDict;
    std::map<Channel, bool> m_ChatPrivateModeDict;
    Ref<ChattingMessageListUI> m_List;
    Ref<TextInput> m_Input;
    bool m_CanSend = true;
    bool m_IsMyGuildInfoLoaded = false;
};
