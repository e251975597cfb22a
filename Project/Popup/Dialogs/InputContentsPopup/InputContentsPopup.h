#pragma once

#include "Project/Popup/Dialogs/InputPopup/TextInputPopupBase.h"

// Asks for a text of several lines, in an area that scrolls. Accepts any text that differs from the default.
class InputContentsPopup : public TextInputPopupBase
{
public:
    static constexpr float POPUP_WIDTH = 900;
    static constexpr float POPUP_HEIGHT = 600;

protected:
    void InitDefaults() override { SetPopupSize(POPUP_WIDTH, POPUP_HEIGHT); }
    void InitScripts() override;
    void SetCommonFrameUIData() override { m_CommonFrameUI->SetTitle(m_InputTitle); }

private:
    void OnContentsInput();

    Ref<SceneObject> m_ContentsPanelObj;
};
