#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Base/ScalablePopupBase.h"

struct TerritoryHeroData;

// The warehouse beside a hero's card, for dragging items between the two. The card stays usable, and tells the server
// which items were moved.
class MiniItemStoragePopup : public ScalablePopupBase
{
public:
    Ptr<TerritoryHeroData> m_TerritoryHeroData;

private:
    void InitScripts() override;
    void ShowPopup() override;
    void OnHiding() override;
};
