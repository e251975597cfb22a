#pragma once

#include "Engine/Core/Geometry.h"
#include "Project/Data/GLEnum.h"

#include <array>

// Where a formation's heroes stand, facing right, in steps from its middle: the commander, then positions 0 to 8.
using FormationPlaces = std::array<Vec2, 10>;

// As small marks, which may crowd; and as cards, which may not.
const FormationPlaces& PlacesInPicture(GLEnum::HeroFormation formation);
const FormationPlaces& PlacesOfSlots(GLEnum::HeroFormation formation);
