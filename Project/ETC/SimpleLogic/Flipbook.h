#pragma once

#include "Engine/Scene/Component.h"

// Shows a row of sprites in turn, round and round, beginning with the one that its object has.
//
//   <sprite name="Crane" atlas="Weather" sprite="Crane_03"> <flipbook frames="8" rate="10"/> </sprite>
//
// The names end in two digits, from 00 on. `rate` is in frames a second. With loop="no" it stays on the last.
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
