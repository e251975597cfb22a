#pragma once
// Where the lands of a kingdom lie on its map. The client draws them there, and the local server computes the length of
// a march from the same positions. The map's picture is painted to match: see Art/tables/maps/kingdom.mjs.

#include "Engine/Core/Geometry.h"

#include <array>

// clang-format off
namespace GLEnum
{
inline constexpr auto LAND_POSITIONS = std::to_array<Vec2>({
    {-30, 90}, {-240, 780}, {65, 780}, {-755, 280}, {-740, 15}, {690, 435}, {700, 175}, {-670, -650}, {-365, -660},
    {325, -650}, {655, -600}, {-300, 215}, {240, 215}, {-300, -100}, {220, -70}, {-70, 680}, {-570, 155}, {520, 320},
    {-500, -520}, {460, -480}, {-115, 310}, {120, -210}, {110, 330}, {-380, 40}, {290, 65}, {-160, -190}, {-230, 580},
    {-570, -80}, {110, -610}, {280, 765}, {700, -395}, {-775, -510}, {455, 580}, {-580, 390}, {-120, -695}, {95, 570},
    {720, 10}, {-750, -160}, {230, -430}, {530, 65}, {-260, -430}});
} // namespace GLEnum
// clang-format on
