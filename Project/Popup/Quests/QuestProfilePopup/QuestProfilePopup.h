#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Data/GLEnum/Quests.h"
#include "Project/Popup/Base/FramePopupBase.h"

struct UserQuestData;

// Shows one quest and a button for its next step. When the popup has closed, the callback gets the player's choice
// (Ordered, Reward or Again), or None. The popup doesn't carry out the choice: the caller must do that.
class QuestProfilePopup : public MiniFramePopupBase
{
public:
    void DestroyPopup() override;

    Ptr<UserQuestData> m_UserQuestData;
    Handler<Ptr<UserQuestData>, GLEnum::QuestProgressType> m_ProfileEndingCallBack;

private:
    void InitDefaults() override { SetPopupSize(720, 480); }
    void InitScripts() override;
    void SetCommonFrameUIData() override;
    void FollowList();
    void ShowState();

    GLEnum::QuestProgressType m_Step = GLEnum::QuestProgressType::None;
};
