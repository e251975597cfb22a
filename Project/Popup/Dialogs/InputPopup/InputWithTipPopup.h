#pragma once

#include "Project/Popup/Dialogs/InputPopup/TextInputPopupBase.h"

// Asks for one line of text, and shows a tip and a message. If the text is too short or too long, an alert shows the
// message again.
class InputWithTipPopup : public TextInputPopupBase
{
public:
    static constexpr float POPUP_WIDTH = 730;
    static constexpr float POPUP_HEIGHT = 450;

    void SetPopupTitle(std::string title) { m_PopupTitle = std::move(title); }
    void SetTipText(std::string text) { m_TipText = std::move(text); }
    // Lets the player enter an empty text. This works only if the minimum length is 0.
    void SetAllowEmpty(bool allow) { m_AllowEmpty = allow; }

protected:
    void InitDefaults() override;
    void InitScripts() override;
    void SetCommonFrameUIData() override { m_CommonFrameUI->SetTitle(m_PopupTitle); }
    bool Accepts(const std::string& text) const override;

private:
    std::string m_PopupTitle;
    std::string m_TipText;
    bool m_AllowEmpty = false;
};
