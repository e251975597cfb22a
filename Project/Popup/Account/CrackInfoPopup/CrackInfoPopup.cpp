#include "Project/Popup/Account/CrackInfoPopup/CrackInfoPopup.h"

#include "Project/Data/GLEnum/PopupType.h"
#include "Project/Global/GL.h"
#include "Project/Global/Managers/LocalString/LocalStringManager.h"
#include "Project/Popup/Account/CrackInfoPopup/CrackInfoPopupContentsUI.h"
#include "Project/Popup/Common/TitlePlaque.h"

namespace
{
constexpr float TITLE_ROOM = 500;
}

void CrackInfoPopup::InitScripts()
{
    SetPlaqueTitle(*m_PopupPanelObj->Find("Anchor_MM/Offset/TitleUI"),
                   LocalStringMgr().GetPopupTitle(GLEnum::PopupType::CrackInfoPopup), TITLE_ROOM);
    AddContents<CrackInfoPopupContentsUI>([this](CrackInfoPopupContentsUI& ui) { ui.m_CommonCBData = m_CommonCBData; },
                                          "Anchor_MM/Offset/ContentsUI");
    ScalablePopupBase::InitScripts();
}

// The player can't close this popup, only quit the game.
void CrackInfoPopup::ClosePopup()
{
    if (!IsPopupClosed())
        GL::Inst().ShowQuitConfirmPopup();
}
