// The window's keyboard, with the input methods for Korean, Japanese and Chinese. Their texts arrive in three ways:
//
// - Under X11, SDL2 uses D-Bus. Of the keys that are pressed within one frame, those that the input method doesn't use
//   arrive first, and then all texts that it has made of the others.
// - On newer systems SDL2 is a layer over SDL3, which uses XIM under X11. Letters that arrive while the input method is
//   told the cursor's place are garbled. A finished text is lost while Ctrl or Alt is held, and always from 64 bytes
//   on; such a long one also holds up all later texts until the input method begins anew.
// - Under Wayland all arrives in its order.
//
// Debian 13's layer also cuts each finished text to 31 bytes. A Korean, Japanese or Chinese character has three.

#include "Engine/Device/Window.h"

#include "Engine/Device/DeviceFacts.h"
#include "Engine/Input/Input.h"
#include "Engine/Interface/TextInput.h"
#include "Engine/Interface/Widget.h"
#include "Engine/Scene/Application.h"
#include "Engine/Scene/Camera.h"

#include <SDL.h>

namespace
{
constexpr std::pair<SDL_Keycode, Key> KEYS[] = {
    {SDLK_ESCAPE, Key::Back},
    {SDLK_AC_BACK, Key::Back},
    {SDLK_APPLICATION, Key::Menu},
    {SDLK_MENU, Key::Menu},
    {SDLK_RETURN, Key::Return},
    {SDLK_KP_ENTER, Key::Return},
    {SDLK_BACKSPACE, Key::Backspace},
    {SDLK_DELETE, Key::Delete},
    {SDLK_LEFT, Key::Left},
    {SDLK_RIGHT, Key::Right},
    {SDLK_HOME, Key::Home},
    {SDLK_END, Key::End},
    {SDLK_TAB, Key::Tab},
};

bool IsLayerOverSdl3()
{
    constexpr int FIRST_PATCH = 50;
    SDL_version version;
    SDL_GetVersion(&version);
    return version.patch >= FIRST_PATCH;
}

bool UsesXim()
{
    return IsLayerOverSdl3() && SDL_GetCurrentVideoDriver() == std::string_view("x11");
}

// Whether the finished form of this text may never arrive.
bool MayLose(const std::string& composed)
{
    constexpr size_t XIM_LOSES_FROM = 64;
    return UsesXim() && (composed.size() >= XIM_LOSES_FROM || SDL_GetModState() & (KMOD_CTRL | KMOD_ALT));
}

// Within the text that is being composed: after the part that is being converted, or at the end.
size_t CursorOf(const auto& edit)
{
    return edit.start < 0 ? std::string::npos : size_t(edit.start + std::max(0, edit.length));
}

std::string Clipboard()
{
    const std::unique_ptr<char, decltype(&SDL_free)> text(SDL_GetClipboardText(), SDL_free);
    return text ? text.get() : "";
}

bool IsAnyKeyHeld()
{
    int count = 0;
    const Uint8* keys = SDL_GetKeyboardState(&count);
    return std::find(keys, keys + count, SDL_PRESSED) != keys + count;
}

Rect PixelsOf(const Widget& widget)
{
    const CameraView view = Camera::ViewOf(widget.Node().DrawnLayer());
    const Rect place = widget.Node().World().Bounds(widget.LocalRect());
    return {view.WorldToScreen(place.min), view.WorldToScreen(place.max)};
}
} // namespace

// ---- What the desktop reports

void Window::HandleKeyboard(const SDL_Event& event)
{
    switch (event.type)
    {
    case SDL_KEYDOWN: return HandleKey(event);
    case SDL_TEXTINPUT: return Type(event.text.text);
    case SDL_TEXTEDITING: return Compose(event.edit.text, CursorOf(event.edit));
    case SDL_TEXTEDITING_EXT: Compose(event.editExt.text, CursorOf(event.editExt)); return SDL_free(event.editExt.text);
    }
}

// A key that the input method doesn't use. It ends the syllable that is being composed.
void Window::HandleKey(const SDL_Event& event)
{
    Input& input = App().Single<Input>();
    const SDL_Keycode code = event.key.keysym.sym;
    if (const auto* known = std::ranges::find(KEYS, code, &std::pair<SDL_Keycode, Key>::first); known != std::end(KEYS))
    {
        const Key key = known->second;
        FinishSyllable();
        m_MayMoveChoices |= key == Key::Return;
        // A lost text may never have been shown to the game.
        if (key == Key::Return && UsesXim())
            RestartInputMethod();
        // A held Escape must not close one popup after another.
        if (!event.key.repeat || (key != Key::Back && input.Focus()))
            input.KeyDown(key);
        return;
    }
    // Shift, Caps Lock and the like.
    const bool isOnKeypad = code >= SDLK_KP_DIVIDE && code <= SDLK_KP_PERIOD;
    if (!isOnKeypad && code & SDLK_SCANCODE_MASK)
        return;

    const bool hasControl = event.key.keysym.mod & KMOD_CTRL;
    // The letter that the key types is right behind it in the queue.
    SDL_Event letter{};
    if (m_IsComposing && !hasControl)
        SDL_PeepEvents(&letter, 1, SDL_GETEVENT, SDL_TEXTINPUT, SDL_TEXTINPUT);
    FinishSyllable();
    if (letter.type == SDL_TEXTINPUT)
        Type(letter.text.text);
    if (code == SDLK_v && hasControl)
        input.Paste(Clipboard());
}

// Through D-Bus, the last changes of the syllable, and its end, may be in the queue behind the key that has ended it.
void Window::FinishSyllable()
{
    const auto take = [](SDL_Event& event, SDL_eventaction action)
    { return SDL_PeepEvents(&event, 1, action, SDL_TEXTEDITING, SDL_TEXTEDITING_EXT) > 0; };
    SDL_Event event, next;
    for (bool isFinished = !m_IsComposing; !isFinished && take(event, SDL_GETEVENT);)
    {
        HandleKeyboard(event);
        // Where another syllable follows at once, a letter has ended this one, and not the key.
        isFinished = event.type == SDL_TEXTINPUT &&
                     !(take(next, SDL_PEEKEVENT) && next.type == SDL_TEXTEDITING && next.edit.text[0] != 0);
    }
    App().Single<Input>().EndComposing();
}

void Window::Type(std::string text)
{
    constexpr size_t LAYER_CUTS_TO = 31;
    const bool isCut = IsLayerOverSdl3() && text.size() == LAYER_CUTS_TO && m_Composed.starts_with(text);
    App().Single<Input>().Type(isCut ? m_Composed : std::move(text));
    m_IsComposing = false;
}

void Window::Compose(std::string text, size_t cursor)
{
    Input& input = App().Single<Input>();
    const bool wasComposing = std::exchange(m_IsComposing, !text.empty());
    if (m_IsComposing)
    {
        if (!wasComposing)
            input.EndComposing();
        m_Composed = text;
    }
    // The field goes on showing the composed text until the finished one arrives, or turns out to be lost
    // (`FollowFocus`).
    else if (MayLose(m_Composed))
        return;
    input.Compose(std::move(text), cursor);
}

// ---- What the game wishes

// The input method is on only while a field has the focus, and shows its choices below the cursor.
void Window::FollowFocus()
{
    Input& input = App().Single<Input>();
    const Ref<TextInput> field = input.Focus();
    if (m_IsComposing != input.IsComposing())
    {
        // Either the field has kept the composed text, as after a tap; or XIM has lost the finished one.
        if (!m_IsComposing)
            input.EndComposing();
        RestartInputMethod();
    }
    if (field && !SDL_IsTextInputActive())
        SDL_StartTextInput();
    // Through XIM, the choices follow the cursor only when no letter can be on its way.
    if (field && field->Cursor() && (std::exchange(m_MayMoveChoices, false) || !UsesXim()))
        OfferChoicesBelow(PixelsOf(*field->Cursor()));
    // Turned off while a finger or a key is down, it would miss the first key of the next line.
    if (!field && SDL_IsTextInputActive() && !input.IsFingerDown() && !IsAnyKeyHeld())
        SDL_StopTextInput();
}

void Window::RestartInputMethod()
{
    m_IsComposing = false;
    SDL_StopTextInput();
    SDL_StartTextInput();
}

void Window::OfferChoicesBelow(const Rect& cursor)
{
    if (cursor == m_Cursor)
        return;
    m_Cursor = cursor;
    const auto height = float(App().Device().screenHeight);
    SDL_Rect place{};
    SDL_RenderLogicalToWindow(m_Renderer, cursor.min.x, height - cursor.max.y, &place.x, &place.y);
    SDL_RenderLogicalToWindow(m_Renderer, cursor.max.x, height - cursor.min.y, &place.w, &place.h);
    place.w -= place.x, place.h -= place.y;
    SDL_SetTextInputRect(&place);
}
