#pragma once

#include "Project/Popup/Base/FramePopupBase.h"

// Shows the terms of service and the privacy policy. The popup closes only when the player has agreed to both. Its
// destroy callback then continues the launch.
class ProvisionPopup : public MiniFramePopupBase
{
public:
    static constexpr float POPUP_WIDTH = 900;
    static constexpr float POPUP_HEIGHT = 600;

    void HidePopup() override;

    // Whether the player agreed earlier and now only reads the texts. The popup then has a close button instead of the
    // check boxes.
    bool m_AlreadyAgree = false;

private:
    void InitDefaults() override { SetPopupSize(POPUP_WIDTH, POPUP_HEIGHT); }
    void InitScripts() override;
    void SetCommonFrameUIData() override;
    void OnBGClick() override;

    void SetUpSection(const SceneObject& section, const std::string& title, const std::string& contents, int depth);
    void OnPolicyCheckClick() { Toggle(m_IsPolicyAgreed); }
    void OnPrivacyCheckClick() { Toggle(m_IsPrivacyAgreed); }
    void Toggle(bool& isAgreed);
    void SetUpdateUIData();
    bool IsProvisionAgreed() const { return m_IsPolicyAgreed && m_IsPrivacyAgreed; }

    Ref<SceneObject> m_PolicyUIObj;
    Ref<SceneObject> m_PrivacyUIObj;
    bool m_IsPolicyAgreed = false;
    bool m_IsPrivacyAgreed = false;
};
