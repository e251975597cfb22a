#pragma once

#include "Engine/Core/Geometry.h"

#include <memory>
#include <string>

class DrawTarget;
struct Image;
struct SDL_Renderer;
struct SDL_Window;
union SDL_Event;

// The game's window on a desktop, and the loop that drives the application in it. The mouse acts as the finger, and
// Escape as the back key; a minimised game is paused. Screens are laid out for one aspect ratio, so the picture keeps
// its ratio when the window is resized.
class Window
{
public:
    // Returns null if there is no display; any other error throws. A scaled window is larger on a high-resolution
    // display. Defined in Window.Opening.cpp.
    static std::unique_ptr<Window> Open(const char* title, int width, int height, bool isScaled = false);
    ~Window();

    // False if the player's SDL_VIDEODRIVER names a driver that shows nothing.
    bool CanBeSeen() const;
    // Steps and draws the application until it quits.
    void Play();
    // Makes the game quit when this connection to the desktop ends. -1 stands for none.
    void QuitWith(int connection) { m_Connection = connection; }
    void SetIcon(const Image& icon);

private:
    Window() = default;
    void Close();

    void Handle(const SDL_Event& event);
    void HandleWindow(const SDL_Event& event);
    void HandleMouse(const SDL_Event& event);
    void FitScreen();
    void FollowDisplay();
    void MakeTarget();
    void Draw();

    // Defined in Window.Keyboard.cpp.
    void HandleKeyboard(const SDL_Event& event);
    void HandleKey(const SDL_Event& event);
    void FinishSyllable();
    void Type(std::string text);
    void Compose(std::string text, size_t cursor);
    void FollowFocus();
    void RestartInputMethod();
    void OfferChoicesBelow(const Rect& cursor);

    SDL_Window* m_Window = nullptr;
    SDL_Renderer* m_Renderer = nullptr;
    std::unique_ptr<DrawTarget> m_Target;
    int m_Connection = -1;
    float m_Ratio = 1;
    bool m_MustDraw = true;
    // Whether the input method is composing a text. For the game's own state, see `Input::IsComposing`.
    bool m_IsComposing = false;
    std::string m_Composed;
    // The text cursor's rectangle that was last reported to the input method, in screen pixels.
    Rect m_Cursor;
    // Whether the player has just tapped or pressed Return. With some input methods, the list of suggestions may be
    // moved only then (see FollowFocus).
    bool m_MayMoveChoices = false;
};
