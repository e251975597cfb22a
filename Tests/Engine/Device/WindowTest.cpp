#include "Engine/Device/Window.h"
#include "Engine/Device/TimeAway.h"
#include "Engine/Draw/Texture.h"
#include "Engine/Input/Input.h"
#include "Engine/Interface/Picture.h"
#include "Engine/Interface/TextInput.h"
#include "Tests/Support/AppTest.h"

#include <SDL.h>
#include <csignal>
#include <thread>
#include <unistd.h>

using testing::ElementsAre;

namespace
{
// Opens an invisible window. The test sends it the events that a desktop would send.
class WindowTest : public AppTest
{
protected:
    WindowTest()
    {
        // Under `nohup`, tests start with this signal ignored.
        std::signal(SIGHUP, SIG_DFL);
        setenv("SDL_VIDEODRIVER", "dummy", 1);
        m_Window = Window::Open("Test", 1280, 720);
        unsetenv("SDL_VIDEODRIVER");
        if (!m_Window)
            throw std::runtime_error(std::string("SDL has no dummy driver: ") + SDL_GetError());
        // The ID of the first window differs between versions of SDL.
        for (Uint32 id = 0; !m_Shown; ++id)
            m_Shown = SDL_GetWindowFromID(id);
        // The window was opened smaller, to fit on the display of the dummy driver.
        SDL_SetWindowSize(m_Shown, 1280, 720);
    }

    // Calls one act every few frames, so that the game has time to react. At the end, the player closes the window.
    void Play(const std::vector<std::function<void()>>& acts)
    {
        constexpr size_t FRAMES_EACH = 3;
        size_t frame = 0;
        const Handler<> next = [&]
        {
            if (frame % FRAMES_EACH == 0)
                frame / FRAMES_EACH < acts.size() ? acts[frame / FRAMES_EACH]() : Tell({.type = SDL_QUIT});
            ++frame;
        };
        App().OnDraw.Add(next);
        m_Window->Play();
        App().OnDraw.Remove(next);
    }

    static void Tell(SDL_Event event) { SDL_PushEvent(&event); }
    void Click(int x, int y)
    {
        const Uint32 window = SDL_GetWindowID(m_Shown);
        for (const Uint32 type : {SDL_MOUSEBUTTONDOWN, SDL_MOUSEBUTTONUP})
            Tell({.button = {.type = type, .windowID = window, .button = SDL_BUTTON_LEFT, .x = x, .y = y}});
    }
    static void Press(SDL_Keycode key, Uint16 held = KMOD_NONE, SDL_Scancode place = SDL_SCANCODE_UNKNOWN)
    {
        Tell({.key = {.type = SDL_KEYDOWN, .keysym = {.scancode = place, .sym = key, .mod = held}}});
    }
    static void Type(const char* text)
    {
        SDL_Event event{.text = {.type = SDL_TEXTINPUT}};
        SDL_strlcpy(event.text.text, text, sizeof event.text.text);
        Tell(event);
    }
    static void Compose(const char* text)
    {
        SDL_Event event{.edit = {.type = SDL_TEXTEDITING, .start = -1}};
        SDL_strlcpy(event.edit.text, text, sizeof event.edit.text);
        Tell(event);
    }

    std::unique_ptr<Window> m_Window;
    SDL_Window* m_Shown = nullptr;
};

// While this object exists, SDL's dummy driver saves each picture that the window shows. It saves them in the current
// folder, so that is a temporary one.
class ShownPictures
{
public:
    ShownPictures()
    {
        std::filesystem::current_path(m_Folder.path);
        SDL_setenv("SDL_VIDEO_DUMMY_SAVE_FRAMES", "1", 1);
    }
    ~ShownPictures()
    {
        // SDL3 reads the value, and SDL2 only whether there is one.
        SDL_setenv("SDL_VIDEO_DUMMY_SAVE_FRAMES", "0", 1);
        unsetenv("SDL_VIDEO_DUMMY_SAVE_FRAMES");
        std::filesystem::current_path(m_FolderBefore);
    }

    // Whether the window has shown a red picture since the last call.
    bool TakeRed() const
    {
        bool isRed = false;
        for (const auto& file : std::filesystem::directory_iterator(m_Folder.path))
        {
            SDL_Surface* picture = SDL_LoadBMP(file.path().c_str());
            SDL_Color corner{};
            SDL_GetRGB(*static_cast<Uint32*>(picture->pixels), picture->format, &corner.r, &corner.g, &corner.b);
            isRed |= corner.r == 255 && corner.g == 0 && corner.b == 0;
            SDL_FreeSurface(picture);
            std::filesystem::remove(file);
        }
        return isRed;
    }

private:
    const TemporaryFolder m_Folder;
    const std::filesystem::path m_FolderBefore = std::filesystem::current_path();
};
} // namespace

TEST_F(WindowTest, MouseAndKeysReachTheGameInAWindowOfAnySize)
{
    const Ref<TextInput> field = Build(R"(<widget name="Field" at="300 200" size="100 50" input="yes" value="abc">
                   <label name="Text"/></widget>)")
                                     ->Get<TextInput>();
    std::vector<std::string> seen;
    const auto note = [&] { seen.push_back(field->Value() + (field->HasFocus() ? "|" : "")); };
    Play({
        [&] { Click(940, 160); },
        [&] { Press(SDLK_BACKSPACE); },
        [&] { note(), Press(SDLK_RETURN); },
        [&] { note(), SDL_SetWindowSize(m_Shown, 640, 480); },
        // The picture keeps its ratio, so it begins 60 pixels below the top of the window.
        [&] { Click(470, 60 + 80); },
        [&] { note(), SDL_SetClipboardText("cd\nLady Mei\n"), Press(SDLK_v, KMOD_CTRL); },
        [&] { note(); },
    });
    EXPECT_THAT(seen, ElementsAre("ab|", "ab", "ab|", "abcd Lady Mei|"));
    EXPECT_EQ(std::pair(App().Device().screenWidth, App().Device().screenHeight), std::pair(640, 360));
}

TEST_F(WindowTest, ThePictureIsShownAndComesBackAfterTheDesktopLostIt)
{
    Image red(1, 1);
    red.pixels = {Color::Rgb(0xFF0000)};
    Build("<picture name='Flag' size='1280 720'/>")->Get<Picture>()->SetTexture(std::make_shared<Texture>(red));
    const ShownPictures shown;
    std::vector<bool> seen;
    const auto look = [&] { seen.push_back(shown.TakeRed()); };
    Play({
        [] {},
        [&] { look(), Tell({.window = {.type = SDL_WINDOWEVENT, .event = SDL_WINDOWEVENT_EXPOSED}}); },
        [&] { look(), Tell({.type = SDL_RENDER_DEVICE_RESET}); },
        look,
    });
    EXPECT_THAT(seen, ElementsAre(true, true, true));
}

TEST_F(WindowTest, AClosedTerminalQuitsTheGame)
{
    bool playsOn = false;
    Play({[] { std::raise(SIGHUP); }, [&] { playsOn = true; }});
    EXPECT_TRUE(App().HasQuit());
    EXPECT_FALSE(playsOn);
}

TEST_F(WindowTest, TheGameQuitsWhenItsDesktopEnds)
{
    int ends[2];
    ASSERT_EQ(pipe(ends), 0);
    m_Window->QuitWith(ends[0]);
    bool playsOn = false;
    Play({[] {}, [&] { close(ends[1]); }, [&] { playsOn = true; }});
    close(ends[0]);
    EXPECT_FALSE(playsOn);
}

TEST_F(WindowTest, EachSyllableIsKeptOnceWhateverEndsIt)
{
    SDL_version version;
    SDL_GetVersion(&version);
    // From patch 50 on, SDL2 is only a layer over SDL3. Then the test can't simulate typed text.
    if (version.patch >= 50)
        return;
    const Ref<TextInput> field =
        Build(R"(<widget name="Field" size="100 50" input="yes" multiline="yes"><label name="Text"/></widget>)")
            ->Get<TextInput>();
    Play({
        [&] { Click(640, 360); },
        [&] { Compose("녕"); },
        // The space arrives before the syllable, although the syllable was typed first.
        [&] { Press(SDLK_SPACE), Type(" "), Type("녕"), Compose(""); },
        [&] { Compose("일"), Press(SDLK_KP_2), Type("2"), Compose(""), Type("일"); },
        [&] { Compose("셍"); },
        // Two syllables and a space arrive within one frame.
        [&]
        { Press(SDLK_SPACE), Type(" "), Compose(""), Type("세"), Compose("요"), Compose(""), Type("요"), Compose(""); },
        [&] { Compose("하"), Press(SDLK_LSHIFT), Compose("핬"); },
        [&] { Tell({.window = {.type = SDL_WINDOWEVENT, .event = SDL_WINDOWEVENT_FOCUS_LOST}}), Compose(""); },
        [&] { Compose("어"); },
        // Ctrl+V on a Russian keyboard, where this key types м.
        [&] { SDL_SetClipboardText("!"), Press(U'м', KMOD_CTRL, SDL_SCANCODE_V), Type("м"); },
        // If a key types nothing with Ctrl, the next letter belongs to another key.
        [&] { Press(U'м', KMOD_CTRL, SDL_SCANCODE_V), Press(U'я'), Type("я"); },
        [&] { Press(SDLK_RETURN), Press(SDLK_HOME, KMOD_CTRL), Press(SDLK_DELETE); },
    });
    EXPECT_EQ(field->Value(), " 일2세요 핬어!!я\n");
}

TEST_F(WindowTest, AHiddenGameStandsStillUntilItIsShownAgain)
{
    constexpr std::chrono::duration<double> HIDDEN(0.1);
    // `frames`: how many frames were drawn so far. `changes`: the value of `frames` each time the game was hidden or
    // shown.
    int frames = 0;
    std::vector<int> changes;
    App().OnDraw.Add([&] { ++frames; });
    App().OnPause.Add(
        [&](bool isPaused)
        {
            changes.push_back(frames);
            if (!isPaused)
                return;
            std::this_thread::sleep_for(HIDDEN);
            SDL_ShowWindow(m_Shown);
        });
    Play({[&] { SDL_HideWindow(m_Shown); }});
    ASSERT_EQ(changes.size(), 2u);
    EXPECT_EQ(changes[0], changes[1]);
    EXPECT_GT(frames, changes[1]);
    EXPECT_GT(App().Single<TimeAway>().seconds, HIDDEN.count() / 2);
}
