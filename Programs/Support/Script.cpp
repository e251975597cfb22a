#include "Programs/Support/Script.h"

#include "Engine/Core/Format.h"
#include "Engine/Core/Text.h"
#include "Engine/Device/DeviceFacts.h"
#include "Programs/Support/GameRun.h"
#include "Programs/Support/LocalServing.h"
#include "Programs/Support/Monkey.h"
#include "Programs/Support/Options.h"
#include "Programs/Support/Player.h"
#include "Programs/Support/QuickStart.h"
#include "Project/Global/Managers/Scene/SceneManager.h"

#include <istream>
#include <ostream>

namespace
{
// One line of a script, whose words are taken from the front.
class Line
{
public:
    explicit Line(std::string_view text) : m_Rest(Text::Trim(text)) {}

    bool IsOver() const { return m_Rest.empty(); }
    std::string Rest() { return std::exchange(m_Rest, {}); }

    // The path of a file may contain blanks.
    std::string File()
    {
        ExpectMore();
        return Rest();
    }

    std::string Word()
    {
        ExpectMore();
        // A text in brackets may contain blanks.
        const size_t from = m_Rest.starts_with('[') ? m_Rest.find(']') : 0;
        const size_t end = std::min(m_Rest.find_first_of(" \t", from), m_Rest.size());
        const std::string word = m_Rest.substr(0, end);
        m_Rest = Text::Trim(m_Rest.substr(end));
        return word;
    }

    float Number()
    {
        const std::string word = Word();
        const std::optional<float> number = Text::ParseFloat(word);
        if (!number)
            throw Player::Failure(word + " is no number");
        return *number;
    }

    float NumberOr(float fallback) { return IsOver() ? fallback : Number(); }

private:
    void ExpectMore() const
    {
        if (IsOver())
            throw Player::Failure("a word is missing");
    }

    std::string m_Rest;
};

GameRun& TheRun(GameRun* run)
{
    if (!run)
        throw Player::Failure("there is no game to do that with");
    return *run;
}

void AwaitScene(const std::string& name)
{
    const std::optional<GLEnum::SceneType> type = ValueOf<GLEnum::SceneType>(name);
    if (!type || !App().StepUntil([&] { return SettledScene() == *type; }, Player::PATIENCE))
        throw Player::Failure("the scene is " + NameOf(SceneMgr().CurrSceneType()));
}

// Waits until the loading cover is gone, since the back key does nothing under it.
void GoBack(Player& player)
{
    if (HasLoadingCover() && !App().StepUntil([] { return !HasLoadingCover(); }, Player::PATIENCE))
        throw Player::Failure("the loading cover is still there");
    player.Back();
}

void SlowDown(float seconds)
{
    LocalServing::TheServer().Mend();
    LocalServing::TheServer().Spoil({}, LocalServer::Fault::Delay(seconds), LocalServer::Server::ALWAYS);
}

void ExpectInert(Player& player, const std::string& path)
{
    if (!player.Sees(path))
        throw Player::Failure(path + " is not shown");
    try
    {
        player.Press(path);
    }
    catch (const Player::Failure&)
    {
        return;
    }
    throw Player::Failure(path + " can be pressed");
}

void PlayMonkey(Line& line, std::ostream& out, GameRun& run)
{
    Monkey monkey(run, int(line.Number()));
    const std::string length = line.Word();
    const std::optional<int> acts = Text::ParseInt(length);
    try
    {
        acts ? monkey.Play(*acts) : monkey.Play(Options::ParseSpan(length));
    }
    catch (...)
    {
        out << monkey.Report() << std::endl;
        throw;
    }
    out << monkey.Report() << std::endl;
}

void Play(Line& line, std::ostream& out, GameRun* run)
{
    Player player;
    // Reads the path before `act` reads the other arguments. If one call read them all, C++ could read them in any
    // order.
    const auto withPath = [&](auto act) { return [&, act] { act(line.Word()); }; };
    const std::map<std::string, std::function<void()>> commands = {
        {"wait", [&] { player.Wait(line.Number()); }},
        {"until", withPath([&](const auto& path) { player.Until(path, line.NumberOr(Player::PATIENCE)); })},
        {"start", [&] { TheRun(run).StartAs(line.Word()); }},
        {"restart", [&] { TheRun(run).Restart(); }},
        {"scene", [&] { AwaitScene(line.Word()); }},
        {"expect", withPath([&](const auto& path) { player.Expect(path, line.Rest()); })},
        {"gone", [&] { player.UntilGone(line.Word()); }},
        {"inert", [&] { ExpectInert(player, line.Word()); }},
        {"monkey", [&] { PlayMonkey(line, out, TheRun(run)); }},
        {"tap", [&] { player.Tap(line.Word()); }},
        {"hold", withPath([&](const auto& path) { player.Hold(path, line.Number()); })},
        {"drop", withPath([&](const auto& path) { player.Drop(path, line.Word()); })},
        {"scroll", withPath([&](const auto& list) { player.ScrollTo(list, line.Word()); })},
        {"press", [&] { player.Press(line.Word()); }},
        {"drag", withPath(
                     [&](const auto& path) {
                         player.Drag(path, Vec2{line.Number(), line.Number()});
                     })},
        {"erase", withPath([&](const auto& path) { player.Erase(path); })},
        {"type", withPath([&](const auto& path) { player.Type(path, Text::Replace(line.Rest(), "\\n", "\n")); })},
        {"read", [&] { out << player.Read(line.Word()) << std::endl; }},
        {"tree", [&] { out << player.Tree(line.Rest()) << std::flush; }},
        {"skip", [&] { LocalServing::Skip(Options::ParseSpan(line.Word())); }},
        {"luck", [&] { LocalServing::FixLuck(line.IsOver() ? std::nullopt : std::optional<double>(line.Number())); }},
        {"slow", [&] { SlowDown(line.NumberOr(0)); }},
        {"frames", [&] { App().Device().frameRate = std::max(line.Number(), 1.f); }},
        {"back", [&] { GoBack(player); }},
        {"shot", [&] { player.Shot(line.File()); }},
    };
    const auto command = commands.find(line.Word());
    if (command == commands.end())
        throw Player::Failure("there is no such command");
    command->second();
    if (!line.IsOver())
        throw Player::Failure("\"" + line.Rest() + "\" is too much");
}
} // namespace

void PlayScript(std::istream& script, std::ostream& out, GameRun* run)
{
    std::string text;
    for (int number = 1; std::getline(script, text); ++number)
    {
        text = Text::Trim(text);
        if (text.empty() || text.starts_with('#'))
            continue;
        try
        {
            if (run && !run->IsStarted() && !text.starts_with("start "))
                run->StartGame();
            Line line(text);
            Play(line, out, run);
        }
        catch (const Player::Failure& failure)
        {
            throw Player::Failure(Format("line {0} ({1}): {2}", number, text, failure.what()));
        }
    }
}
