#pragma once

#include "Engine/Scene/Component.h"

// A progress bar of the title screen, with a message. The bar moves smoothly to a new value, but jumps to 0 and to 1.
class LoginSceneProgressUI : public Component
{
public:
    static constexpr float VALUE_CHANGE_SPEED = 2;

    void Show(std::string_view message, float value);
    void SetMessage(std::string_view message);
    void SetProgressValue(float value);
    // The value that the bar shows at the moment.
    float ProgressValue() const { return m_PrevProgValue; }

private:
    void OnUpdate() override;
    void UpdateProgress();

    float m_ProgressValue = 0;
    float m_PrevProgValue = 0;
};
