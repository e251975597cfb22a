#pragma once

#include "Engine/Scene/SceneObject.h"

// The album of collected heroes, a page a grade. It fills itself, and opens at the highest grade collected. Give it
// its room by `size` or `edges`:
//
//   <use template="Popup/Common/CommonHeroCollectionUI" name="Album" size="1200 560" at="0 -70"/>
class PopupCommonHeroCollectionUI : public Component
{
public:
    // The same page again, as the collection is now.
    void UpdateUIData();

private:
    void OnStart() override;
    void ShowPage(int64_t page);

    std::optional<int64_t> m_CurrentPage;
};
