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
#include <SDL_opengl.h>
#include <csignal>
#include <filesystem>
#include <poll.h>
#include <thread>

// Keeps SDL_syswm.h from including Xlib's header, which has a Window and a Display too.
#undef SDL_VIDEO_DRIVER_X11
#include <SDL_syswm.h>

namespace
{
using WallClock = std::chrono::steady_clock;

constexpr int SMALLEST_HEIGHT = 120;

// Looks for the device files of a GPU. Without one, OpenGL isn't tried, since its software renderer takes 60 MB.
bool MayHaveGpu()
{
    std::error_code unknown;
    return std::ranges::any_of(std::array{"/dev/dri/renderD128", "/dev/nvidiactl", "/dev/dxg"},
                               [&](const char* device) { return std::filesystem::exists(device, unknown); });
}

// A virtual machine may have such a file without a GPU, and a remote desktop can't use the GPU. OpenGL then fails, and
// its renderer has no name or an empty one. Or it draws with "llvmpipe" or "softpipe", software renderers that need ten
// times the processor time of our own (see MakeWindowTarget).
bool UsesGpu(SDL_Renderer* renderer)
{
    SDL_RendererInfo info{};
    if (SDL_GetRendererInfo(renderer, &info) != 0 || info.flags & SDL_RENDERER_SOFTWARE)
        return false;
    const auto getString = reinterpret_cast<decltype(&glGetString)>(SDL_GL_GetProcAddress("glGetString"));
    const auto* name = getString ? reinterpret_cast<const char*>(getString(GL_RENDERER)) : nullptr;
    return name && *name && std::string_view(name).find("pipe") == std::string_view::npos;
}

// SDL's software renderer can show its picture without OpenGL only under X11, and not well with 10 bits per colour:
// SDL2 doesn't know this pixel format, and SDL3 takes a tenth of a second or more to convert a picture to it.
bool CanShowWithoutOpenGl()
{
    SDL_DisplayMode mode{};
    SDL_GetDesktopDisplayMode(0, &mode);
    return SDL_GetCurrentVideoDriver() == std::string_view("x11") && mode.format != SDL_PIXELFORMAT_UNKNOWN &&
           SDL_PIXELLAYOUT(mode.format) != SDL_PACKEDLAYOUT_2101010;
}

// The factor by which the game enlarges its window on a high-resolution display, since the desktop doesn't enlarge
// programs that use X11.
int ScaleFor(const SDL_Rect& room)
{
    constexpr float USUAL_WIDTH = 1920, USUAL_HEIGHT = 1080;
    return std::max(1, RoundToInt(std::min(float(room.w) / USUAL_WIDTH, float(room.h) / USUAL_HEIGHT)));
}

// The position and size of a window in the middle of the display. A window that doesn't fit is made smaller.
SDL_Rect PlaceFor(int width, int height, bool isScaled)
{
    constexpr int TITLE_BAR = 40;
    SDL_Rect room;
    if (SDL_GetDisplayUsableBounds(0, &room) != 0)
        return {SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height};
    const int scale = isScaled ? ScaleFor(room) : 1;
    room.h -= TITLE_BAR;
    const float ratio = float(width) / float(height);
    height = std::min({height * scale, room.h, RoundToInt(float(room.w) / ratio)});
    width = RoundToInt(float(height) * ratio);
    return {room.x + (room.w - width) / 2, room.y + (room.h - height) / 2, width, height};
}

Vec2 FromLowerLeft(int x, int y)
{
    return {float(x) + 0.5f, float(App().Device().screenHeight - y) - 0.5f};
}

// Connects to the display. Returns false if there is none.
bool OpenDisplay()
{
    // Without a display, SDL would print error messages. So check these variables first.
    if (!SDL_getenv("DISPLAY") && !SDL_getenv("WAYLAND_DISPLAY") && !SDL_getenv("SDL_VIDEODRIVER"))
        return false;
    // Prefer X11, which Wayland desktops support too: a Wayland window may lack its title bar, and is half as large on
    // a high-resolution display.
    SDL_SetHint(SDL_HINT_VIDEODRIVER, "x11,wayland");
    // The variable SDL_VIDEODRIVER overrides this hint. Players who once set it to "wayland" may now use X11, so try
    // that too.
    if (SDL_GetHint(SDL_HINT_VIDEODRIVER) == std::string_view("wayland"))
        SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, "wayland,x11", SDL_HINT_OVERRIDE);
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) == 0)
        return true;
    // SDL fails on a remote desktop without a monitor. If SDL doesn't ask for monitors (XRandR), it uses the whole
    // desktop.
    SDL_SetHint(SDL_HINT_VIDEO_X11_XRANDR, "0");
    return SDL_InitSubSystem(SDL_INIT_VIDEO) == 0;
}

// Closing the terminal quits the game, as closing the window does. SDL turns only SIGINT and SIGTERM into SDL_QUIT, so
// SIGHUP becomes SIGTERM. Under `nohup`, SIGHUP stays ignored.
void QuitWithTerminal()
{
    if (std::signal(SIGHUP, SIG_IGN) != SIG_IGN)
        std::signal(SIGHUP, [](int) { std::raise(SIGTERM); });
}

using XErrorHandler = int (*)(void* display, void* error);

// Sets the function that Xlib calls when the X server refuses a request, and returns the previous one.
XErrorHandler SetXErrorHandler(XErrorHandler handler)
{
    void* xlib = SDL_LoadObject("libX11.so.6");
    const auto set = reinterpret_cast<XErrorHandler (*)(XErrorHandler)>(SDL_LoadFunction(xlib, "XSetErrorHandler"));
    return set ? set(handler) : nullptr;
}

// Returns SDL's connection to the Wayland desktop, or -1 under X11, where Xlib ends the game when the X server ends.
int WaylandConnection(SDL_Window* window)
{
    SDL_SysWMinfo info{};
    SDL_VERSION(&info.version);
    if (!SDL_GetWindowWMInfo(window, &info) || info.subsystem != SDL_SYSWM_WAYLAND)
        return -1;
    void* wayland = SDL_LoadObject("libwayland-client.so.0");
    const auto get = reinterpret_cast<int (*)(wl_display*)>(SDL_LoadFunction(wayland, "wl_display_get_fd"));
    return get ? get(info.info.wl.display) : -1;
}

// Unlike the steady clock, this clock also runs while the machine sleeps.
double SecondsSinceBoot()
{
    timespec now{};
    clock_gettime(CLOCK_BOOTTIME, &now);
    return double(now.tv_sec) + double(now.tv_nsec) / 1e9;
}
} // namespace

std::unique_ptr<Window> Window::Open(const char* title, int width, int height, bool isScaled)
{
    SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");
    SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");
    SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0");
    SDL_SetHint(SDL_HINT_IME_SHOW_UI, "1");
    // Without this hint, a composed text of more than 31 bytes arrives in pieces, and only the final piece is shown.
    SDL_SetHint(SDL_HINT_IME_SUPPORT_EXTENDED_TEXT, "1");
    if (!OpenDisplay())
        return nullptr;
    QuitWithTerminal();
    std::unique_ptr<Window> window(new Window);
    SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, CanShowWithoutOpenGl() ? "0" : "1");
    // Old guides tell players to set this variable. With it, OpenGL may report success but draw nothing.
    unsetenv("LIBGL_ALWAYS_INDIRECT");
    // If the X server refuses OpenGL, Xlib would end the game, though SDL can draw without OpenGL. So ignore errors
    // until the window is shown: SDL_ShowWindow waits for the X server, so no such error comes later.
    const XErrorHandler usual = SetXErrorHandler([](void*, void*) { return 0; });

    window->m_Ratio = float(width) / float(height);
    // The window stays hidden until it has its final renderer, so that it doesn't flash.
    const auto create = [&](bool mayBeScaled, Uint32 rendererFlags)
    {
        const SDL_Rect place = PlaceFor(width, height, mayBeScaled);
        window->m_Window = SDL_CreateWindow(title, place.x, place.y, place.w, place.h,
                                            SDL_WINDOW_HIDDEN | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
        window->m_Renderer = window->m_Window ? SDL_CreateRenderer(window->m_Window, -1, rendererFlags) : nullptr;
    };
    if (MayHaveGpu())
        create(isScaled, 0);
    if (!UsesGpu(window->m_Renderer))
    {
        window->Close();
        // Not scaled, because drawing more pixels would be slow.
        create(false, SDL_RENDERER_SOFTWARE);
    }
    if (!window->m_Renderer)
        throw std::runtime_error(std::string("the window could not be opened: ") + SDL_GetError());
    SDL_SetWindowMinimumSize(window->m_Window, RoundToInt(SMALLEST_HEIGHT * window->m_Ratio), SMALLEST_HEIGHT);
    SDL_ShowWindow(window->m_Window);
    SetXErrorHandler(usual);
    SDL_StopTextInput();
    window->QuitWith(WaylandConnection(window->m_Window));
    return window;
}

Window::~Window()
{
    m_Target.reset();
    Close();
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

void Window::Close()
{
    if (m_Renderer)
        SDL_DestroyRenderer(std::exchange(m_Renderer, nullptr));
    if (m_Window)
        SDL_DestroyWindow(std::exchange(m_Window, nullptr));
}

bool Window::CanBeSeen() const
{
    const std::string_view driver = SDL_GetCurrentVideoDriver();
    return driver != "offscreen" && driver != "dummy" && driver != "evdev";
}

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
