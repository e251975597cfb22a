#pragma once

#include "Project/Data/GLEnum/Community.h"
#include "Project/Popup/Base/FramePopupBase.h"

class MessageListPopupContentsUI;
class MessageWriteUI;

// The mailbox: the form for a letter, the two halves of the inbox, and what was kept. Its tabs are MessageListType's.
class MessageListPopup : public TabbedFramePopupBase
{
public:
    // Each opens it.
    static void ShowInbox();
    static void WriteTo(const std::string& nickName);
    static void WriteToGuild(int64_t guildID, const std::string& guildName);
    static void WriteToFamily();

    // Turns to the form, with a letter to this one lord.
    void ReplyTo(const std::string& nickName);

    GLEnum::MessageTarget m_MessageTarget = GLEnum::MessageTarget::User;
    // The first form takes it.
    std::string m_TargetNickname;
    int64_t m_TargetGuildID = -1;
    std::string m_TargetGuildName;

private:
    void InitScripts() override;
    void SetCommonFrameUIData() override;
    void OnTabShown(int tabIndex) override;
    void ShowNewMarks();

    Ref<MessageListPopupContentsUI> m_ContentsUI;
    Ref<MessageWriteUI> m_WriteUI;
};
