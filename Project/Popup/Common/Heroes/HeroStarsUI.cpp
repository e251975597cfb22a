#include "Project/Popup/Common/Heroes/HeroStarsUI.h"

#include "Engine/Core/Easing.h"
#include "Engine/Interface/EdgeAnchor.h"
#include "Engine/Interface/Sprite.h"
#include "Engine/Scene/Application.h"
#include "Engine/Scene/Templates.h"

REGISTER_COMPONENT_AND_ATTRIBUTE(HeroStarsUI, "hero-stars");

namespace
{
constexpr float STARMARK_GAP = 1;
constexpr float COUNTABLE_STEP = 5;
constexpr int STARS_IN_A_ROW = 5;
// The distance between two rows of stars, as a share of a star's height.
constexpr float ROW_STEP = 0.85f;
constexpr float STARMARK_ANIM_STARTTIME = 0.2f;
constexpr float SECONDS_APART = 0.08f;
constexpr float SLIDE_SECONDS = 0.25f;
} // namespace

void HeroStarsUI::SetGrade(int grade, float taken)
{
    m_Grade = std::clamp(grade, 0, MAX_HERO_GRADE);
    m_Taken = taken;
    // While the widget is hidden, its EdgeAnchor doesn't resize it by itself.
    if (const Ref<EdgeAnchor> edges = Node().Get<EdgeAnchor>(); edges && !IsActive())
        edges->Apply();
    MakeStars();
    PlaceStars();
}

void HeroStarsUI::MakeStars()
{
    if (std::ssize(m_Stars) >= m_Grade)
        return;
    const Ref<Widget> room = Node().Get<Widget>();
    const float wait = m_Stars.empty() ? STARMARK_ANIM_STARTTIME : 0;
    while (std::ssize(m_Stars) < m_Grade)
    {
        const Ref<SceneObject> object = Node().CreateChild("Star" + std::to_string(m_Stars.size()));
        const Ref<Sprite> star = object->Add<Sprite>();
        star->SetSpriteName("Star");
        star->SetSize(room->Height(), room->Height());
        star->SetDepth(room->Depth());
        m_Stars.push_back({object, m_Animates ? -wait - SECONDS_APART * float(m_Stars.size()) : SLIDE_SECONDS});
    }
    if (m_Animates && !m_Sliding.IsRunning())
        m_Sliding = StartRoutine(SlideIn());
}

void HeroStarsUI::PlaceStars()
{
    const Ref<Widget> widget = Node().Get<Widget>();
    const Rect room = widget->LocalRect();
    const float side = room.Size().y;
    const auto fitting = [&](int count) { return (room.Size().x - m_Taken - side) / float(std::max(count - 1, 1)); };
    const int columns = std::max(fitting(m_Grade) < COUNTABLE_STEP ? std::min(m_Grade, STARS_IN_A_ROW) : m_Grade, 1);
    const float step = std::min(fitting(columns), side + STARMARK_GAP);
    const bool runsLeft = FractionOf(widget->GetPivot()).x > 0.5f;
    const auto xAt = [&](float distance) { return runsLeft ? room.max.x - distance : room.min.x + distance; };

    for (int index = 0; const Star& star : m_Stars)
    {
        const float progress = std::clamp(star.age / SLIDE_SECONDS, 0.f, 1.f);
        const float place = side / 2 + step * float(index % columns);
        const float behind = progress < 1 ? (1 - MathUtil::ExponentialOut(progress)) * (room.Size().x - place) : 0;
        star.object->SetPosition({xAt(place + behind), room.Center().y + ROW_STEP * side * float(index / columns)});
        star.object->SetAlpha(MathUtil::SinusoidalOut(progress));
        star.object->SetActive(index++ < m_Grade);
    }
}

Routine HeroStarsUI::SlideIn()
{
    while (std::ranges::any_of(m_Stars, [](const Star& star) { return star.age < SLIDE_SECONDS; }))
    {
        co_await NextFrame();
        for (Star& star : m_Stars)
            star.age += App().Time().Delta(Clock::Real);
        PlaceStars();
    }
}
