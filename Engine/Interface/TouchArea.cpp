#include "Engine/Interface/TouchArea.h"

#include "Engine/Interface/Panel.h"
#include "Engine/Interface/Widget.h"
#include "Engine/Scene/Templates.h"

REGISTER_COMPONENT_AND_ATTRIBUTE(TouchArea, "touch");

void TouchArea::Read(const Attributes& attributes)
{
    if (attributes.Text("touch", "yes") != "yes")
        m_Size = attributes.Vector("touch");
    if (attributes.Has("touch-center"))
        m_Center = attributes.Vector("touch-center");
    if (attributes.Has("touch-enabled"))
        SetEnabled(attributes.Flag("touch-enabled"));
}

Rect TouchArea::Area() const
{
    const Ref<Widget> widget = Node().Get<Widget>();
    const Rect natural = widget ? widget->LocalRect() : m_Size ? Rect() : Widget::LocalBounds(Node());
    return Rect::Around(m_Center.value_or(natural.Center()) / m_Shrunk, m_Size.value_or(natural.Size()) / m_Shrunk);
}

DrawOrder TouchArea::Order() const
{
    if (const Ref<Widget> widget = Node().Get<Widget>())
        return widget->Order();

    const Ref<Panel> panel = Node().Above<Panel>();
    std::optional<DrawOrder> lowest;
    for (const Ref<Widget>& widget : Node().AllBelow<Widget>())
        if (widget->GetPanel() == panel && (!lowest || widget->Order() < *lowest))
            lowest = widget->Order();
    return lowest.value_or(DrawOrder{panel ? panel->Depth() : 0, panel ? panel->Serial() : 0});
}

void TouchArea::Tell(const std::function<void(TouchListener&)>& call) const
{
    std::vector<Ref<TouchListener>> listeners = Node().GetAll<TouchListener>();
    listeners.push_back(m_Guest);
    for (const Ref<TouchListener>& listener : listeners)
        if (listener && listener->IsActive())
            Caller::Run(listener.Get(), "a touch", [&] { call(*listener); });
}
