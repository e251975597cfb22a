#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Base/FramePopupBase.h"

struct TerritoryHeroData;

// Shows what decides how well a hero suits a corps: the hero's stats, section, region and preferences.
class CorpsHeroProfilePopup : public MiniFramePopupBase
{
public:
    Ptr<TerritoryHeroData> m_HeroData;
    // The popup has one button: "Assign" if `m_OnAssign` is set, "Dismiss" if only `m_OnDismiss` is set. If neither is
    // set, or if the hero has a post, the button is "OK".
    Handler<> m_OnAssign;
    Handler<> m_OnDismiss;

private:
    void InitDefaults() override { SetPopupSize(760, 620); }
    void InitScripts() override;
    void SetCommonFrameUIData() override;
    void SetUpButtons();
};
