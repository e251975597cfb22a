#pragma once

#include "Project/Popup/Dialogs/InputPopup/TextInputPopupBase.h"

// Asks for one line: a name, a password or a number. For a new name, pass ManageInfoData::NameFilterText() to
// SetFilterText. The popup then accepts only letters and digits.
class InputPopup : public TextInputPopupBase
{
public:
    static constexpr float POPUP_WIDTH = 620;
    static constexpr float POPUP_HEIGHT = 460;

    void SetIsNumOnly(bool numberPad) { m_IsNumOnly = numberPad; }

protected:
    void InitDefaults() override { SetPopupSize(POPUP_WIDTH, POPUP_HEIGHT); }
    void InitScripts() override;
    void SetCommonFrameUIData() override;
    bool Accepts(const std::string& text) const override;

private:
    std::string Tip() const;
    bool IsNewName() const;
    void OnInputChangeBtnClick();

    bool m_IsNumOnly = false;
};
