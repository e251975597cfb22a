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
    // Of a collection's step, or with WHOLE_GRADE of all heroes of the grade `type`. Each is given once.
    static void ClaimReward(int type, int step, Handler<> onReceived);

    static constexpr int WHOLE_GRADE = -1;

private:
    void OnStart() override;
    void ShowPage(int64_t page);
    int Grade() const;
    void OnRewardClick();

    std::optional<int64_t> m_CurrentPage;
};
