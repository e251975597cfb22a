#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Base/FramePopupBase.h"

struct GuildMasterBaseData;

// The history that came with the last diplomacy list, the oldest line first.
class GuildHistoryPopup : public MainFramePopupBase
{
public:
    // The guild's founding is the first line, unless it is a vassal; without a guild there is none.
    static void Show(Ptr<GuildMasterBaseData> guild);

    Ptr<GuildMasterBaseData> m_GuildMasterBaseData;

private:
    void SetCommonFrameUIData() override;
};
