// All texts of one language. A missing text is returned as "".
#pragma once

#include "Project/Data/GLEnum/Lands.h"
#include "Project/Global/DisplayText.h"

namespace GLEnum
{
enum class PopupType : int;
}

class ILocalString
{
public:
    virtual ~ILocalString() = default;

    virtual std::string GetKingdomActionName(GLEnum::KingdomActionType actionType) const = 0;
    virtual std::string GetPopupTitle(GLEnum::PopupType popupType) const = 0;
    virtual std::string GetPopupTabTitle(GLEnum::PopupType popupType, int tabType) const = 0;
    virtual std::string GetPopupTipString(GLEnum::PopupType popupType, int tabType) const = 0;
    virtual std::string GetButtonString(Caption btnStrType) const = 0;
    virtual std::string GetMessageString(Message msgStrType) const = 0;
};
