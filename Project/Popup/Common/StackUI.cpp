#include "Project/Popup/Common/StackUI.h"

#include "Engine/Interface/Widget.h"
#include "Engine/Scene/Templates.h"

REGISTER_COMPONENT_AND_ATTRIBUTE(StackUI, "stack");

void StackUI::Read(const Attributes& attributes)
{
    m_Gap = attributes.Number("stack");
    m_Padding = attributes.Number("stack-padding");
}

void StackUI::Arrange()
{
    const Ref<Widget> own = Node().Get<Widget>();
    m_LeastHeight = m_LeastHeight.value_or(own->Size().y);

    float depth = m_Padding;
    float gap = 0;
    for (const Ref<SceneObject>& child : Node().Children())
    {
        const Ref<Widget> widget = child->Get<Widget>();
        if (!widget || !child->IsActiveSelf())
            continue;
        if (const Ref<StackUI> inner = child->Get<StackUI>())
            inner->Arrange();
        depth += std::exchange(gap, m_Gap);
        child->SetY(-depth - widget->LocalRect().max.y);
        depth += widget->Size().y;
    }
    own->SetHeight(int(std::max(*m_LeastHeight, depth + m_Padding)));
}
