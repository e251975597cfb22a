#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Base/FramePopupBase.h"

class PlainListUI;
struct HeroCollectionData;

// The player's collection of heroes. One tab is an album of heroes. The other tab lists sets of heroes: a set brings
// points once all its heroes have reached a certain level.
class CollectionPopup : public TabbedFramePopupBase
{
private:
    void InitScripts() override;
    void SetCommonFrameUIData() override;
    void OnTabShown(int tabIndex) override;

    void ShowSets();
    void Claim(Ptr<HeroCollectionData> step);

    Ref<PlainListUI> m_List;
};
