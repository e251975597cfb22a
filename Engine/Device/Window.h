#pragma once

#include "Engine/Core/Geometry.h"

#include <memory>
#include <string>

class DrawTarget;
struct Image;
struct SDL_Renderer;
struct SDL_Window;
union SDL_Event;

// The game's window on a desktop, and the loop that drives the application in it. The mouse stands in for the finger,
// Escape for the back key; minimising pauses. Screens are laid out for one ratio, so the picture keeps the one that it
// began with, whatever becomes of the window.
class Window
{
public:
    // None where there is no display; any other trouble throws. A scaled window is larger on a high-resolution display.
    static std::unique_ptr<Window> Open(const char* title, int width, int height, bool isScaled = false);
    ~Window();

    // No, where the player's SDL_VIDEODRIVER names a driver that shows nothing.
    bool CanBeSeen() const;
    // Steps and draws the application until it quits.
    void Play();
    void SetIcon(const Image& icon);

private:
    Window() = default;

    void Handle(const SDL_Event& event);
    void HandleWindow(const SDL_Event& event);
    void HandleMouse(const SDL_Event& event);
    void FitScreen();
    void FollowDisplay();
    void MakeTarget();
    void Draw();

    // In Window.Keyboard.cpp.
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
    float m_Ratio = 1;
    bool m_MustDraw = true;
    // The input method composes. The field may already have kept the text (`Input::IsComposing`).
    bool m_IsComposing = false;
    // The last text that the input method has composed.
    std::string m_Composed;
    // The text cursor below which choices are shown, in screen pixels.
    Rect m_Cursor;
    // The player has just tapped or begun a new line, so no letter is on its way to the game.
    bool m_MayMoveChoices = false;
};
