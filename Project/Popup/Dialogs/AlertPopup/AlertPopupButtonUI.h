#pragma once

#include "Project/Popup/Dialogs/AlertPopup/AlertPopup.h"

// The buttons of an alert: OK, and Cancel if there is one.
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
