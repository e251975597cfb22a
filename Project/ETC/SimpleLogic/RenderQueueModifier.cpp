#include "Project/ETC/SimpleLogic/RenderQueueModifier.h"

#include "Engine/Interface/FindNear.h"
#include "Engine/Interface/Particles.h"
#include "Engine/Scene/Templates.h"

REGISTER_COMPONENT(RenderQueueModifier, "render-beside");

void RenderQueueModifier::Read(const Attributes& attributes)
{
    m_TargetPath = attributes.Text("target", m_TargetPath);
    m_type = attributes.Choice("type", m_type);
}

void RenderQueueModifier::OnStart()
{
    if (!m_target)
        m_target = FindNear<Widget>(Node(), m_TargetPath);
    m_Renderers = Node().AllBelow<Particles>(Hidden::Include);
}

void RenderQueueModifier::OnLayout()
{
    for (const Ref<Particles>& particles : m_Renderers)
        if (particles && m_target)
            particles->SetDepth(m_target->Depth() + (m_type == RenderType::FRONT ? 1 : -1));
}
