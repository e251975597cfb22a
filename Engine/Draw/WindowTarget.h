#pragma once

#include "Engine/Draw/DrawTarget.h"

struct SDL_Renderer;

// Makes a target that draws with the renderer of a window and presents each picture. The renderer must outlive the
// target. SDL's software renderer doesn't filter textures, so with that renderer the target paints the picture itself.
std::unique_ptr<DrawTarget> MakeWindowTarget(SDL_Renderer* renderer);
