#pragma once

#include "Engine/Scene/SceneObject.h"

// A tip that floats beside a tapped button, on the template "Popup/Common/CommonTipUI".
class CommonTipUI : public Component
{
public:
    // In the world. Both are set before the first frame.
    Vec2 m_Position;
    std::string m_TipValue;

private:
    void OnStart() override;
};
