#include "Project/Global/Managers/LocalString/LocalStringBase.h"

using namespace GLEnum;

namespace
{
template <class Key>
std::string Find(const LocalStringBase::Texts<Key>& texts, Key key)
{
    const auto found = texts.find(key);
    return found == texts.end() ? std::string() : found->second;
}

std::string Find(const LocalStringBase::TabTexts& texts, PopupType popup, int tab)
{
    const auto found = texts.find(popup);
    return found == texts.end() ? std::string() : Find(found->second, tab);
}
} // namespace

std::string LocalStringBase::GetKingdomActionName(KingdomActionType actionType) const
{
    return Find(m_KingdomActionNameDict, actionType);
}

std::string LocalStringBase::GetPopupTitle(PopupType popupType) const
{
    return Find(m_PopupTitleDict, popupType);
}

std::string LocalStringBase::GetPopupTabTitle(PopupType popupType, int tabType) const
{
    return Find(m_PopupTabTitleDict, popupType, tabType);
}

std::string LocalStringBase::GetPopupTipString(PopupType popupType, int tabType) const
{
    return Find(m_PopupTipStringDict, popupType, tabType);
}

std::string LocalStringBase::GetButtonString(Caption btnStrType) const
{
    return Find(m_ButtonStringDict, btnStrType);
}

std::string LocalStringBase::GetMessageString(Message msgStrType) const
{
    return Find(m_MessageStringDict, msgStrType);
}
