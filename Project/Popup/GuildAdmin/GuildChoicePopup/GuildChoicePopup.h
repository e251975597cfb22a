#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Data/GLEnum.h"
#include "Project/Popup/Base/FramePopupBase.h"

struct GuildAllianceInfo;

// Two allies of the player's guild are at war, and the player picks the side that the guild joins.
class GuildChoicePopup : public MiniFramePopupBase
{
public:
    void DestroyPopup() override;

    Ptr<GuildAllianceInfo> m_AllianceInfo;
    // Called after the popup has closed. The argument is true if a choice was sent to the server.
    Handler<bool> m_ResultCallBack;

private:
    void InitDefaults() override { SetPopupSize(820, 620); }
    void SetCommonFrameUIData() override;
    void ShowChoice();
    void OnOKBtnClick();
    void OnConfirmed(bool isOK);

    GLEnum::WarPosition m_Choice = GLEnum::WarPosition::None;
    bool m_IsOK = false;
};
