#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Base/FramePopupBase.h"

struct TerritoryHeroData;

// What decides how well a hero suits a corps: his stats, his section, his region and what he likes.
class CorpsHeroProfilePopup : public MiniFramePopupBase
{
public:
    Ptr<TerritoryHeroData> m_HeroData;
    // The one that is set gets the button. With neither, or for a hero who has a post, it only shows.
    Handler<> m_OnAssign;
    Handler<> m_OnDismiss;

private:
    void InitDefaults() override { SetPopupSize(760, 620); }
    void InitScripts() override;
    void SetCommonFrameUIData() override;
    void SetUpButtons();
};
