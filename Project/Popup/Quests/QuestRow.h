#pragma once

#include "Project/Popup/List/RecyclerRow.h"

struct UserQuestData;

// What the rows of the journal and of the peddler share: the rewards in "RewardUI", and a button for the state of the
// quest, which is "Accept", "Progress", "Invalid", "Reward" or "Rewarded".
class QuestRow : public RecyclerRow<UserQuestData>
{
protected:
    void ShowStateButton();
    // Takes the reward of `quest`. This may no longer be the quest of the row, since the list may change while the
    // player is asked for confirmation.
    void TakeReward(const Ptr<UserQuestData>& quest);
    virtual void ShowRewardEffect();
};
