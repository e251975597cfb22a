#pragma once

#include "Engine/Scene/Component.h"

#include <optional>

// Places its visible children one below the other, for blocks with texts of different lengths. The widget's pivot must
// be at the top. The height in its template is its minimum height.
//
//   <widget name="Story" stack="8" stack-padding="12" size="460 0" pivot="topleft">      8 between the children
//   view.Get<StackUI>("Page")->Arrange();
class StackUI : public Component
{
public:
    // Stacks inside this one are arranged first. Also works while hidden.
    void Arrange();

    void Read(const Attributes& attributes) override;

private:
    float m_Gap = 0;
    float m_Padding = 0;
    std::optional<float> m_LeastHeight;
};
