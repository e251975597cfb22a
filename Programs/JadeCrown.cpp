// The program that ./run starts: the game in a window.

#include "Engine/Data/Settings.h"
#include "Engine/Device/Window.h"
#include "Engine/Draw/Texture.h"
#include "Engine/Input/Input.h"
#include "Engine/Sound/Mixer.h"
#include "Programs/Support/GameRun.h"
#include "Programs/Support/Options.h"

#include <cstdlib>
#include <iostream>

namespace
{
// If there is no display, the program ends with this code. The script ./run then saves a picture of the game to a file.
constexpr int EXIT_NO_DISPLAY = 3;

// Saves what the player has typed if Xlib ends the program. When the user logs out of the desktop, the display may
// close before the game does, and Xlib then calls `exit` in the middle of `Window::Play`.
class SaveAtExit
{
public:
    SaveAtExit()
    {
        s_isPlaying = true;
        std::atexit(Save);
    }
    ~SaveAtExit() { s_isPlaying = false; }

private:
    static void Save()
    {
        if (!s_isPlaying)
            return;
        App().Single<Input>().SetFocus(nullptr);
        App().Single<Settings>().Save();
    }

    static inline bool s_isPlaying = false;
};
} // namespace

int main(int count, const char* const* arguments)
try
{
    const Options options(DeviceFacts::OfThisMachine("jade-crown"), {arguments + 1, arguments + count});
    if (!options.words.empty())
        throw std::invalid_argument(options.words[0] + " is no option; --help lists them");

    const std::unique_ptr<Window> window =
        Window::Open("Jade Crown", options.device.screenWidth, options.device.screenHeight, !options.hasSize);
    if (!window || !window->CanBeSeen())
        return EXIT_NO_DISPLAY;

    GameRun run(options.device, {options.lord, options.skip, true});
    // Throws if another game is running on the same data.
    run.StartGame();
    std::cerr << "Playing; the game is kept in " << options.device.dataFolder.string() << "\n";
    if (!App().Single<Mixer>().OpenDevice())
        std::cerr << "There is no sound device, so the game is silent\n";
    window->SetIcon(*Texture::Find("Textures/VNEffect/Show_Crown")->Pixels());
    const SaveAtExit save;
    window->Play();
    return EXIT_SUCCESS;
}
catch (const std::exception& failure)
{
    std::cerr << "The game could not start: " << failure.what() << "\n";
    return EXIT_FAILURE;
}
