#pragma once

#include "Project/Data/GLEnum/Application.h"
#include "Project/Popup/Base/FramePopupBase.h"

// The form that sends a message to customer service: from a lord, from a guest, or about a scene of the story.
class CustomerMessagePopup : public MiniFramePopupBase
{
public:
    static constexpr float POPUP_WIDTH = 900;
    static constexpr float POPUP_HEIGHT = 600;

    void LateLoadPopup() override;

    GLEnum::CustomerMessagePopupType m_PopupType = GLEnum::CustomerMessagePopupType::Default;
    // When empty, those of the support form.
    std::string m_Title;
    std::string m_Tip;
    // The text to start from, and an explanation below it that goes at the first touch.
    std::string m_Contents;
    std::string m_TipContents;
    // Sent as the subject of a message about the story; the player never sees it.
    std::string m_HideContents;

private:
    void InitDefaults() override { SetPopupSize(POPUP_WIDTH, POPUP_HEIGHT); }
    void InitScripts() override;
    void SetCommonFrameUIData() override;
};
