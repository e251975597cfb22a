// Only the readers of replies change the model. A screen that finished their work would leave a stale value behind
// whenever it closes before the reply. This reads the sources for a screen that writes to a field of a record.

#include "Engine/Data/Resources.h"

#include <cstring>
#include <fstream>
#include <gtest/gtest.h>
#include <regex>

namespace
{
const std::filesystem::path ROOT = std::filesystem::canonical(Resources::Folder()).parent_path();

// What a screen may write, and why.
struct Exception
{
    std::string_view file, field, reason;
};
constexpr Exception EXCEPTIONS[] = {
    {"KingdomScene.cpp", "m_ShowLandInfo", "what the next map opens on"},
    {"KingdomScene.cpp", "m_KingdomLandTargeted", "what the next map opens on"},
    {"KingdomScene.cpp", "m_KingdomLandTarget", "what the next map opens on"},
    {"MapScene.Menu.cpp", "m_TargetLandIndex", "what the next map opens on"},
    {"RollBookPopup.cpp", "m_RollBookPopup", "the popup itself"},
    {"MessageListPopupContentsUI.cpp", "m_IsSelected", "which mails are ticked"},
    {"TerritoryListRows.cpp", "m_CurrectTapIndex", "which side of a row is shown"},
    {"TerritoryLandUI.cpp", "m_Status", "the ruin has been shown"},
    {"ReplayScene.cpp", "m_IsReqReset", "the replay begins anew"},
    {"ChattingUserMngPopup.cpp", "m_FamilyState", "the card was fetched for this popup alone"},
    {"ChattingUserMngPopup.cpp", "m_InviteGuildFlag", "the card was fetched for this popup alone"},
    {"KingdomLandInfoPopup.Actions.cpp", "m_FamilyState", "it may be a march's or a list's own copy of the land"},
};

bool IsNameChar(char c)
{
    return std::isalnum(uint8_t(c)) || c == '_';
}

// The lines of each file, without their comments.
using Sources = std::map<std::filesystem::path, std::vector<std::string>>;

Sources SourcesIn(std::initializer_list<const char*> rooms)
{
    Sources sources;
    for (const char* room : rooms)
        for (const auto& entry : std::filesystem::recursive_directory_iterator(ROOT / room))
        {
            if (entry.path().extension() != ".h" && entry.path().extension() != ".cpp")
                continue;
            std::ifstream source(entry.path());
            for (std::string line; std::getline(source, line);)
                sources[entry.path()].push_back(line.substr(0, line.find("//")));
        }
    return sources;
}

struct Field
{
    std::string name;
    std::string_view before, after; // on its line
};

std::vector<Field> FieldsIn(std::string_view line)
{
    std::vector<Field> fields;
    for (size_t at = line.find("m_"); at != line.npos; at = line.find("m_", at + 1))
    {
        if (at > 0 && IsNameChar(line[at - 1]))
            continue;
        const auto end = std::find_if_not(line.begin() + ptrdiff_t(at), line.end(), IsNameChar) - line.begin();
        fields.push_back(
            {std::string(line.substr(at, size_t(end) - at)), line.substr(0, at), line.substr(size_t(end))});
    }
    return fields;
}

// "    Ptr<HeroData> m_HeroData": a type and a space. An operator has one on both sides.
bool IsDeclaration(const Field& field)
{
    static const std::set<std::string_view> VERBS = {"return", "else", "case", "throw", "co_return", "co_await"};
    std::string_view type = field.before;
    if (!type.ends_with(' ') || type.find_first_of("=?") != type.npos)
        return false;
    type.remove_suffix(1);
    if (type.ends_with('*') || type.ends_with('&') || type.ends_with('>'))
        return !type.ends_with("&&") && !type.substr(0, type.size() - 1).ends_with(' ');
    return !type.empty() && IsNameChar(type.back()) && !VERBS.contains(type.substr(type.find_last_of(' ') + 1));
}

std::set<std::string> DeclaredIn(const Sources& sources)
{
    std::set<std::string> names;
    for (const auto& [file, lines] : sources)
        for (const std::string& line : lines)
            for (const Field& field : FieldsIn(line))
                if (IsDeclaration(field))
                    names.insert(field.name);
    return names;
}

// Of "User().m_ArmyBaseData->m_TargetLandIndex" all before the last name. "" for a field of the screen itself, and for
// one of a record that is written out: {.m_Count = 1}.
std::string_view OwnerOf(const Field& field)
{
    if (!field.before.ends_with("->") && !field.before.ends_with('.'))
        return {};
    size_t begin = field.before.size();
    for (int depth = 0; begin > 0; --begin)
    {
        const char c = field.before[begin - 1];
        depth += (c == ')' || c == ']') - (c == '(' || c == '[');
        if (depth < 0 || (depth == 0 && !IsNameChar(c) && !std::strchr("([.->:", c)))
            break;
    }
    const std::string_view owner = field.before.substr(begin);
    return owner == "." ? "" : owner;
}

bool IsWritten(const Field& field)
{
    static const char* const CHANGES[] = {
        "+=",          "-=",      "*=",      "/=",       "|=",    "&=",    "++",       "--",
        ".push_back(", ".erase(", ".clear(", ".insert(", ".Add(", ".Set(", ".Remove(", ".Clear("};
    std::string_view after = field.after;
    if (after.starts_with('['))
        after.remove_prefix(std::min(after.find(']'), after.size() - 1) + 1);
    after.remove_prefix(std::min(after.find_first_not_of(' '), after.size()));
    const std::string_view before = field.before.substr(0, field.before.size() - OwnerOf(field).size());
    return (after.starts_with('=') && !after.starts_with("==")) || before.ends_with("++") || before.ends_with("--") ||
           std::ranges::any_of(CHANGES, [&](const char* change) { return after.starts_with(change); });
}

bool IsModelsOwn(std::string_view owner)
{
    static const char* const WAYS[] = {"User()",   "CurrTerritory()", "Holding()", "AllMarches()",
                                       "Guilds()", "Tuning()",        "Config()",  "DM::"};
    return std::ranges::any_of(WAYS, [&](const char* way) { return owner.starts_with(way); });
}

// A record that a screen has made, such as a march that the player sets up, is no part of the model.
bool IsMadeBy(const std::vector<std::string>& lines, std::string_view owner)
{
    const auto end = std::find_if_not(owner.begin(), owner.end(), IsNameChar);
    const std::string name(owner.begin(), end);
    const std::regex made("\\b" + name + " = .*MakePtr<|\\b[A-Z][\\w:]* " + name + "[;({]");
    return std::ranges::any_of(lines, [&](const std::string& line) { return std::regex_search(line, made); });
}

TEST(ModelWrites, OnlyReadersOfRepliesChangeTheModel)
{
    const Sources screens = SourcesIn({"Project/Popup", "Project/Scenes"});
    // A name that others use too says nothing, unless the owner does.
    std::set<std::string> modelsOwn = DeclaredIn(SourcesIn({"Project/Data"}));
    for (const std::string& name : DeclaredIn(SourcesIn({"Engine", "Project/Effect", "Project/ETC", "Project/Global"})))
        modelsOwn.erase(name);
    for (const std::string& name : DeclaredIn(screens))
        modelsOwn.erase(name);

    std::set<const Exception*> met;
    for (const auto& [file, lines] : screens)
        for (const std::string& line : lines)
            for (const Field& field : FieldsIn(line))
            {
                const std::string_view owner = OwnerOf(field);
                if (owner.empty() || !IsWritten(field) || !(IsModelsOwn(owner) || modelsOwn.contains(field.name)))
                    continue;
                const auto exception = std::ranges::find_if(
                    EXCEPTIONS, [&](const Exception& e) { return e.file == file.filename() && e.field == field.name; });
                if (exception != std::end(EXCEPTIONS))
                    met.insert(exception);
                else
                    EXPECT_TRUE(IsMadeBy(lines, owner))
                        << file.filename() << " writes to the model; let the request's reader do it:" << line;
            }
    for (const Exception& exception : EXCEPTIONS)
        EXPECT_TRUE(met.contains(&exception)) << exception.file << " no longer writes " << exception.field;
}
} // namespace
