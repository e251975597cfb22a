#pragma once

#include "Project/Popup/Base/FramePopupBase.h"

class TextInput;

// Founds a guild in two pages: its name and description, then its mark.
class GuildCreatePopup : public MiniFramePopupBase
{
public:
    void DestroyPopup() override;

    // Called after the popup has closed. The argument is true if the server has confirmed the new guild.
    Handler<bool> CreateEndingCallBack;

private:
    void InitDefaults() override { SetPopupSize(900, 600); }
    void InitScripts() override;
    void SetCommonFrameUIData() override;

    std::string GuildName() const;
    void ShowPage(bool isMarkPage);
    void ShowMarks();
    void OnNextBtnClick();
    void OnCreateBtnClick();
    void Create(bool isConfirmed);
    void FollowMembership();
    void OnCreated();

    Ref<TextInput> m_NameInput;
    Ref<TextInput> m_DescriptionInput;
    std::optional<int> m_GuildMarkID;
    bool m_IsCreated = false;
};
