// The window's keyboard, with the input methods for Korean, Japanese and Chinese. Their texts arrive in three ways:
//
// - Wayland: everything arrives in order.
// - X11 with the original SDL2, which uses D-Bus: in each frame, the composed texts arrive after all other keys.
// - X11 on newer systems, where SDL2 is a layer over SDL3 and uses XIM. XIM has three faults:
//   It garbles letters that arrive while it is being told the cursor's position.
//   It loses a finished text if Ctrl or Alt is held.
//   It loses a finished text of 64 bytes or more, and then delivers no more texts until it is restarted.
//
// In Debian 13, the layer also cuts each finished text to 31 bytes, which are ten Korean characters.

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
    {SDLK_ESCAPE, Key::Back},         {SDLK_AC_BACK, Key::Back},  {SDLK_APPLICATION, Key::Menu},
    {SDLK_MENU, Key::Menu},           {SDLK_RETURN, Key::Return}, {SDLK_KP_ENTER, Key::Return},
    {SDLK_BACKSPACE, Key::Backspace}, {SDLK_DELETE, Key::Delete}, {SDLK_LEFT, Key::Left},
    {SDLK_RIGHT, Key::Right},         {SDLK_UP, Key::Up},         {SDLK_DOWN, Key::Down},
    {SDLK_HOME, Key::Home},           {SDLK_END, Key::End},       {SDLK_TAB, Key::Tab},
};

Key WithControl(Key key)
{
    return key == Key::Home ? Key::Top : key == Key::End ? Key::Bottom : key;
}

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

// Whether the input method may lose this text instead of sending it to the game.
bool MayLose(const std::string& composed)
{
    constexpr size_t XIM_LOSES_FROM = 64;
    return UsesXim() && (composed.size() >= XIM_LOSES_FROM || SDL_GetModState() & (KMOD_CTRL | KMOD_ALT));
}

// The cursor's place within the text that is being composed. `npos` means its end.
size_t CursorOf(const auto& edit)
{
    return edit.start < 0 ? std::string::npos : size_t(edit.start + std::max(0, edit.length));
}

std::string Clipboard()
{
    const std::unique_ptr<char, decltype(&SDL_free)> text(SDL_GetClipboardText(), SDL_free);
    return text ? text.get() : "";
}

// Drops the next event if it is a typed letter. Any later letter belongs to another key.
void DropNextLetter()
{
    SDL_Event next{};
    if (SDL_PeepEvents(&next, 1, SDL_PEEKEVENT, SDL_FIRSTEVENT, SDL_LASTEVENT) > 0 && next.type == SDL_TEXTINPUT)
        SDL_PeepEvents(&next, 1, SDL_GETEVENT, SDL_TEXTINPUT, SDL_TEXTINPUT);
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

// ---- SDL keyboard events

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

// Handles a key that the input method doesn't use. Most such keys end the syllable that is being composed.
void Window::HandleKey(const SDL_Event& event)
{
    Input& input = App().Single<Input>();
    const SDL_Keycode code = event.key.keysym.sym;
    const bool hasControl = event.key.keysym.mod & KMOD_CTRL;
    if (const auto* known = std::ranges::find(KEYS, code, &std::pair<SDL_Keycode, Key>::first); known != std::end(KEYS))
    {
        const Key key = hasControl ? WithControl(known->second) : known->second;
        FinishSyllable();
        m_MayMoveChoices |= key == Key::Return;
        // XIM may have lost a long text without the game's knowledge. It then delivers no more texts until it is
        // restarted.
        if (key == Key::Return && UsesXim())
            RestartInputMethod();
        // A held key repeats only in a text field. The back key (Escape) never repeats, since it would close one popup
        // after another.
        if (!event.key.repeat || (key != Key::Back && input.Focus()))
            input.KeyDown(key);
        return;
    }
    // Keys such as Shift and Caps Lock don't end the syllable that the player is composing, for example in Korean.
    const bool isOnKeypad = code >= SDLK_KP_DIVIDE && code <= SDLK_KP_PERIOD;
    if (!isOnKeypad && code & SDLK_SCANCODE_MASK)
        return;

    // A Russian or Greek key, for example, types its letter even if Ctrl is held. Ctrl and Alt together may mean AltGr,
    // with which letters are typed.
    const bool isForeign = code > 0x7F && !isOnKeypad;
    if (isForeign && hasControl && !(event.key.keysym.mod & KMOD_ALT))
        DropNextLetter();
    // The letter that the key types is next in the queue. Take it out, since `FinishSyllable` would read it as the
    // finished syllable.
    SDL_Event letter{};
    if (m_IsComposing && !hasControl)
        SDL_PeepEvents(&letter, 1, SDL_GETEVENT, SDL_TEXTINPUT, SDL_TEXTINPUT);
    FinishSyllable();
    if (letter.type == SDL_TEXTINPUT)
        Type(letter.text.text);
    // A Russian keyboard has no V, so the key in the same place counts.
    if (hasControl && (code == SDLK_v || (isForeign && event.key.keysym.scancode == SDL_SCANCODE_V)))
        input.Paste(Clipboard());
}

// Finishes the syllable that the player is composing, for example in Korean. The syllable's events may still be in the
// queue. They must be handled before the key that the player has pressed next.
void Window::FinishSyllable()
{
    const auto take = [](SDL_Event& event, SDL_eventaction action)
    { return SDL_PeepEvents(&event, 1, action, SDL_TEXTEDITING, SDL_TEXTEDITING_EXT) > 0; };
    SDL_Event event, next;
    for (bool isFinished = !m_IsComposing; !isFinished && take(event, SDL_GETEVENT);)
    {
        HandleKeyboard(event);
        // The queue may contain several syllables. Go on if the next event begins another one.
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
    // The composition has ended. If the input method may lose its text, the field keeps the copy that it already shows.
    else if (MayLose(m_Composed))
        return;
    input.Compose(std::move(text), cursor);
}

// ---- Controlling the system's input method

// The input method is on only while a field has the focus, and shows its choices below the cursor.
void Window::FollowFocus()
{
    Input& input = App().Single<Input>();
    const Ref<TextInput> field = input.Focus();
    if (m_IsComposing != input.IsComposing())
    {
        // The input method has finished, but its text hasn't arrived. So the field keeps the composed text.
        if (!m_IsComposing)
            input.EndComposing();
        // Without a restart, the input method might send no more texts, or continue a composition that a tap has ended.
        RestartInputMethod();
    }
    if (field && !SDL_IsTextInputActive())
        SDL_StartTextInput();
    // XIM garbles letters that arrive while its list of choices is being moved. So with XIM, move the list only after a
    // tap or the Return key, when no letter is arriving.
    if (field && field->Cursor() && (std::exchange(m_MayMoveChoices, false) || !UsesXim()))
        OfferChoicesBelow(PixelsOf(*field->Cursor()));
    // An input method that is turned off while a finger or a key is down would miss the first key of the next text.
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
