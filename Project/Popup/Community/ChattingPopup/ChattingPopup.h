#pragma once

#include "Project/Data/GLEnum/Community.h"
#include "Project/Popup/Base/FramePopupBase.h"

class ChattingMessageListUI;
class TextInput;

// The chat, with a tab for each channel that is switched on in the options. It opens on the current one.
class ChattingPopup : public TabbedFramePopupBase
{
public:
    void DestroyPopup() override;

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

    void OnInputContentsInput();
    void OnSendBtnClick();
    void SetSendButton(bool isActive);
    void CoolDown();
    Routine ActivateSendBtn();

    std::vector<Channel> m_Channels;
    Ref<ChattingMessageListUI> m_List;
    Ref<TextInput> m_Input;
    bool m_CanSend = true;
    bool m_IsMyGuildInfoLoaded = false;
};
