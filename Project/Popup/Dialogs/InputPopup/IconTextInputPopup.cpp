#include "Project/Popup/Dialogs/InputPopup/IconTextInputPopup.h"

#include "Engine/Interface/Sprite.h"
#include "Project/Global/Managers/LocalString/Words.h"
#include "Project/Popup/Common/View.h"

void IconTextInputPopup::InitScripts()
{
    SetUpLineField(DisplayText(m_PopupTitle));
    TextInputPopupBase::InitScripts();
    SetText("TipUI/LabelOffset/TipLabel", LocalStringMgr().GetPopupTipString(m_PopupType, 0));
    if (!m_IconSpriteName.empty())
        m_ContentsObj->Find<Sprite>("InputUI/IconSprite")->SetSpriteName(m_IconSpriteName);

    const std::string caption = m_InputButtonString.empty() ? DisplayText(Caption::OK) : m_InputButtonString;
    SetText("ButtonUI/OK/LabelOffset/BtnLabel", caption);
    if (m_ButtonIconSpriteName.empty())
        return;
    SetText("ButtonUI/IconOK/LabelOffset/BtnLabel", caption);
    const View buttons = View(m_ContentsObj).At("ButtonUI");
    buttons.SetSprite("IconOK/IconSprite", m_ButtonIconSpriteName);
    buttons.OnTap("IconOK", HANDLER(OnOKBtnClick));
    buttons.Show("IconOK", true);
    buttons.Show("OK", false);
}

bool IconTextInputPopup::Accepts(const std::string& text) const
{
    const std::string lengthTip =
        Words(Message::InputCharLengthMessage, std::string(DisplayText(Caption::FamilyTitleLordName)), m_MinCharCount,
              m_MaxCharCount);
    return HasLength(text, DisplayText(Message::InvalidNickNameTitle), lengthTip) &&
           (m_CanDefaultValuePass || text != m_DefaultValue) && AvoidsForbiddenWords(text);
}
