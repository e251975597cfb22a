// Stores the texts of one language and looks them up. The derived classes only fill the tables.
#pragma once

#include "Project/Global/Managers/LocalString/ILocalString.h"

#include <unordered_map>
#include <vector>

class LocalStringBase : public ILocalString
{
public:
    template <class Key>
    using Texts = std::unordered_map<Key, std::string>;
    using TabTexts = std::unordered_map<GLEnum::PopupType, Texts<int>>;

    std::string GetKingdomActionName(GLEnum::KingdomActionType actionType) const override;
    std::string GetPopupTitle(GLEnum::PopupType popupType) const override;
    std::string GetPopupTabTitle(GLEnum::PopupType popupType, int tabType) const override;
    std::string GetPopupTipString(GLEnum::PopupType popupType, int tabType) const override;
    std::string GetButtonString(Caption btnStrType) const override;
    std::string GetMessageString(Message msgStrType) const override;

protected:
    Texts<GLEnum::KingdomActionType> m_KingdomActionNameDict;
    Texts<GLEnum::PopupType> m_PopupTitleDict;
    TabTexts m_PopupTabTitleDict;
    TabTexts m_PopupTipStringDict;
    Texts<Caption> m_ButtonStringDict;
    Texts<Message> m_MessageStringDict;
};
