#pragma once

#include "Project/Data/GLEnum/Application.h"
#include "Project/Popup/Base/FramePopupBase.h"

// The choice of how to sign in, or of another way of signing in to link to the account. The opener sets the mode.
class AccountPopup : public MiniFramePopupBase
{
public:
    enum class AccountType
    {
        None = -1,
        Login,
        Change
    };

    AccountType m_AccountType = AccountType::None;
    // When the popup is gone, and only after a successful sign-in.
    Handler<> m_EndProcessCallBack;
};
