#pragma once

#include "Project/Popup/Dialogs/AlertPopup/AlertPopup.h"

// An alert's OK, and its Cancel if it has one.
class AlertPopupButtonUI : public Component
{
public:
    Ref<AlertPopup> m_AlertPopup;
    AlertPopup::Settings m_Settings;

private:
    void OnStart() override;
    void UpdateUIData();
    Routine AutoConfirm();
    void OnBtn00Click() { m_AlertPopup->OnBtnOKClick(); }
    void OnBtn01Click() { m_AlertPopup->OnBtnCancelClick(); }
};
