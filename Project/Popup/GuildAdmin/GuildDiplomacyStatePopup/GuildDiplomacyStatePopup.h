#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Base/FramePopupBase.h"

struct GuildBaseData;

// Shows a guild's relations. Nothing can be changed here.
class GuildDiplomacyStatePopup : public MainFramePopupBase
{
public:
    // If null, the popup shows the relations of the player's guild.
    Ptr<GuildBaseData> m_Guild;

private:
    void SetCommonFrameUIData() override;
};
