#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Base/ScalablePopupBase.h"

struct HeroUnitData;

// A hero speaks to the player. The opener sets the fields, and hears of the end through SetDestroyCallBack.
class HeroMessagePopup : public ScalablePopupBase
{
public:
    Ptr<HeroUnitData> m_HeroUnitData;
    std::string m_MsgText;

private:
    void InitScripts() override;
};
