#include "Project/Popup/Lands/FamilyRegPopup/FamilyRegPopup.h"

#include "Project/Popup/Screen.h"

FamilyRegPopup& FamilyRegPopup::Ask(GLEnum::PopupType type, Caption caption, Handler<std::string, Handler<bool>> onName)
{
    FamilyRegPopup& popup = *PopupMgr().ShowPopup<FamilyRegPopup>();
    popup.SetPopupType(type);
    popup.SetPopupTitle(caption);
    popup.SetInputButtonString(Words(Caption::FamilyRegRegister));
    popup.SetMinCharCount(Tuning().m_MinCharNickName);
    popup.SetMaxCharCount(Tuning().m_MaxCharNickName);
    popup.SetIsKnownName(true);
    popup.SetInputConfirmCallBack(std::move(onName));
    return popup;
}
