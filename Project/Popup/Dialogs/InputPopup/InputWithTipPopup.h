#pragma once

#include "Project/Popup/Dialogs/InputPopup/TextInputPopupBase.h"

// Asks for one line under a tip. The message is also what a wrong length is told.
class InputWithTipPopup : public TextInputPopupBase
{
public:
    static constexpr float POPUP_WIDTH = 730;
    static constexpr float POPUP_HEIGHT = 450;

    void SetPopupTitle(std::string title) { m_PopupTitle = std::move(title); }
    void SetTipText(std::string text) { m_TipText = std::move(text); }
    // An empty text is an answer, if the least length is 0.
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
