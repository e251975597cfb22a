#pragma once

#include "Engine/Scene/SceneObject.h"

class Particles;
class Widget;

NAMED_ENUM(RenderType, FRONT, BACK);

// Keeps all particles in its object just in front of a widget of the same panel, or just behind it, even when the
// widget's depth changes: <render-beside target="Portrait" type="back"/> (see FindNear).
class RenderQueueModifier : public Component
{
public:
    Ref<Widget> m_target;
    RenderType m_type = RenderType::FRONT;

    void Read(const Attributes& attributes) override;
    void OnLayout() override;

private:
    void OnStart() override;

    std::string m_TargetPath;
    std::vector<Ref<Particles>> m_Renderers;
};
