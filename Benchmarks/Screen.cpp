#include "Benchmarks/Screen.h"

#include "Engine/Draw/WindowTarget.h"

#include <SDL.h>

Screen::Screen()
    : m_Surface(SDL_CreateRGBSurfaceWithFormat(0, 1280, 720, 32, SDL_PIXELFORMAT_XRGB8888), SDL_FreeSurface),
      m_Renderer(SDL_CreateSoftwareRenderer(m_Surface.get()), SDL_DestroyRenderer),
      m_Target(MakeWindowTarget(m_Renderer.get()))
{
}
