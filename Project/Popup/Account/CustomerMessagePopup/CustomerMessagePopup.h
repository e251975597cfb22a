#pragma once

#include "Project/Data/GLEnum/Application.h"
#include "Project/Popup/Base/FramePopupBase.h"

// The form for messages to customer service, and for suggestions about a scene of the story (type `VNovel`).
class CustomerMessagePopup : public MiniFramePopupBase
{
public:
    static constexpr float POPUP_WIDTH = 900;
    static constexpr float POPUP_HEIGHT = 600;

    void LateLoadPopup() override;

    GLEnum::CustomerMessagePopupType m_PopupType = GLEnum::CustomerMessagePopupType::Default;
    // The form's title and tip. An empty text is replaced by the standard one.
    std::string m_Title;
    std::string m_Tip;
    // The initial text of the message, and an explanation below it that disappears when the player first touches the
    // text.
    std::string m_Contents;
    std::string m_TipContents;
    // Sent as the subject of a message about the story; the player never sees it.
    std::string m_HideContents;

private:
    void InitDefaults() override { SetPopupSize(POPUP_WIDTH, POPUP_HEIGHT); }
    void InitScripts() override;
    void SetCommonFrameUIData() override;
};
