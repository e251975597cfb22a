#pragma once
// A curve through points, a line that is drawn along a curve, and an object that moves along a curve.

#include "Engine/Interface/Widget.h"

class Atlas;

// A Catmull-Rom curve. It has the same shape if its points are given in reverse order. A position on the curve is a
// fraction of its length, from 0 to 1.
class Spline
{
public:
    Spline() = default;
    explicit Spline(const std::vector<Vec2>& points);

    float Length() const { return m_Steps.back().distance; }
    // A value below 0 or above 1 gives the start or the end.
    Vec2 At(float share) const;
    Spline Reversed() const;

private:
    struct Step
    {
        Vec2 place;
        float distance = 0;
    };

    void GoTo(Vec2 place);

    std::vector<Step> m_Steps{Step{}};
};

// Repeats a sprite along a spline, like the links of a chain. Each link is rotated with the curve.
//
//   <spline-line name="Road" sprite="Dash" atlas="Interface" size="22 9" points="0 0  90 40  200 0" from="0.1"
//   to="0.9"/>
//
// `size` is the size of one link. Only the part between `from` and `to` is drawn. The links are placed from the end, so
// they stay in place while the line gets shorter at its start.
class SplineLine : public Widget
{
public:
    // A part of the line whose links have the same alpha. It begins where the previous band ends, and ends at `until`,
    // a fraction of the drawn part.
    struct Band
    {
        float until = 1;
        float alpha = 1;

        friend bool operator==(Band, Band) = default;
    };

    const Spline& GetSpline() const { return m_Spline; }
    void SetSpline(Spline spline);
    void SetFrom(float share);
    // Each band sets the alpha of a part of the line. After the last band, the line is opaque.
    void SetBands(const std::vector<Band>& bands) { Update(m_Bands, bands); }

    void Read(const Attributes& attributes) override;

private:
    bool HasContent() const override { return LinkCount() > 0; }
    void Fill(Mesh& mesh, float pixelsPerUnit) override;

    int LinkCount() const;
    float AlphaAt(float share) const;

    Spline m_Spline;
    std::shared_ptr<Atlas> m_Atlas;
    std::string m_Sprite;
    float m_From = 0;
    float m_To = 1;
    std::vector<Band> m_Bands;
};

// Moves its object along a spline at constant speed, in game time. The object stays at the end. The spline is in the
// space of the object's parent.
class SplineFollower : public Component
{
public:
    // Begins at the start of the spline. With 0 seconds, the object is at the end at once.
    void Follow(Spline spline, float seconds);
    // Skips forward to this many seconds after the start. Never moves the object back. Needed after the game was
    // minimised, since the object stood still meanwhile.
    void CatchUp(double seconds) { m_Travelled = std::max(m_Travelled, seconds); }

    void OnAnimate() override;

private:
    void Place();

    Spline m_Spline;
    double m_Seconds = 0;
    double m_Travelled = 0;
};
