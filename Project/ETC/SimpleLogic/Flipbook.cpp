/*
 * Advances a fractional frame number in real time and changes the sprite's name only when the
 * whole part changes. The sprite's initial name supplies the stem and the starting frame.
 */
#include "Project/ETC/SimpleLogic/Flipbook.h"

#include "Engine/Core/Format.h"
#include "Engine/Core/Text.h"
#include "Engine/Interface/Sprite.h"
#include "Engine/Scene/Templates.h"

#include <cmath>

REGISTER_COMPONENT(Flipbook, "flipbook");

void Flipbook::Read(const Attributes& attributes)
{
    // At least 1, because `fmod` by 0 would give NaN.
    m_Frames = std::max(attributes.Int("frames", m_Frames), 1);
    m_Rate = attributes.Number("rate", m_Rate);
    m_Loops = attributes.Flag("loop", m_Loops);
}

void Flipbook::OnCreate()
{
    const std::string& first = Node().Get<Sprite>()->SpriteName();
    m_Stem = first.substr(0, first.size() - 2);
    m_Frame = float(Text::ParseInt(first.substr(m_Stem.size())).value_or(0));
}

void Flipbook::OnAnimate()
{
    const int before = Frame();
    m_Frame += m_Rate * StepSeconds(Clock::Real);
    // With 8 frames, 8.1 wraps to 0.1, which keeps the fraction; without looping it stops at 7.
    m_Frame = m_Loops ? std::fmod(m_Frame, float(m_Frames)) : std::min(m_Frame, float(m_Frames - 1));
    if (Frame() != before)
        Node().Get<Sprite>()->SetSpriteName(Format("{0}{1:00}", m_Stem, Frame()));
}
