#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Base/FramePopupBase.h"

struct UserQuestData;

// Shows a quest that has just begun, for example after a purchase. The caller sets the fields.
class PremiumQuestPopup : public MiniFramePopupBase
{
public:
    enum class ViewMode
    {
        ViewOnly,
        CanCancel
    };

    Ptr<UserQuestData> m_UserQuestData;
    ViewMode m_ViewMode = ViewMode::CanCancel;
    // If not empty, replaces the standard title.
    std::string m_PoupTitle;

private:
    void InitDefaults() override { SetPopupSize(900, 500); }
    void InitScripts() override;
    void SetCommonFrameUIData() override;
    void Abandon();
};
