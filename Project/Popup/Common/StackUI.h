#pragma once

#include "Engine/Scene/Component.h"

#include <optional>

// Places its visible children one below the other.
//
//   <widget name="Story" stack="8" stack-padding="12" size="460 0" pivot="topleft">
//   view.Get<StackUI>("Story")->Arrange();
//
// `stack` is the space between the children. `stack-padding` is the space above the first and below the last child. The
// widget's pivot must be at the top. The height in `size` is the minimum height.
class StackUI : public Component
{
public:
    // Places the children. Call this again after their texts have changed. Children that are stacks are arranged too.
    void Arrange();

    void Read(const Attributes& attributes) override;

private:
    float m_Gap = 0;
    float m_Padding = 0;
    std::optional<float> m_LeastHeight;
};
