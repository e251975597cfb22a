#include "Engine/Interface/Panel.h"

#include "Engine/Interface/Stage.h"
#include "Engine/Scene/Templates.h"

#include <algorithm>

REGISTER_COMPONENT_AND_ATTRIBUTE(Panel, "panel");

Panel::Panel() : m_Serial(Stage::Current().NextSerial()) {}

int Panel::DepthAt(const SceneObject& object)
{
    const Ref<Panel> panel = object.Above<Panel>();
    return panel ? panel->m_Depth : 0;
}

void Panel::SetClip(Vec2 center, Vec2 size)
{
    m_Clips = true;
    m_ClipCenter = center;
    m_ClipSize = {std::max(size.x, 0.f), std::max(size.y, 0.f)};
}

std::optional<Rect> Panel::WorldClip() const
{
    const Ref<SceneObject> parent = Node().Parent();
    const Ref<Panel> outer = parent ? parent->Above<Panel>() : nullptr;
    const std::optional<Rect> outerClip = outer ? outer->WorldClip() : std::nullopt;
    if (!m_Clips)
        return outerClip;
    const Rect own = Node().World().Bounds(LocalClip());
    return outerClip ? own.Intersection(*outerClip) : own;
}

void Panel::Read(const Attributes& attributes)
{
    m_Depth = attributes.Int("panel", m_Depth);
    const std::vector<float> clip = attributes.Numbers("clip");
    if (clip.size() == 2)
        SetClip({}, {clip[0], clip[1]});
    else if (clip.size() == 4)
        SetClip({clip[0], clip[1]}, {clip[2], clip[3]});
    else if (!clip.empty())
        attributes.ReportBad("clip");
}

void Panel::OnCreate()
{
    Node().Notify(Change::Ancestry);
}

void Panel::OnDestroy()
{
    if (Node().IsAlive())
        Node().Notify(Change::Ancestry);
}
