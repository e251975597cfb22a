#pragma once
// A curve through points; a line that is drawn along one, and an object that travels along one.

#include "Engine/Interface/Widget.h"

class Atlas;

// A Catmull-Rom curve, the same in both directions. Places on it go by the share of its length, from 0 to 1.
class Spline
{
public:
    Spline() = default;
    explicit Spline(const std::vector<Vec2>& points);

    float Length() const { return m_Steps.back().distance; }
    // Beyond either end it is that end.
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

// A sprite repeated along a spline, each link turned with the curve.
//
//   <spline-line name="Road" sprite="Dash" atlas="Interface" size="22 9" points="0 0  90 40  200 0" from="0.1"
//   to="0.9"/>
//
// `size` is that of one link, and `from` and `to` are the part that is drawn. The links are counted from the end, so
// they stand still while the line shortens at its start.
class SplineLine : public Widget
{
public:
    // The links from the band before it, up to this share of the drawn part.
    struct Band
    {
        float until = 1;
        float alpha = 1;

        friend bool operator==(Band, Band) = default;
    };

    const Spline& GetSpline() const { return m_Spline; }
    void SetSpline(Spline spline);
    void SetFrom(float share);
    // Links behind the last band are opaque.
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

// Moves its object along a spline in its parent's space, evenly and in game time. At the end it stays.
class SplineFollower : public Component
{
public:
    // From the start. Without any time it stands at the end at once.
    void Follow(Spline spline, float seconds);
    // It has been on its way for at least so long, also if the frames stood still meanwhile.
    void CatchUp(double seconds) { m_Travelled = std::max(m_Travelled, seconds); }

    void OnAnimate() override;

private:
    void Place();

    Spline m_Spline;
    double m_Seconds = 0;
    double m_Travelled = 0;
};
