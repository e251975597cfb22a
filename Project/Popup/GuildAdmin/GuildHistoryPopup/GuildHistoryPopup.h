#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Base/FramePopupBase.h"

struct GuildMasterBaseData;

// Shows the diplomatic history from the last reply to `GuildDiplomacyList`, the oldest line first.
class GuildHistoryPopup : public MainFramePopupBase
{
public:
    // The first line tells of the founding of `guild`. It is left out if `guild` is null or a vassal.
    static void Show(Ptr<GuildMasterBaseData> guild);

    Ptr<GuildMasterBaseData> m_GuildMasterBaseData;

private:
    void SetCommonFrameUIData() override;
};
