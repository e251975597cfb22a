#include "Programs/Support/Script.h"

#include "Engine/Core/Format.h"
#include "Engine/Core/Text.h"
#include "Programs/Support/LocalServing.h"
#include "Programs/Support/Options.h"
#include "Programs/Support/Player.h"

#include <istream>
#include <ostream>

namespace
{
// One line: its words are taken from the front.
class Line
{
public:
    explicit Line(std::string_view text) : m_Rest(Text::Trim(text)) {}

    bool IsOver() const { return m_Rest.empty(); }
    std::string Rest() { return std::exchange(m_Rest, {}); }

    std::string Word()
    {
        if (IsOver())
            throw Player::Failure("a word is missing");
        const size_t end = std::min(m_Rest.find_first_of(" \t"), m_Rest.size());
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
    std::string m_Rest;
};

void Play(Line& line, std::ostream& out)
{
    Player player;
    // For a path that more words follow: the arguments of one call may be read in any order.
    const auto withPath = [&](auto act) { return [&, act] { act(line.Word()); }; };
    const std::map<std::string, std::function<void()>> commands = {
        {"wait", [&] { player.Wait(line.Number()); }},
        {"until", withPath([&](const auto& path) { player.Until(path, line.NumberOr(Player::PATIENCE)); })},
        {"press", [&] { player.Press(line.Word()); }},
        {"drag", withPath(
                     [&](const auto& path) {
                         player.Drag(path, Vec2{line.Number(), line.Number()});
                     })},
        {"type", withPath([&](const auto& path) { player.Type(path, Text::Replace(line.Rest(), "\\n", "\n")); })},
        {"read", [&] { out << player.Read(line.Word()) << std::endl; }},
        {"tree", [&] { out << player.Tree(line.Rest()) << std::flush; }},
        {"skip", [&] { LocalServing::Skip(Options::ParseSpan(line.Word())); }},
        {"back", [&] { player.Back(); }},
        {"shot", [&] { player.Shot(line.Word()); }},
    };
    const auto command = commands.find(line.Word());
    if (command == commands.end())
        throw Player::Failure("there is no such command");
    command->second();
    if (!line.IsOver())
        throw Player::Failure("\"" + line.Rest() + "\" is too much");
}
} // namespace

void PlayScript(std::istream& script, std::ostream& out)
{
    std::string text;
    for (int number = 1; std::getline(script, text); ++number)
    {
        text = Text::Trim(text);
        if (text.empty() || text.starts_with('#'))
            continue;
        try
        {
            Line line(text);
            Play(line, out);
        }
        catch (const Player::Failure& failure)
        {
            throw Player::Failure(Format("line {0} ({1}): {2}", number, text, failure.what()));
        }
    }
}
