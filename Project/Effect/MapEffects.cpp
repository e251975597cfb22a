#include "Project/Effect/MapEffects.h"

#include "Engine/Core/Numbers.h"
#include "Engine/Core/Random.h"
#include "Engine/Draw/Noise.h"
#include "Engine/Interface/Tweens.h"
#include "Engine/Scene/Application.h"
#include "Project/Global/Managers/Effect/EffectManager.h"
#include "Project/Popup/Common/View.h"

#include <cmath>
#include <limits>

namespace
{
constexpr float BIRD_INTERVAL = 20;
constexpr float CLOUD_INTERVAL = 8;
constexpr float VELOCITY_MIN = 40;
constexpr float VELOCITY_MAX = 70;

// The noise has so many cells each way, and so many of its widest waves.
constexpr int GRID = 80;
constexpr float WAVES = 10;
constexpr size_t MOST_PUFFS = 2000;
constexpr float DARKNESS_MAX = 0.01f;

template <class T>
T Between(T low, T high)
{
    return App().Single<Random>().Range(low, high);
}

Color Grey(float lightness, float alpha)
{
    const auto grey = uint8_t(lightness * 255);
    return {grey, grey, grey, uint8_t(alpha * 255)};
}

// The originals are the first children; their copies come after them.
Ref<SceneObject> CopyOfAny(SceneObject& effect, size_t originals)
{
    const Ref<SceneObject> copy = effect.Child(size_t(Between(0, int(originals))))->Copy();
    copy->SetActive(true);
    return copy;
}

Vec2 SizeOf(SceneObject& flyer)
{
    return Widget::BoundsIn(flyer, *flyer.Parent()).Size();
}

// From just outside the left edge to just outside the right one, where it goes.
void FlyAcross(const Ref<SceneObject>& flyer, float mapWidth, float fromY, float toY, float speedFactor)
{
    const float edge = (mapWidth + SizeOf(*flyer).x) / 2;
    const Vec2 from{-edge, fromY}, to{edge, toY};
    const float duration = (to - from).Length() / (Between(VELOCITY_MIN, VELOCITY_MAX) * speedFactor);
    flyer->SetPosition(from);
    AddTween<TweenPosition>(flyer, from, to, {.duration = duration, .clock = Clock::Game});
    DestroyAfter(flyer, duration);
}

float CloudNoise(int x, int y)
{
    float sum = -0.3f;
    for (const float octave : {1.f, 2.f, 4.f, 8.f})
        sum += GradientNoise(float(x + 1) / GRID * WAVES * octave, float(y + 1) / GRID * WAVES * octave) / octave;
    return sum;
}
} // namespace

void ShowMapEffects(const Ref<SceneObject>& parent, Vec2 mapSize, const MapSky& sky)
{
    const auto setUp = [=](auto& effect)
    {
        effect.m_MapSize = mapSize;
        effect.m_Sky = sky;
    };
    EffectMgr().ShowEffect<MapBirdEffect>(parent, setUp);
    EffectMgr().ShowEffect<MapRealCloudEffect>(View(parent)["Haze"], setUp);
}

Routine MapBirdEffect::Launch()
{
    for (const size_t originals = Node().ChildCount();;)
    {
        co_await Seconds(BIRD_INTERVAL);
        const Ref<SceneObject> birds = CopyOfAny(Node(), originals);
        birds->SetScale(m_Sky.birdScale);
        const float y = -Between(0.f, (m_MapSize.y - SizeOf(*birds).y) / 2);
        FlyAcross(birds, m_MapSize.x, y, y + Between(m_MapSize.y / 2, m_MapSize.y), m_Sky.birdSpeed);
    }
}

Routine MapCloudEffect::Launch()
{
    for (const size_t originals = Node().ChildCount();;)
    {
        co_await Seconds(CLOUD_INTERVAL);
        const Ref<SceneObject> cloud = CopyOfAny(Node(), originals);
        cloud->Get<Widget>()->SetColor(Grey(Between(0.8f, 1.f), Between(0.6f, 0.7f)));
        const float y = Between(-0.5f, 0.5f) * (m_MapSize.y - SizeOf(*cloud).y);
        FlyAcross(cloud, m_MapSize.x, y, y, 1);
    }
}

void MapRealCloudEffect::OnStart()
{
    m_Puffs = Node().Find<Particles>("Puffs");
    m_Puffs->SetSize(m_MapSize);
    m_Puffs->SetAlpha(m_Sky.cloudOpacity);

    const Vec2 cell{float(int(m_MapSize.x) / GRID), float(int(m_MapSize.y) / GRID)};
    const int offsetX = Between(0, GRID), offsetY = Between(0, GRID);
    const float crowding = m_Sky.density * 10 / std::sqrt(float(m_Sky.quality));
    for (int row = 0; row < GRID; ++row)
        for (int column = 0; column < GRID && m_Homes.size() < MOST_PUFFS; ++column)
        {
            const float noise = CloudNoise(row, column);
            if (noise < 1 - m_Sky.density || Between(0.f, crowding) >= 1)
                continue;
            Particles::Particle puff = PuffAt(noise);
            puff.place =
                cell * Vec2{float((column + offsetX) % GRID - GRID / 2), float((row + offsetY) % GRID - GRID / 2)};
            // Neighbours go at their own paces, so that the clouds keep changing their shapes.
            const float pace = 0.5f + std::abs(std::sin(float(column - GRID)));
            puff.velocity = {pace * m_Sky.cloudSpeed * cell.x, m_Sky.cloudRise};
            m_Puffs->Living().push_back(puff);
            m_Homes.push_back(puff.place.y);
        }
}

Particles::Particle MapRealCloudEffect::PuffAt(float noise) const
{
    const float thickness = Clamp01((noise - (1 - m_Sky.density)) / m_Sky.density);
    const float bulk = std::max(noise, 0.6f);
    Particles::Particle puff;
    puff.life = std::numeric_limits<float>::infinity();
    puff.width = Between(3.f, 5.f) * bulk * bulk * m_Sky.cloudSize * 2 * std::pow(m_Sky.density * 10, 0.4f);
    puff.angle = Between(-180.f, 180.f);
    puff.color = Grey(1 - DARKNESS_MAX * thickness, std::lerp(0.6f, Between(0.1f, 0.6f), thickness));
    return puff;
}

void MapRealCloudEffect::OnUpdate()
{
    const Vec2 corner = m_MapSize / 2;
    for (size_t index = 0; Particles::Particle & puff : m_Puffs->Living())
    {
        if (puff.place.x > corner.x || puff.place.y > corner.y)
            puff.place = {-corner.x, m_Homes[index]};
        ++index;
    }
}
