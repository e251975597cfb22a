#pragma once

#include "Project/Data/Hero/HeroNews.h"
#include "Project/Popup/Base/FramePopupBase.h"

// Shows the skills and properties that a hero has just unlocked. The event HeroNews::ShowNewSkills opens the popup.
class HeroNewSkillInfoPopup : public MiniFramePopupBase
{
public:
    HeroNews::NewSkills m_News;

    // The back key does the same as the close button.
    void ClosePopup() override { CancelAllNotify(); }

private:
    void InitDefaults() override { SetPopupSize(680, 620); }
    void SetCommonFrameUIData() override;
    void OnBGClick() override;
    void OnCloseBtnClick() override { OnBGClick(); }
    void OnNextCheckBtnClick();
    void CancelAllNotify();
};
