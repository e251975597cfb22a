#pragma once

#include "Project/Data/Hero/HeroNews.h"
#include "Project/Popup/Base/FramePopupBase.h"

// Tells of the skills and properties that a hero has opened. HeroNews::ShowNewSkills opens it.
class HeroNewSkillInfoPopup : public MiniFramePopupBase
{
public:
    HeroNews::NewSkills m_News;

    // The back key asks as the close button does.
    void ClosePopup() override { CancelAllNotify(); }

private:
    void InitDefaults() override { SetPopupSize(680, 620); }
    void SetCommonFrameUIData() override;
    void OnBGClick() override;
    void OnCloseBtnClick() override { OnBGClick(); }
    void OnNextCheckBtnClick();
    void CancelAllNotify();
};
