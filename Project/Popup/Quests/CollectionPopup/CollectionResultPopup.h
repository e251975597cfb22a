#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Base/ScalablePopupBase.h"

struct HeroCollectionData;

// Congratulates the player on a completed set of heroes. The heroes appear one after another, and then a firework.
class CollectionResultPopup : public ScalablePopupBase
{
public:
    Ptr<HeroCollectionData> m_HeroCollectionData;

private:
    void InitScripts() override;
};
