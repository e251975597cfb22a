#pragma once

#include "Engine/Scene/SceneObject.h"

class Particles;
class Widget;

NAMED_ENUM(RenderType, FRONT, BACK);

// Draws the particles in this object just in front of a widget in the same panel. With type="back", draws them just
// behind the widget: <render-beside target="Portrait" type="back"/>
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
