#pragma once

#include "Engine/Draw/DrawTarget.h"

struct SDL_Renderer;

// A target that draws with the renderer of a window and presents each picture. The renderer must outlive it. Where
// there is only SDL's software renderer, which does not filter, it paints the picture itself.
std::unique_ptr<DrawTarget> MakeWindowTarget(SDL_Renderer* renderer);
