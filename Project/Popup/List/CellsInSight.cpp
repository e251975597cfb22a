#include "Project/Popup/List/CellsInSight.h"

#include "Engine/Interface/Panel.h"
#include "Engine/Interface/ScrollView.h"

#include <numeric>

void CellsInSight::Await(std::vector<Vec2> places, Vec2 step, Make make)
{
    m_Places = std::move(places);
    m_Step = {std::abs(step.x), std::abs(step.y)};
    m_Make = std::move(make);
    m_Awaited.resize(m_Places.size());
    std::iota(m_Awaited.begin(), m_Awaited.end(), size_t());
    MakeThoseInSight();
}

void CellsInSight::MakeThoseInSight()
{
    if (m_Awaited.empty())
        return;
    const Ref<ScrollView> view = Node().Above<ScrollView>();
    Affine toView;
    for (Ref<SceneObject> object = &Node(); object.Get() != &view->Node(); object = object->Parent())
        toView = Affine::Of(object->Position(), object->Scale(), object->Angles()) * toView;

    // Also create the cells that are up to one step outside the view, so that none is missing in a fast scroll.
    const Vec2 early = toView.Direction(m_Step);
    const Rect clip = view->Node().Get<Panel>()->LocalClip();
    const Rect sight{clip.min - early, clip.max + early};
    // The first and the last cell are always created, since the scroll view measures its contents by them.
    const auto isDue = [&](size_t index)
    { return index == 0 || index + 1 == m_Places.size() || sight.Contains(toView.Point(m_Places[index])); };

    std::vector<size_t> due;
    std::ranges::copy_if(m_Awaited, std::back_inserter(due), isDue);
    std::erase_if(m_Awaited, isDue);
    std::ranges::for_each(due, m_Make);
}
