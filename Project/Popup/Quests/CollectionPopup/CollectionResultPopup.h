#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Base/ScalablePopupBase.h"

struct HeroCollectionData;

// Celebrates a step of a collection: its heroes come in one after another, and a firework follows the last.
class CollectionResultPopup : public ScalablePopupBase
{
public:
    Ptr<HeroCollectionData> m_HeroCollectionData;

private:
    void InitScripts() override;
};
