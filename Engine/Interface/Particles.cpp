#include "Engine/Interface/Particles.h"

#include "Engine/Core/Numbers.h"
#include "Engine/Core/Random.h"
#include "Engine/Draw/Atlas.h"
#include "Engine/Draw/Mesh.h"
#include "Engine/Scene/Application.h"
#include "Engine/Scene/Templates.h"

#include <algorithm>
#include <cmath>

REGISTER_COMPONENT(Particles, "particles");

namespace
{
// A long time is simulated in steps, so that the particles created in it have different ages.
constexpr float LONGEST_STEP = 0.05f;
constexpr float LONGEST_ADVANCE = 600;
constexpr float SHORTEST_CYCLE = 0.01f;

template <class Action>
void ForAll(SceneObject& object, Action action)
{
    for (const Ref<Particles>& particles : object.AllBelow<Particles>(Hidden::Include))
        std::invoke(action, *particles);
}
} // namespace

void Particles::PlayAll(SceneObject& object)
{
    ForAll(object, &Particles::Play);
}

void Particles::SetClocks(SceneObject& object, Clock clock)
{
    ForAll(object, [=](Particles& particles) { particles.m_Clock = clock; });
}

void Particles::StopAll(SceneObject& object)
{
    ForAll(object, &Particles::Stop);
}

void Particles::ClearAll(SceneObject& object)
{
    ForAll(object, &Particles::Clear);
}

void Particles::EndLoops(SceneObject& object)
{
    ForAll(object, [](Particles& particles) { particles.SetLoops(false); });
}

bool Particles::AnyAlive(SceneObject& object)
{
    return std::ranges::any_of(object.AllBelow<Particles>(),
                               [](const auto& particles) { return particles->IsPlaying(); });
}

void Particles::Play()
{
    if (!std::exchange(m_Emitting, true))
        m_CycleTime = m_Owed = 0;
}

void Particles::Clear()
{
    m_Living.clear();
    MarkChanged();
}

void Particles::Advance(float seconds)
{
    for (seconds = std::min(seconds, LONGEST_ADVANCE); seconds > 0 && IsPlaying(); seconds -= LONGEST_STEP)
    {
        const float step = std::min(seconds, LONGEST_STEP);
        Move(step);
        if (m_Emitting)
            Emit(step);
        MarkChanged();
    }
}

void Particles::Move(float seconds)
{
    const float kept = std::pow(1 - Clamp01(m_Drag), seconds);
    for (Particle& particle : m_Living)
    {
        particle.age += seconds;
        particle.velocity = particle.velocity * kept + m_Gravity * seconds;
        particle.place += particle.velocity * seconds;
        particle.angle += particle.spin * seconds;
    }
    std::erase_if(m_Living, [](const Particle& particle) { return particle.age >= particle.life; });
}

void Particles::Emit(float seconds)
{
    m_Owed += (m_CycleTime == 0 ? m_Burst : 0) + m_Rate * std::min(seconds, m_Duration - m_CycleTime);
    const int due = ToInt(m_Owed);
    m_Owed -= due;
    Bear(std::min(due, m_Limit - Count()));
    m_CycleTime += seconds;
    if (m_CycleTime >= m_Duration)
    {
        m_CycleTime = 0;
        m_Emitting = m_Loops;
    }
}

void Particles::Bear(int count)
{
    Random& random = App().Single<Random>();
    const auto within = [&](Vec2 range) { return random.Range(range.x, range.y); };
    const Rect area = LocalRect();
    for (; count > 0; --count)
    {
        const Vec2 direction = Affine::Of({}, {1, 1}, {0, 0, within(m_Direction)}).xAxis;
        m_Living.push_back({.place = {within({area.min.x, area.max.x}), within({area.min.y, area.max.y})},
                            .velocity = direction * within(m_Speed),
                            .age = 0,
                            .life = std::max(within(m_Life), SHORTEST_CYCLE),
                            .width = within(m_Width),
                            .angle = within(m_Turn),
                            .spin = within(m_Spin),
                            .color = {}});
    }
}

void Particles::Fill(Mesh& mesh, float)
{
    const AtlasSprite* entry = m_Atlas ? m_Atlas->Entry(m_Sprite) : nullptr;
    if (!entry || !m_Atlas->Page(entry->page))
        return;
    const AtlasSprite::Sides& padding = entry->padding;
    const Vec2 frame = entry->size + Vec2{padding.left + padding.right, padding.top + padding.bottom};
    const Affine pixels{
        {entry->size.x, 0}, {0, -entry->size.y}, {padding.left - frame.x / 2, frame.y / 2 - padding.top}};
    for (const Particle& particle : m_Living)
    {
        const float spent = particle.age / particle.life;
        const float scale = particle.width * std::lerp(1.f, m_Grow, spent) / frame.x;
        const float in = m_Fade.x > 0 ? spent / m_Fade.x : 1, out = m_Fade.y > 0 ? (1 - spent) / m_Fade.y : 1;
        Color color = Tint() * particle.color;
        color.a = uint8_t(Clamp01(std::min(in, out)) * particle.color.a);
        color = Premultiplied(color);
        // With alpha 0, the colour is added to what is behind the particle.
        if (m_Glows)
            color.a = 0;
        mesh.Add(m_Atlas->Page(entry->page),
                 Affine::Of(particle.place, {scale, scale}, {0, 0, particle.angle}) * pixels,
                 {entry->place, entry->place + entry->size}, color);
    }
}

void Particles::OnEnable()
{
    Widget::OnEnable();
    if (m_Autoplay)
        Play();
}

void Particles::OnDisable()
{
    Stop();
    Clear();
    Widget::OnDisable();
}

void Particles::Read(const Attributes& attributes)
{
    if (!m_Atlas)
        SetSize(0, 0);
    Widget::Read(attributes);
    if (!m_Atlas || attributes.Has("atlas"))
        m_Atlas = Atlas::Find(attributes.Text("atlas", Atlas::INTERFACE));
    m_Sprite = attributes.Text("sprite", m_Sprite);
    m_Clock = attributes.Choice("clock", m_Clock);
    m_Duration = std::max(attributes.Number("duration", m_Duration), SHORTEST_CYCLE);
    for (const auto& [name, flag] : {std::pair{"loop", &m_Loops}, {"autoplay", &m_Autoplay}, {"glow", &m_Glows}})
        *flag = attributes.Flag(name, *flag);
    for (const auto& [name, count] : {std::pair{"burst", &m_Burst}, {"limit", &m_Limit}})
        *count = attributes.Int(name, *count);
    for (const auto& [name, number] : {std::pair{"rate", &m_Rate}, {"drag", &m_Drag}, {"grow", &m_Grow}})
        *number = attributes.Number(name, *number);
    for (const auto& [name, pair] : {std::pair{"life", &m_Life},
                                     {"speed", &m_Speed},
                                     {"direction", &m_Direction},
                                     {"width", &m_Width},
                                     {"turn", &m_Turn},
                                     {"spin", &m_Spin},
                                     {"gravity", &m_Gravity},
                                     {"fade", &m_Fade}})
        *pair = attributes.Vector(name, *pair);
}
