#pragma once

#include "Engine/Core/Geometry.h"
#include "Project/Data/GLEnum.h"

#include <array>

// The places of the heroes in a formation that faces right: first the commander, then positions 0 to 8. The formation's
// middle is (0, 0). Multiply a place by the distance between two heroes to get pixels.
using FormationPlaces = std::array<Vec2, 10>;

// `PlacesInPicture`: the places for small marks, which may overlap. `PlacesOfSlots`: the places for cards, which may
// not.
const FormationPlaces& PlacesInPicture(GLEnum::HeroFormation formation);
const FormationPlaces& PlacesOfSlots(GLEnum::HeroFormation formation);
