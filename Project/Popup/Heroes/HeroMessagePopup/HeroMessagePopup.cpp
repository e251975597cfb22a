#include "Project/Popup/Heroes/HeroMessagePopup/HeroMessagePopup.h"

#include "Project/Popup/Common/Heroes/PopupCommonHeroProfileUI.h"
#include "Project/Popup/Common/View.h"

void HeroMessagePopup::InitScripts()
{
    const View view = m_PopupPanelObj;
    view.Get<PopupCommonHeroProfileUI>("Portrait")->SetData(m_HeroUnitData);
    view.SetText("MsgLabel", m_MsgText);
    view.OnTap("OKBtn", HANDLER(ClosePopup));
    ScalablePopupBase::InitScripts();
}
