#include "Project/Popup/Heroes/CorpsCreatePopup/FormationPlaces.h"

namespace
{
constexpr size_t FORMATION_COUNT = 10;

// clang-format off
constexpr FormationPlaces PICTURES[FORMATION_COUNT] = {
    // HeroFormation::NoFormation
    {{{0, 0}, {2, 2}, {2, -2}, {1.2f, 0}, {0, 2}, {0, -2}, {-1.2f, 0}, {-2, 2}, {-2.5f, 0}, {-2, -2}}},
    // HeroFormation::Wedge
    {{{-0.2f, 0}, {2, 0}, {0.8f, 0.8f}, {0.8f, -0.8f}, {-0.6f, 1.5f}, {-1, 0}, {-0.6f, -1.5f}, {-2, 2}, {-2, 0}, {-2, -2}}},
    // HeroFormation::Lure
    {{{-1, 0}, {2, 2}, {2, -2}, {0.6f, 2}, {0.6f, -2}, {-0.8f, 2}, {-0.8f, -2}, {-1.8f, 1.2f}, {-1.8f, -1.2f}, {-2.2f, 0}}},
    // HeroFormation::Cross
    {{{0, 0}, {2.4f, 0}, {1.6f, 1.5f}, {1.2f, 0}, {1.6f, -1.5f}, {0, 2}, {0, -2}, {-1.3f, 0}, {-1.8f, 1.35f}, {-1.8f, -1.35f}}},
    // HeroFormation::Wing
    {{{0.4f, 0}, {2.4f, 2}, {1.4f, 2}, {1.4f, 1}, {0.4f, 1}, {-0.6f, 0}, {-0.6f, -1}, {-1.6f, -1}, {-1.6f, -2}, {-2.6f, -2}}},
    // HeroFormation::Mallet
    {{{0.2f, 0}, {2.6f, 0}, {1.8f, 1}, {1.8f, -1}, {1.2f, 0}, {0.7f, 2}, {0.7f, -2}, {-0.8f, 0}, {-1.8f, 0}, {-2.8f, 0}}},
    // HeroFormation::Sniper
    {{{0.5f, 0}, {2, 2}, {2, -2}, {1.2f, 1.2f}, {1.2f, -1.2f}, {-0.5f, 0}, {-1.2f, 1.2f}, {-1.2f, -1.2f}, {-2, 2}, {-2, -2}}},
    // HeroFormation::Quick
    {{{1, 0}, {2, 0}, {1.5f, 1.5f}, {1.5f, -1.5f}, {-0.5f, 1.5f}, {0, 0}, {-0.5f, -1.5f}, {-2.5f, 1.5f}, {-2, 0}, {-2.5f, -1.5f}}},
    // HeroFormation::Guard
    {{{0.5f, 0}, {2, 0}, {1.2f, 1.2f}, {1.2f, -1.2f}, {0, 2}, {0, -2}, {-0.5f, 0}, {-1.2f, 1.2f}, {-1.2f, -1.2f}, {-2, 0}}},
    // HeroFormation::Delivery
    {{{0.5f, 0}, {2.5f, 0}, {2.5f, 2}, {2.5f, -2}, {1.5f, 0}, {-0.5f, 0}, {-1.5f, 0}, {-2.5f, 0}, {-2.5f, 2}, {-2.5f, -2}}},
};

constexpr FormationPlaces SLOTS[FORMATION_COUNT] = {
    // HeroFormation::NoFormation
    {{{0.3f, 0}, {2, 1.8f}, {2, -1.8f}, {1.4f, 0}, {0, 1.8f}, {0, -1.8f}, {-0.9f, 0}, {-2, 1.8f}, {-2, 0}, {-2, -1.8f}}},
    // HeroFormation::Wedge
    {{{0, 0}, {2, 0}, {1, 0.6f}, {1, -0.6f}, {-0.5f, 1.2f}, {-1, 0}, {-0.5f, -1.2f}, {-2, 2}, {-2, 0}, {-2, -2}}},
    // HeroFormation::Lure
    {{{0, 0}, {2, 2}, {2, -2}, {0.8f, 2}, {0.8f, -2}, {-0.4f, 2}, {-0.4f, -2}, {-1.5f, 1.2f}, {-1.5f, -1.2f}, {-2, 0}}},
    // HeroFormation::Cross
    {{{0, 0}, {2, 0}, {1, 1.2f}, {1, 0}, {1, -1.2f}, {0, 2}, {0, -2}, {-1, 0}, {-2, 0.6f}, {-2, -0.6f}}},
    // HeroFormation::Wing
    {{{0.5f, 0}, {2, 2}, {1, 2}, {1.3f, 1}, {0.3f, 1}, {-0.5f, 0}, {-0.3f, -1}, {-1.3f, -1}, {-1, -2}, {-2, -2}}},
    // HeroFormation::Mallet
    {{{0.5f, 0}, {2.5f, 0}, {1.5f, 1.2f}, {1.5f, -1.2f}, {1.5f, 0}, {0.5f, 2}, {0.5f, -2}, {-0.5f, 0}, {-1.5f, 0}, {-2.5f, 0}}},
    // HeroFormation::Sniper
    {{{0.5f, 0}, {2, 2}, {2, -2}, {1.2f, 1}, {1.2f, -1}, {-0.5f, 0}, {-1.2f, 1}, {-1.2f, -1}, {-2, 2}, {-2, -2}}},
    // HeroFormation::Quick
    {{{1, 0}, {2, 0}, {1.5f, 1.8f}, {1.5f, -1.8f}, {-0.5f, 1.8f}, {0, 0}, {-0.5f, -1.8f}, {-2.5f, 1.8f}, {-2, 0}, {-2.5f, -1.8f}}},
    // HeroFormation::Guard
    {{{0.5f, 0}, {2, 0}, {1, 1}, {1, -1}, {0, 2}, {0, -2}, {-0.5f, 0}, {-1, 1}, {-1, -1}, {-2, 0}}},
    // HeroFormation::Delivery
    {{{0.5f, 0}, {2.5f, 0}, {2.5f, 1.8f}, {2.5f, -1.8f}, {1.5f, 0}, {-0.5f, 0}, {-1.5f, 0}, {-2.5f, 0}, {-2.5f, 1.8f}, {-2.5f, -1.8f}}},
};
// clang-format on

size_t RowOf(GLEnum::HeroFormation formation)
{
    return size_t(formation) < FORMATION_COUNT ? size_t(formation) : 0;
}
} // namespace

const FormationPlaces& PlacesInPicture(GLEnum::HeroFormation formation)
{
    return PICTURES[RowOf(formation)];
}

const FormationPlaces& PlacesOfSlots(GLEnum::HeroFormation formation)
{
    return SLOTS[RowOf(formation)];
}
