#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Dialogs/InputPopup/InputPopup.h"

struct UserMessageData;

// Sends a copy of a mail to a lord, or to the player's own guild.
class ForwardInputPopup : public InputPopup
{
public:
    void OnInputBtnClick(bool inputOK, std::string_view inputString) override;

    Ptr<UserMessageData> m_UserMessageData;

private:
    void InitScripts() override;
    void SetCommonFrameUIData() override;
    bool Accepts(const std::string& text) const override;
    void Select(bool isUser);
    void Forward(const std::string& name);
    void OnForwarded();

    bool m_SelectUser = true;
    // The lord's name as typed. It is kept while the field shows the guild's name.
    std::string m_TypedName;
};
