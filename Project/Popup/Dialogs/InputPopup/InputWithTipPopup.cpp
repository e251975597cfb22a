#include "Project/Popup/Dialogs/InputPopup/InputWithTipPopup.h"

#include "Project/Data/GLEnum/PopupType.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Global/DisplayText.h"
#include "Project/Global/Managers/LocalString/LocalStringManager.h"

void InputWithTipPopup::InitDefaults()
{
    m_FrameKind = FrameKind::Mini2;
    SetPopupSize(POPUP_WIDTH, POPUP_HEIGHT);
    m_PopupTitle = LocalStringMgr().GetPopupTitle(GLEnum::PopupType::InputPopup);
}

void InputWithTipPopup::InitScripts()
{
    SetUpLineField(m_InputTitle);
    SetText("TipUI/LabelOffset/TipLabel", m_TipText);
    SetText("InputUI/LabelOffset/MsgLabel", ShownMessage());
    TextInputPopupBase::InitScripts();
}

bool InputWithTipPopup::Accepts(const std::string& text) const
{
    if (!HasLength(text, DisplayText(Message::InvalidInputTitle), ShownMessage()))
        return false;
    return (text.empty() && m_AllowEmpty) || (text != m_DefaultValue && AvoidsForbiddenWords(text));
}
