#pragma once

#include "Project/Data/GLEnum/Community.h"
#include "Project/Popup/Base/FramePopupBase.h"

class MessageListPopupContentsUI;
class MessageWriteUI;

// The mailbox: the form to write a mail, the normal mails, the important mails, and those that the player keeps. The
// tabs are those of MessageListType.
class MessageListPopup : public TabbedFramePopupBase
{
public:
    // Each of these opens the mailbox.
    static void ShowInbox();
    static void WriteTo(const std::string& nickName);
    static void WriteToGuild(int64_t guildID, const std::string& guildName);
    static void WriteToFamily();

    // Opens the form with a letter to this lord.
    void ReplyTo(const std::string& nickName);

    GLEnum::MessageTarget m_MessageTarget = GLEnum::MessageTarget::User;
    // The name of the lord to whom the player writes. When the form is shown, it copies this name, and then empties
    // this string.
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
