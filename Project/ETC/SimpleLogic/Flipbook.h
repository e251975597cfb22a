#pragma once

#include "Engine/Scene/Component.h"

// Shows a series of sprites, one after the other. Their names must end in two digits, starting with 00.
//
//   <sprite name="Crane" atlas="Weather" sprite="Crane_03"> <flipbook frames="8" rate="10"/> </sprite>
//
// This example shows Crane_00 to Crane_07 in a loop, beginning with Crane_03. `rate` is in sprites per second. With
// loop="no", the last sprite stays.
class Flipbook : public Component
{
public:
    int Frame() const { return int(m_Frame); }

    void Read(const Attributes& attributes) override;
    void OnAnimate() override;

private:
    void OnCreate() override;

    std::string m_Stem;
    int m_Frames = 1;
    float m_Rate = 10;
    bool m_Loops = true;
    float m_Frame = 0;
};
