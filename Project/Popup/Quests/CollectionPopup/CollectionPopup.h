#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Base/FramePopupBase.h"

class PlainListUI;
struct HeroCollectionData;

// The tabs are those of CollectionType: the album of heroes, and the sets that bring points once all their heroes have
// reached a level.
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
