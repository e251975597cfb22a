#pragma once

#include "Engine/Scene/SceneObject.h"

// The album of collected heroes, with one page for each grade. It fills itself, and opens at the highest grade
// collected. Set its size by `size` or `edges`:
//
//   <use template="Popup/Common/CommonHeroCollectionUI" name="Album" size="1200 560" at="0 -70"/>
class PopupCommonHeroCollectionUI : public Component
{
public:
    // Redraws the same page from the current collection.
    void UpdateUIData();
    // Claims a reward for collecting heroes. If `step` is WHOLE_GRADE, `type` is the grade whose heroes are all
    // collected. Otherwise, `type` is the number of a collection, and `step` is one of its steps.
    static void ClaimReward(int type, int step, Handler<> onReceived);

    static constexpr int WHOLE_GRADE = -1;

private:
    void OnStart() override;
    void ShowPage(int64_t page);
    int Grade() const;
    void OnRewardClick();

    std::optional<int64_t> m_CurrentPage;
};
