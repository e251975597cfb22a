#pragma once

#include "Project/Global/DisplayText.h"
#include "Project/Popup/Dialogs/InputPopup/TextInputPopupBase.h"

// Asks for one line of text. An icon is beside the input field, and the OK button may show a price.
class IconTextInputPopup : public TextInputPopupBase
{
public:
    static constexpr float POPUP_WIDTH = 560;
    static constexpr float POPUP_HEIGHT = 350;

    // Determines the title and the tip.
    void SetPopupType(GLEnum::PopupType type) { m_PopupType = type; }
    // The caption of the field.
    void SetPopupTitle(Caption caption) { m_PopupTitle = caption; }
    void SetCanDefaultValuePass(bool passes) { m_CanDefaultValuePass = passes; }
    void SetIconSpriteName(std::string name) { m_IconSpriteName = std::move(name); }
    // Adds an icon to the OK button.
    void SetButtonIconSpriteName(std::string name) { m_ButtonIconSpriteName = std::move(name); }
    // The caption of the OK button. If empty, it is "OK".
    void SetInputButtonString(std::string caption) { m_InputButtonString = std::move(caption); }

protected:
    void InitDefaults() override { SetPopupSize(POPUP_WIDTH, POPUP_HEIGHT); }
    void InitScripts() override;
    void SetCommonFrameUIData() override { m_CommonFrameUI->SetTexts(m_PopupType); }
    bool Accepts(const std::string& text) const override;

private:
    GLEnum::PopupType m_PopupType{-1};
    Caption m_PopupTitle{-1};
    bool m_CanDefaultValuePass = false;
    std::string m_IconSpriteName;
    std::string m_ButtonIconSpriteName;
    std::string m_InputButtonString;
};
