#include "Engine/Interface/Spline.h"

#include "Engine/Core/Numbers.h"
#include "Engine/Draw/Atlas.h"
#include "Engine/Draw/Mesh.h"
#include "Engine/Scene/Templates.h"

#include <algorithm>

REGISTER_COMPONENT(SplineLine, "spline-line");

namespace
{
constexpr int STEPS_BETWEEN_POINTS = 16;

// The point between b and c, for t from 0 to 1.
Vec2 CatmullRom(Vec2 a, Vec2 b, Vec2 c, Vec2 d, float t)
{
    return b + ((c - a) + (a * 2 - b * 5 + c * 4 - d + ((b - c) * 3 + d - a) * t) * t) * (t / 2);
}
} // namespace

// ---- Calculating the curve's points

Spline::Spline(const std::vector<Vec2>& points)
{
    if (points.empty())
        return;
    const int last = int(points.size()) - 1;
    const auto at = [&](int index) { return points[std::clamp(index, 0, last)]; };
    m_Steps = {{points.front()}};
    for (int i = 0; i < last; ++i)
        for (int step = 1; step <= STEPS_BETWEEN_POINTS; ++step)
            GoTo(CatmullRom(at(i - 1), at(i), at(i + 1), at(i + 2), float(step) / STEPS_BETWEEN_POINTS));
}

void Spline::GoTo(Vec2 place)
{
    m_Steps.push_back({place, Length() + (place - m_Steps.back().place).Length()});
}

Vec2 Spline::At(float share) const
{
    const float distance = Clamp01(share) * Length();
    const auto next = std::ranges::upper_bound(m_Steps, distance, {}, &Step::distance);
    if (next == m_Steps.end())
        return m_Steps.back().place;
    const Step& passed = *(next - 1);
    return passed.place +
           (next->place - passed.place) * ((distance - passed.distance) / (next->distance - passed.distance));
}

Spline Spline::Reversed() const
{
    Spline back({m_Steps.back().place});
    for (auto step = m_Steps.rbegin() + 1; step != m_Steps.rend(); ++step)
        back.GoTo(step->place);
    return back;
}

// ---- Drawing the curve

void SplineLine::SetSpline(Spline spline)
{
    m_Spline = std::move(spline);
    MarkChanged();
}

void SplineLine::SetFrom(float share)
{
    const int before = LinkCount();
    m_From = Clamp01(share);
    if (LinkCount() != before)
        MarkChanged();
}

int SplineLine::LinkCount() const
{
    return Width() > 0 ? std::max(ToInt((m_To - m_From) * m_Spline.Length() / Size().x), 0) : 0;
}

float SplineLine::AlphaAt(float share) const
{
    const auto band = std::ranges::find_if(m_Bands, [=](Band one) { return share <= one.until; });
    return band != m_Bands.end() ? Clamp01(band->alpha) : 1;
}

void SplineLine::Fill(Mesh& mesh, float)
{
    const AtlasSprite* entry = m_Atlas ? m_Atlas->Entry(m_Sprite) : nullptr;
    if (!entry || !m_Atlas->Page(entry->page))
        return;
    // Scales the sprite, with its padding, to a length and a width of 1.
    const auto [left, top, right, bottom] = entry->padding;
    const Vec2 pixel{1 / (left + entry->size.x + right), 1 / (top + entry->size.y + bottom)};
    const Affine pixels{
        {entry->size.x * pixel.x, 0}, {0, -entry->size.y * pixel.y}, {left * pixel.x, 0.5f - top * pixel.y}};

    const int count = LinkCount();
    const float step = Size().x / m_Spline.Length();
    for (int link = 0; link < count; ++link)
    {
        const float end = m_To - float(count - 1 - link) * step;
        const Vec2 start = m_Spline.At(end - step), along = m_Spline.At(end) - start;
        Color color = Tint();
        color.a = uint8_t(255 * AlphaAt((float(link) + 0.5f) / float(count)));
        mesh.Add(m_Atlas->Page(entry->page),
                 Affine{along, Vec2{-along.y, along.x} * (Size().y / Size().x), start} * pixels,
                 {entry->place, entry->place + entry->size}, Premultiplied(color));
    }
}

void SplineLine::Read(const Attributes& attributes)
{
    Widget::Read(attributes);
    if (!m_Atlas || attributes.Has("atlas"))
        m_Atlas = Atlas::Find(attributes.Text("atlas", Atlas::INTERFACE));
    m_Sprite = attributes.Text("sprite", m_Sprite);
    m_From = Clamp01(attributes.Number("from", m_From));
    m_To = Clamp01(attributes.Number("to", m_To));

    const std::vector<float> numbers = attributes.Numbers("points");
    if (numbers.size() % 2 != 0)
        attributes.ReportBad("points");
    std::vector<Vec2> points;
    for (size_t i = 0; i + 1 < numbers.size(); i += 2)
        points.push_back({numbers[i], numbers[i + 1]});
    if (!points.empty())
        m_Spline = Spline(points);
}

// ---- Moving an object along the curve

void SplineFollower::Follow(Spline spline, float seconds)
{
    m_Spline = std::move(spline);
    m_Seconds = seconds;
    m_Travelled = 0;
    Place();
}

void SplineFollower::OnAnimate()
{
    m_Travelled += StepSeconds(Clock::Game);
    Place();
}

void SplineFollower::Place()
{
    Node().SetPosition(m_Spline.At(m_Travelled < m_Seconds ? float(m_Travelled / m_Seconds) : 1));
}
