#pragma once

#include "Engine/Scene/SceneObject.h"

class ScrollView;

// Decides which of two nested scroll views follows a drag that begins at or below its object. The inner view follows if
// it is vertical and can still scroll in the direction of the drag. Otherwise the outer view follows.
//
//   <drag-passer view="List" outer="Page"/>     see FindNear; without `view`, the nearest scroll view above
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
