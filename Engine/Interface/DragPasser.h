#pragma once

#include "Engine/Scene/SceneObject.h"

class ScrollView;

// Chooses the scroll view for drags that begin at or below its object. The outer one takes them when the inner cannot
// scroll up and down, or stands at the bound that the finger pushes against.
//
//   <drag-passer view="List" outer="Page"/>     see FindNear; without `view`, the nearest one above
class DragPasser : public Component
{
public:
    Ref<ScrollView> m_View;
    Ref<ScrollView> m_Outer;

    Ref<ScrollView> Inner() const;
    Ref<ScrollView> ViewFor(Vec2 step) const;

    void Read(const Attributes& attributes) override;

private:
    void OnCreate() override;

    std::string m_ViewPath;
    std::string m_OuterPath;
};
