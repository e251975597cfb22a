#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Base/FramePopupBase.h"

struct GuildBaseData;

// A guild's relations, to be read only.
class GuildDiplomacyStatePopup : public MainFramePopupBase
{
public:
    // None is the own guild or, while that is a vassal, its master.
    Ptr<GuildBaseData> m_Guild;

private:
    void SetCommonFrameUIData() override;
};
