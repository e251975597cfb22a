#pragma once

#include "Project/Popup/Base/FramePopupBase.h"

// The terms of service and the privacy policy. It closes when both are agreed to, and not before; its destroy callback
// goes on from there.
class ProvisionPopup : public MiniFramePopupBase
{
public:
    static constexpr float POPUP_WIDTH = 900;
    static constexpr float POPUP_HEIGHT = 600;

    void HidePopup() override;

    // Only to read: no boxes, and a close button.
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
