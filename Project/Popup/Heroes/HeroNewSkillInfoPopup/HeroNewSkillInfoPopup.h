#pragma once

#include "Project/Data/Hero/HeroNews.h"
#include "Project/Popup/Base/FramePopupBase.h"

// Shows the skills and properties that a hero has unlocked. The event HeroNews::ShowNewSkills opens the popup.
class HeroNewSkillInfoPopup : public MiniFramePopupBase
{
public:
    HeroNews::NewSkills m_News;

    // Called by the back key. Closes this popup, and skips the popups that would follow. If there are any, the player
    // has to confirm this.
    void ClosePopup() override { CancelAllNotify(); }

private:
    void InitDefaults() override { SetPopupSize(680, 620); }
    void SetCommonFrameUIData() override;
    void OnBGClick() override;
    void OnCloseBtnClick() override { OnBGClick(); }
    void OnNextCheckBtnClick();
    void CancelAllNotify();
};
