#include "Project/Scenes/LoginScene/UI/LoginSceneProgressUI.h"

#include "Engine/Core/Numbers.h"
#include "Engine/Interface/Label.h"
#include "Engine/Interface/Slider.h"
#include "Engine/Scene/Application.h"

void LoginSceneProgressUI::Show(std::string_view message, float value)
{
    Node().SetActive(true);
    SetMessage(message);
    SetProgressValue(value);
}

void LoginSceneProgressUI::SetMessage(std::string_view message)
{
    Node().Find<Label>("ProgressBar/LabelOffset/MessageLabel")->SetText(message);
}

void LoginSceneProgressUI::SetProgressValue(float value)
{
    m_ProgressValue = Clamp01(value);
    UpdateProgress();
}

void LoginSceneProgressUI::OnUpdate()
{
    if (m_ProgressValue != m_PrevProgValue)
        UpdateProgress();
}

void LoginSceneProgressUI::UpdateProgress()
{
    const float share = App().Time().Delta() * VALUE_CHANGE_SPEED;
    const bool arrives = share >= 1 || m_ProgressValue <= 0 || m_ProgressValue >= 1;
    m_PrevProgValue = arrives ? m_ProgressValue : m_PrevProgValue + (m_ProgressValue - m_PrevProgValue) * share;
    Node().Find<Slider>("ProgressBar")->SetValue(m_PrevProgValue);
}
