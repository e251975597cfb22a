#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Data/GLEnum/Quests.h"
#include "Project/Popup/Base/FramePopupBase.h"

struct UserQuestData;

// Tells of one quest, and offers its next step. It takes none itself: once it is gone, the opener hears what the
// player chose (Ordered, Reward, Again), or None.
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
