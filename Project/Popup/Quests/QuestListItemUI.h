#pragma once

#include "Project/Data/Quest/UserQuestData.h"
#include "Project/Popup/Quests/QuestRow.h"

class PopupCommonQuestProfileUI;

// The row of a quest in the journal or at the hell gate, with a button for the next step. Its template is
// "Popup/ItemUI/QuestItemUI".
class QuestListItemUI : public QuestRow
{
public:
    // Whether a tap counts even if the row has just moved. True only for a reward that costs nothing, so that the
    // player can take several rewards quickly.
    bool TakesStrayTaps() const override;

private:
    void FindObjects() override;
    void SetUIData() override;

    void OnAcceptBtnClick();
    void OnProgressBtnClick();
    void OnRewardBtnClick();
    void OnQuestProfileEnding(Ptr<UserQuestData> quest, GLEnum::QuestProgressType step);
    void ConfirmReward(const Ptr<UserQuestData>& quest);
    void LogTap() const;

    Ref<PopupCommonQuestProfileUI> m_Portrait;
};
