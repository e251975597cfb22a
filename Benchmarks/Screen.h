#pragma once

#include "Engine/Draw/DrawTarget.h"

#include <string>

struct SDL_Renderer;
struct SDL_Surface;

// A draw target of 1280 x 720 pixels that needs neither a window nor a GPU.
class Screen
{
public:
    Screen();

    DrawTarget& Target() { return *m_Target; }

private:
    const std::unique_ptr<SDL_Surface, void (*)(SDL_Surface*)> m_Surface;
    const std::unique_ptr<SDL_Renderer, void (*)(SDL_Renderer*)> m_Renderer;
    const std::unique_ptr<DrawTarget> m_Target;
};
