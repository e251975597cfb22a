#pragma once

#include "Engine/Scene/SceneObject.h"

class ScrollView;

// Decides which of two nested scroll views follows a drag that begins inside its object. The inner view follows if it
// is vertical and can still scroll in the direction of the drag. Otherwise the outer view follows.
//
//   <drag-passer view="List" outer="Page"/>
//
// `view` is the path of the inner scroll view, and `outer` is that of the outer one (see FindNear). Without `view`, the
// inner one is the nearest scroll view of the object or its parents.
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
