#pragma once

#include "Engine/Scene/Component.h"

#include <optional>

// A widget whose shown children stand one below the other, for blocks whose texts grow. Its pivot is at the top, and
// the height in its template is its least.
//
//   <widget name="Story" stack="8" stack-padding="12" size="460 0" pivot="topleft">      8 between the children
//   view.Get<StackUI>("Page")->Arrange();
class StackUI : public Component
{
public:
    // The stacks in it first. It works also while hidden.
    void Arrange();

    void Read(const Attributes& attributes) override;

private:
    float m_Gap = 0;
    float m_Padding = 0;
    std::optional<float> m_LeastHeight;
};
