#pragma once

#include "Project/Data/Quest/UserQuestData.h"
#include "Project/Popup/Quests/QuestRow.h"

class PopupCommonQuestProfileUI;

// "Popup/ItemUI/QuestItemUI": a quest in the journal or at the hell gate, with the button for its next step.
class QuestListItemUI : public QuestRow
{
public:
    // A reward that costs nothing: whoever taps his way through them means the next one too.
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
