#include "Project/Popup/Options/ThanksPopup/ThanksPopup.h"

#include "Engine/Interface/Button.h"
#include "Project/Popup/Common/View.h"

void ThanksPopup::InitScripts()
{
    View(m_PopupPanelObj).On(ButtonTrigger::OnClick, "CloseBtn", HANDLER(HidePopup));
    ScalablePopupBase::InitScripts();
}
