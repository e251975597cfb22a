#include "Project/ETC/SimpleLogic/SelfDestructUI.h"

#include "Engine/Scene/Templates.h"

REGISTER_COMPONENT(SelfDestructUI, "self-destruct");

void SelfDestructUI::Read(const Attributes& attributes)
{
    m_Time = attributes.Number("time", m_Time);
}

void SelfDestructUI::OnCreate()
{
    if (m_Time >= 0)
        DestroyAfter(Node(), m_Time);
}

void SelfDestructUI::SetSelfDestructUI(float time)
{
    m_Time = time;
    DestroyAfter(Node(), time);
}
