#pragma once

#include "Project/Popup/Common/PopupCommonItemUIBase.h"

// The header row of a list: it only finds its parts when it is created, and lays itself out once it has its captions.
class PopupCommonTitleUIBase : public PopupCommonItemUIBase
{
protected:
    void OnCreate() override { FindObjects(); }
};
