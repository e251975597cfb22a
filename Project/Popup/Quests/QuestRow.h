#pragma once

#include "Project/Popup/List/RecyclerRow.h"

struct UserQuestData;

// What the rows of the journal and of the peddler share: a line of rewards, "RewardUI", and of the buttons "Accept",
// "Progress", "Invalid", "Reward" and "Rewarded" the one for the quest's state.
class QuestRow : public RecyclerRow<UserQuestData>
{
protected:
    void ShowStateButton();
    // Of the quest that the player was asked about, which the row may show no longer.
    void TakeReward(const Ptr<UserQuestData>& quest);
    virtual void ShowRewardEffect();
};
