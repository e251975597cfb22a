#pragma once
// Birds and clouds that pass over a map. The effects are placed in the middle of the map and are told its size.

#include "Engine/Interface/Particles.h"

// How the sky of a map looks. Its soft clouds consist of puffs. A noise function decides which cells of a grid over the
// map contain puffs.
struct MapSky
{
    float birdScale = 1;
    float birdSpeed = 1;
    // How fast the clouds move to the right, in cells of the map's grid per second.
    float cloudSpeed = 1;
    // How fast the clouds move up, in map units per second.
    float cloudRise = 0;
    // A higher quality allows denser clouds.
    int quality = 10;
    // There are clouds wherever the noise is higher than 1 - density.
    float density = 0.3f;
    float cloudSize = 20;
    float cloudOpacity = 0;
    // In seconds, varied by up to a third. At the end of its life a puff starts again.
    float cloudLifetime = 6;
    // From 0 (white) to 1 (black). `darkness` applies fully only to the densest puffs, `darknessExtra` to all puffs.
    float darkness = 0.45f;
    float darknessExtra = 0;
    // A factor for the size of every puff.
    float sizeExtra = 1;
    // The number of puffs at each place in a cloud.
    int depth = 1;
    // A larger value makes more clouds, but smaller ones.
    float scale = 10;
};

inline constexpr MapSky HOLDING_SKY{1.5f, 2, 0.8f, 5, 3, 0.001f, 130, 0.4f, 30, 0.01f};
inline constexpr MapSky KINGDOM_SKY{1, 1, 0.5f, -7, 5, 0.01f, 100, 0.45f, 30, 0.01f};
// For the map of the world and that of the army bases.
inline constexpr MapSky WORLD_SKY{1, 1, 0.3f, 0.5f, 5, 0.02f, 40, 0.6f, 30, 0.01f};

// Starts the birds and the clouds. The clouds are in the parent's "Haze", a panel between the ground and the objects on
// it, so that they never cover a name.
void ShowMapEffects(const Ref<SceneObject>& parent, Vec2 mapSize, const MapSky& sky);

// Every 20 seconds, a flock of birds crosses the map, upwards from the lower left.
class MapBirdEffect : public Component
{
public:
    Vec2 m_MapSize;
    MapSky m_Sky;
    Clock m_Clock = Clock::Game;

private:
    void OnStart() override { StartRoutine(Launch()); }
    Routine Launch();
};

// Every 8 seconds, a painted cloud crosses the map.
class MapCloudEffect : public Component
{
public:
    Vec2 m_MapSize;
    Clock m_Clock = Clock::Game;

private:
    void OnStart() override { StartRoutine(Launch()); }
    Routine Launch();
};

// Soft clouds, which consist of many puffs (see MapSky). A puff that leaves the map at the right or at the top starts
// again at the left edge.
class MapRealCloudEffect : public Component
{
public:
    Vec2 m_MapSize{1280, 1280};
    MapSky m_Sky;

    void OnUpdate() override;

private:
    void OnStart() override;
    Particles::Particle PuffAt(float noise) const;

    Ref<Particles> m_Puffs;
    // For each puff, the height at which it starts again at the left edge of the map.
    std::vector<float> m_Homes;
};
