#include "Project/Popup/Lands/FamilyRegPopup/FamilyRegPopup.h"

#include "Project/Popup/Screen.h"

FamilyRegPopup& FamilyRegPopup::Ask(GLEnum::PopupType type, Caption caption, Handler<std::string> onName)
{
    FamilyRegPopup& popup = *PopupMgr().ShowPopup<FamilyRegPopup>();
    popup.m_PopupType = type;
    popup.SetInputTitle(Words(caption));
    popup.SetMinCharCount(Tuning().m_MinCharNickName);
    popup.SetMaxCharCount(Tuning().m_MaxCharNickName);
    popup.SetInputEndingCallBack(
        [onName](bool isOK, std::string name)
        {
            if (isOK)
                onName.CallIfAlive(name);
        });
    return popup;
}

void FamilyRegPopup::InitScripts()
{
    SetUpLineField(m_InputTitle);
    SetText("TipLabel", LocalStringMgr().GetPopupTipString(m_PopupType, 0));
    TextInputPopupBase::InitScripts();
}

bool FamilyRegPopup::Accepts(const std::string& text) const
{
    return HasLength(text, Words(Message::InvalidNickNameTitle),
                     Words(Message::InputCharLengthMessage, Words(Caption::FamilyTitleLordName), m_MinCharCount,
                           m_MaxCharCount)) &&
           TextInputPopupBase::Accepts(text) && AvoidsForbiddenWords(text);
}
