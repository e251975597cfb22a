#include "Engine/Device/Window.h"

#include "Engine/Core/Numbers.h"
#include "Engine/Device/DeviceFacts.h"
#include "Engine/Device/Display.h"
#include "Engine/Device/TimeAway.h"
#include "Engine/Draw/Image.h"
#include "Engine/Draw/WindowTarget.h"
#include "Engine/Input/Input.h"
#include "Engine/Interface/Stage.h"
#include "Engine/Scene/Application.h"

#include <SDL.h>
#include <SDL_image.h>
#include <poll.h>
#include <thread>

namespace
{
using WallClock = std::chrono::steady_clock;

Vec2 FromLowerLeft(int x, int y)
{
    return {float(x) + 0.5f, float(App().Device().screenHeight - y) - 0.5f};
}

// Unlike the steady clock, this clock also runs while the machine sleeps.
double SecondsSinceBoot()
{
    timespec now{};
    clock_gettime(CLOCK_BOOTTIME, &now);
    return double(now.tv_sec) + double(now.tv_nsec) / 1e9;
}
} // namespace

void Window::SetIcon(const Image& icon)
{
    // An Image has premultiplied colours, but SDL expects plain ones. ToPng converts them.
    const Bytes png = icon.ToPng();
    SDL_Surface* surface = IMG_Load_RW(SDL_RWFromConstMem(png.data(), int(png.size())), 1);
    SDL_SetWindowIcon(m_Window, surface);
    SDL_FreeSurface(surface);
}

void Window::Play()
{
    MakeTarget();
    const Handler<> draw = [this] { Draw(); };
    App().OnDraw.Add(draw);
    FitScreen();

    WallClock::time_point last = WallClock::now(), due = last;
    const double start = SecondsSinceBoot() - App().Time().Now(Clock::Real);
    pollfd connection{.fd = m_Connection};
    while (!App().HasQuit())
    {
        // After the end of a Wayland desktop, SDL_PollEvent may never return: libdecor, which draws the title bar for
        // SDL3, tries for ever to read the last events. So quit before that call.
        const bool hasEnded = poll(&connection, 1, 0) > 0;
        SDL_Event event{.type = SDL_QUIT};
        if (hasEnded || SDL_PollEvent(&event))
        {
            Handle(event);
            continue;
        }
        App().SetPaused(SDL_GetWindowFlags(m_Window) & (SDL_WINDOW_HIDDEN | SDL_WINDOW_MINIMIZED));
        // As on a phone, a paused game has no frames, and the next frame doesn't make up for the pause.
        if (App().IsPaused())
        {
            SDL_WaitEvent(nullptr);
            last = due = WallClock::now();
            continue;
        }

        const WallClock::time_point now = WallClock::now();
        const float frameSeconds = std::chrono::duration<float>(now - std::exchange(last, now)).count();
        App().Single<TimeAway>().seconds = SecondsSinceBoot() - start - App().Time().Now(Clock::Real) - frameSeconds;
        App().Step(frameSeconds);
        FollowDisplay();
        FollowFocus();

        const auto frame =
            WallClock::duration(std::chrono::seconds(1)) / std::max(1, App().Single<Display>().frameRate);
        due = std::max(due + frame, WallClock::now());
        std::this_thread::sleep_until(due);
    }
    App().OnDraw.Remove(draw);
    m_Target.reset();
}

// Replaces the target that draws into the window. The new one loads only the textures that are needed, so this also
// frees the memory of all others.
void Window::MakeTarget()
{
    m_Target.reset();
    m_Target = MakeWindowTarget(m_Renderer);
    Stage::Prepare(*m_Target);
    m_MustDraw = true;
}

void Window::Draw()
{
    Stage& stage = Stage::Current();
    std::exchange(m_MustDraw, false) ? stage.Draw(*m_Target) : stage.DrawChanges(*m_Target);
}

// ---- SDL events

void Window::Handle(const SDL_Event& event)
{
    switch (event.type)
    {
    case SDL_QUIT:
        // Take the focus away from the text field, so that it keeps the word that is still being composed. A draft that
        // is saved from the field then contains this word too.
        App().Single<Input>().SetFocus(nullptr);
        return App().Quit();
    // The system needs memory, or has removed the textures. A new target loads only those that are needed.
    case SDL_APP_LOWMEMORY:
    case SDL_RENDER_DEVICE_RESET: return MakeTarget();
    case SDL_WINDOWEVENT: return HandleWindow(event);
    case SDL_MOUSEMOTION:
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP:
    case SDL_MOUSEWHEEL: return HandleMouse(event);
    case SDL_KEYDOWN:
    case SDL_TEXTINPUT:
    case SDL_TEXTEDITING:
    case SDL_TEXTEDITING_EXT: return HandleKeyboard(event);
    }
}

void Window::HandleWindow(const SDL_Event& event)
{
    m_MustDraw = true;
    if (event.window.event == SDL_WINDOWEVENT_SIZE_CHANGED)
        FitScreen();
    if (event.window.event != SDL_WINDOWEVENT_FOCUS_LOST)
        return;
    // SDL resets the input method when the window loses the focus.
    m_IsComposing = false;
    App().Single<Input>().EndComposing();
    App().Single<Input>().FingerLost();
}

void Window::HandleMouse(const SDL_Event& event)
{
    Input& input = App().Single<Input>();
    if (event.type == SDL_MOUSEWHEEL)
        return input.Wheel(event.wheel.preciseY);
    if (event.type == SDL_MOUSEMOTION)
        return input.FingerMove(FromLowerLeft(event.motion.x, event.motion.y));
    if (event.button.button != SDL_BUTTON_LEFT)
        return;
    if (event.type == SDL_MOUSEBUTTONDOWN)
        return input.FingerDown(FromLowerLeft(event.button.x, event.button.y));
    input.FingerUp();
    m_MayMoveChoices = true;
}

// Sets the size of the game's picture. The renderer centres the picture in the window, and reports mouse positions in
// the picture's pixels.
void Window::FitScreen()
{
    int width = 0, height = 0;
    SDL_GetRendererOutputSize(m_Renderer, &width, &height);
    DeviceFacts& device = App().Device();
    device.screenWidth = std::max(1, std::min(width, RoundToInt(height * m_Ratio)));
    device.screenHeight = std::max(1, std::min(height, RoundToInt(width / m_Ratio)));
    SDL_RenderSetLogicalSize(m_Renderer, device.screenWidth, device.screenHeight);
}

// ---- Applying the game's display settings

void Window::FollowDisplay()
{
    const Display& display = App().Single<Display>();
    if (display.keepsAwake == bool(SDL_IsScreenSaverEnabled()))
        display.keepsAwake ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver();
    if (App().Device().platform != Platform::Other)
        SDL_SetWindowFullscreen(m_Window, display.fullScreen ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0);
}
