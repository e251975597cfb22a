// ./look: draws a template, or plays a script against the game, without a window.

#include "Engine/Core/Log.h"
#include "Engine/Scene/Templates.h"
#include "Programs/Support/GameRun.h"
#include "Programs/Support/Monkey.h"
#include "Programs/Support/Options.h"
#include "Programs/Support/Player.h"
#include "Programs/Support/Samples.h"
#include "Programs/Support/Script.h"

#include <deque>
#include <fstream>
#include <iostream>

namespace
{
// How long a template runs before its picture is taken, in seconds: its opening animation has ended, but a burst of
// sparks is still visible.
constexpr float TEMPLATE_SECONDS = 0.6f;
// How long a sample runs before its picture is taken, in seconds: the last row of a list has appeared, but a toast is
// still visible.
constexpr float SAMPLE_SECONDS = 1.2f;

std::atomic<int> errorsLogged = 0;

// The last acts of the monkey (Monkey.h), which are printed only if something has gone wrong.
class Trail
{
public:
    void Add(const std::string& act)
    {
        const std::lock_guard lock(m_Mutex);
        m_Acts.push_back(act);
        if (m_Acts.size() > LENGTH)
            m_Acts.pop_front();
    }

    void Print()
    {
        const std::lock_guard lock(m_Mutex);
        for (const std::string& act : std::exchange(m_Acts, {}))
            std::cerr << act + "\n";
    }

private:
    static constexpr size_t LENGTH = 25;

    std::mutex m_Mutex;
    std::deque<std::string> m_Acts;
} trail;

void PrintLog(Log::Level level, const std::string& message)
{
    if (level == Log::Level::Error)
    {
        ++errorsLogged;
        trail.Print();
    }
    if (level != Log::Level::Info || std::getenv("JADE_LOG"))
        std::cerr << (level == Log::Level::Error ? "error: " : "log: ") + message + "\n";
    else if (message.starts_with(Monkey::LOG_MARK))
        trail.Add(message);
}

bool IsScript(const std::string& name)
{
    return name == "-" || (!name.ends_with(".xml") && std::filesystem::is_regular_file(name));
}

void ShowTemplate(const std::string& name)
{
    Templates& templates = App().Single<Templates>();
    templates.ShowSamples();
    const std::string path = name.starts_with("Prefabs/") ? name : "Prefabs/" + name;
    if (std::ifstream file(name); file && name.ends_with(".xml"))
        templates.Define(path, {std::istreambuf_iterator<char>(file), {}});
    if (!App().Root().Load(path))
        throw std::runtime_error(name + " is neither a script nor a template that can be built");
    App().StepFor(TEMPLATE_SECONDS);
}

void ShowSample(GameRun& run, const Samples::Sample& sample, const std::string& lord)
{
    if (sample.lord.empty() && lord.empty())
    {
        run.StartInBareScene();
        Samples::ShowBackdrop();
    }
    else
        run.StartAs(lord.empty() ? sample.lord : lord);
    sample.open();
    App().StepFor(SAMPLE_SECONDS);
}

void ListSamples()
{
    for (const Samples::Sample& sample : Samples::All())
        std::cout << sample.name << "\n";
}

void Look(const Options& options)
{
    const std::vector<std::string>& words = options.words;
    if (words.size() == 1 && words[0] == "samples")
        return ListSamples();
    if (words.empty() || words.size() > 2 || (words.size() == 1 && !IsScript(words[0])))
        throw std::invalid_argument("name a template and a picture, or a script; --help tells more");

    GameRun run(options.device, {options.lord, options.skip});
    if (IsScript(words[0]))
    {
        std::ifstream file(words[0]);
        PlayScript(words[0] == "-" ? std::cin : file, std::cout, &run);
    }
    else if (const Samples::Sample* sample = Samples::Find(words[0]))
        ShowSample(run, *sample, options.lord);
    else
        ShowTemplate(words[0]);
    if (words.size() == 2)
        Player().Shot(words[1]);
}
} // namespace

int main(int count, const char* const* arguments)
try
{
    // Uses the default device facts and not those of this machine, so that the picture is the same everywhere.
    const Options options({}, {arguments + 1, arguments + count});
    Log::Listen(PrintLog);
    Look(options);
    return errorsLogged == 0 ? EXIT_SUCCESS : EXIT_FAILURE;
}
catch (const std::exception& failure)
{
    trail.Print();
    std::cerr << "look: " << failure.what() << "\n";
    return EXIT_FAILURE;
}
