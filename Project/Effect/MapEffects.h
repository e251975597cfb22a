#pragma once
// What passes over a map. Each lies in the middle of the map, whose size it is told.

#include "Engine/Interface/Particles.h"

// How the sky of a map looks.
struct MapSky
{
    float birdScale = 1;
    float birdSpeed = 1;
    // Cells of the noise a second, to the right; units a second upwards.
    float cloudSpeed = 1;
    float cloudRise = 0;
    // The higher, the fewer of a dense field's puffs are left out.
    int quality = 10;
    // How far below the noise's crest a cloud begins.
    float density = 0.3f;
    float cloudSize = 20;
    float cloudOpacity = 0;
    // Seconds, more or less. A puff never goes, but begins its life anew.
    float cloudLifetime = 6;
    // Taken off the light of the densest puffs, and off that of all.
    float darkness = 0.45f;
    float darknessExtra = 0;
    // A factor on every puff.
    float sizeExtra = 1;
    // Puffs for each crest of the noise, and how many of its widest waves cross the map.
    int depth = 1;
    float scale = 10;
};

inline constexpr MapSky HOLDING_SKY{1.5f, 2, 0.8f, 5, 3, 0.001f, 130, 0.4f, 30, 0.01f};
inline constexpr MapSky KINGDOM_SKY{1, 1, 0.5f, -7, 5, 0.01f, 100, 0.45f, 30, 0.01f};
// Of the world and of the army bases.
inline constexpr MapSky WORLD_SKY{1, 1, 0.3f, 0.5f, 5, 0.02f, 40, 0.6f, 30, 0.01f};

// Starts the birds, and the clouds in the parent's "Haze": a panel between the ground and what stands on it, so that
// they never whiten a name.
void ShowMapEffects(const Ref<SceneObject>& parent, Vec2 mapSize, const MapSky& sky);

// Now and then, a flight of birds climbs across the map from the lower left.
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

// Now and then, a painted cloud drifts across.
class MapCloudEffect : public Component
{
public:
    Vec2 m_MapSize;
    Clock m_Clock = Clock::Game;

private:
    void OnStart() override { StartRoutine(Launch()); }
    Routine Launch();
};

// Soft clouds, of a puff for each crest of a noise. What leaves the map comes back on its left.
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
    // Of each puff, the height at which it comes back.
    std::vector<float> m_Homes;
};
