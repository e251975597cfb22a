#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Base/FramePopupBase.h"

struct ActionData;

// The heroes and units of one of the player's own marches, as they are when the popup opens.
class MilitaryDetailPopup : public MainFramePopupBase
{
public:
    Ptr<ActionData> m_ActionData;

private:
    void InitScripts() override;
    void SetCommonFrameUIData() override;
    void SetMilitaryUIData();
};
