// Opening the window on the player's display: the driver, the renderer, and the window's place and size.

#include "Engine/Device/Window.h"

#include "Engine/Core/Numbers.h"
#include "Engine/Draw/DrawTarget.h"

#include <SDL.h>
#include <SDL_opengl.h>
#include <csignal>
#include <filesystem>

// Keeps SDL_syswm.h from including Xlib's header, which has a Window too.
#undef SDL_VIDEO_DRIVER_X11
#include <SDL_syswm.h>

namespace
{
constexpr int SMALLEST_HEIGHT = 120;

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
