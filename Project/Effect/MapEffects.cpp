#include "Project/Effect/MapEffects.h"

#include "Engine/Core/Numbers.h"
#include "Engine/Core/Random.h"
#include "Engine/Draw/Noise.h"
#include "Engine/Interface/Tweens.h"
#include "Engine/Scene/Application.h"
#include "Project/Global/Managers/Effect/EffectManager.h"
#include "Project/Popup/Common/View.h"

#include <cmath>

namespace
{
constexpr float BIRD_INTERVAL = 20;
constexpr float CLOUD_INTERVAL = 8;
constexpr float VELOCITY_MIN = 40;
constexpr float VELOCITY_MAX = 70;

// The clouds are computed on a grid over the map, with this number of cells in each direction.
constexpr int GRID = 80;
constexpr size_t MOST_PUFFS = 2000;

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

// Copies one of the first `originals` children of `effect`, chosen at random. The other children are earlier copies.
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

Wait Pause(float seconds, Clock clock)
{
    return clock == Clock::Real ? RealSeconds(seconds) : Seconds(seconds);
}

// Moves the flyer from just outside the left edge to just outside the right edge, and then destroys it.
void FlyAcross(const Ref<SceneObject>& flyer, float mapWidth, float fromY, float toY, float speedFactor, Clock clock)
{
    const float edge = (mapWidth + SizeOf(*flyer).x) / 2;
    const Vec2 from{-edge, fromY}, to{edge, toY};
    const float duration = (to - from).Length() / (Between(VELOCITY_MIN, VELOCITY_MAX) * speedFactor);
    flyer->SetPosition(from);
    AddTween<TweenPosition>(flyer, from, to, {.duration = duration, .clock = clock}, [flyer] { Destroy(flyer); });
}

float CloudNoise(int x, int y, float scale)
{
    float sum = -0.3f;
    for (const float octave : {1.f, 2.f, 4.f, 8.f})
        sum += GradientNoise(float(x + 1) / GRID * scale * octave, float(y + 1) / GRID * scale * octave) / octave;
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
        co_await Pause(BIRD_INTERVAL, m_Clock);
        const Ref<SceneObject> birds = CopyOfAny(Node(), originals);
        birds->SetScale(m_Sky.birdScale);
        const float y = -Between(0.f, (m_MapSize.y - SizeOf(*birds).y) / 2);
        FlyAcross(birds, m_MapSize.x, y, y + Between(m_MapSize.y / 2, m_MapSize.y), m_Sky.birdSpeed, m_Clock);
    }
}

Routine MapCloudEffect::Launch()
{
    for (const size_t originals = Node().ChildCount();;)
    {
        co_await Pause(CLOUD_INTERVAL, m_Clock);
        const Ref<SceneObject> cloud = CopyOfAny(Node(), originals);
        cloud->Get<Widget>()->SetColor(Grey(Between(0.8f, 1.f), Between(0.6f, 0.7f)));
        const float y = Between(-0.5f, 0.5f) * (m_MapSize.y - SizeOf(*cloud).y);
        FlyAcross(cloud, m_MapSize.x, y, y, 1, m_Clock);
    }
}

void MapRealCloudEffect::OnStart()
{
    m_Puffs = Node().Find<Particles>("Puffs");
    m_Puffs->SetSize(m_MapSize);
    m_Puffs->SetColor(Grey(1 - m_Sky.darknessExtra, m_Sky.cloudOpacity));

    const Vec2 cell{float(int(m_MapSize.x) / GRID), float(int(m_MapSize.y) / GRID)};
    const int offsetX = Between(0, GRID), offsetY = Between(0, GRID);
    const float crowding = m_Sky.density * 10 / std::sqrt(float(m_Sky.quality));
    for (int row = 0; row < GRID; ++row)
        for (int column = 0; column < GRID; ++column)
        {
            const float noise = CloudNoise(row, column, m_Sky.scale);
            if (noise < 1 - m_Sky.density || Between(0.f, crowding) >= 1)
                continue;
            const Vec2 place =
                cell * Vec2{float((column + offsetX) % GRID - GRID / 2), float((row + offsetY) % GRID - GRID / 2)};
            // Each column of puffs has its own speed, so that the clouds keep changing their shapes.
            const float pace = 0.5f + std::abs(std::sin(float(column - GRID)));
            for (int layer = 0; layer < m_Sky.depth && m_Homes.size() < MOST_PUFFS; ++layer)
            {
                Particles::Particle puff = PuffAt(noise);
                puff.place = place;
                puff.velocity = {pace * m_Sky.cloudSpeed * cell.x, m_Sky.cloudRise};
                m_Puffs->Living().push_back(puff);
                m_Homes.push_back(place.y);
            }
        }
}

Particles::Particle MapRealCloudEffect::PuffAt(float noise) const
{
    const float thickness = Clamp01((noise - (1 - m_Sky.density)) / m_Sky.density);
    const float bulk = std::max(noise, 0.6f);
    Particles::Particle puff;
    puff.life = m_Sky.cloudLifetime * Between(2.f / 3, 4.f / 3);
    puff.age = puff.life * Between(0.f, 1.f);
    puff.width =
        Between(3.f, 5.f) * bulk * bulk * m_Sky.cloudSize * 2 * std::pow(m_Sky.density * 10, 0.4f) * m_Sky.sizeExtra;
    puff.angle = Between(-180.f, 180.f);
    puff.color = Grey(1 - m_Sky.darkness * thickness, std::lerp(0.6f, Between(0.1f, 0.6f), thickness));
    return puff;
}

void MapRealCloudEffect::OnUpdate()
{
    const Vec2 corner = m_MapSize / 2;
    const float step = App().Time().Delta();
    for (size_t index = 0; Particles::Particle & puff : m_Puffs->Living())
    {
        // Restart the life of a puff shortly before its end, since the puff would disappear then.
        if (puff.age + step > puff.life * 0.95f)
            puff.age = 0;
        if (puff.place.x > corner.x || puff.place.y > corner.y)
            puff.place = {-corner.x, m_Homes[index]};
        ++index;
    }
}
