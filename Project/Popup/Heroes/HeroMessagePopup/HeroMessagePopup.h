#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Base/ScalablePopupBase.h"

struct HeroUnitData;

// Shows a message that a hero speaks to the player. The code that opens the popup sets the fields.
class HeroMessagePopup : public ScalablePopupBase
{
public:
    Ptr<HeroUnitData> m_HeroUnitData;
    std::string m_MsgText;

private:
    void InitScripts() override;
};
