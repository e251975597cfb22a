#include "LocalServer/DataCheck.h"

#include "Engine/Core/Format.h"
#include "Engine/Core/Text.h"
#include "Engine/Data/Resources.h"
#include "LocalServer/Acts/Lords.h"
#include "LocalServer/Conditions.h"
#include "LocalServer/DataFiles.h"
#include "LocalServer/Realm/Found.h"
#include "LocalServer/Realm/Map.h"
#include "LocalServer/State/World.h"

namespace LocalServer
{
namespace
{
// Calls `found`, which adds to the realm what a file in Data/ describes. An error names the file.
void TryFile(const Moment& moment, const std::string& file, const std::function<void()>& found)
try
{
    found();
    const std::set<std::string> missing = BringUpToDate(moment.realm, moment.book);
    if (!missing.empty())
        throw JsonError("no table has " + Text::Join({missing.begin(), missing.end()}, ", "));
}
catch (const std::exception& error)
{
    throw JsonError(Format("LocalServer/Data/{0}: {1}", file, error.what()));
}
} // namespace

void CheckQuotes(const Json& value, const std::string& place)
{
    if (value.IsString() && Text::ParseDouble(value.AsString()))
        throw JsonError(Format("{0} needs no quotes: {1}", place, value.ToText()));
    if (value.IsList())
        for (const Json& item : value.Items())
            CheckQuotes(item, place);
    // A text in several languages may be a number.
    if (value.IsObject() && !value.Has("English"))
        for (const Json::Member& member : value.Members())
            CheckQuotes(member.value, place + ": " + member.name);
}

void CheckData()
{
    const std::filesystem::path folder = Resources::Folder().parent_path();
    for (const auto& file : std::filesystem::recursive_directory_iterator(folder / "LocalServer/Data"))
        // Editors keep hidden files beside the one that is being changed, such as the lock ".#Realm.json".
        if (file.path().extension() == ".json" && !file.path().filename().string().starts_with('.'))
            CheckQuotes(ReadData(relative(file.path(), folder / "LocalServer")), relative(file.path(), folder));
}

void TryFirstLogin(const Book& book, const std::string& start)
{
    World world;
    const Conditions conditions;
    const Moment moment{world, world.Realms[0], book, conditions, DateTime(2026, 12, 1)};
    TryFile(moment, "Realm.json", [&] { FoundRealm(moment); });
    TryFile(moment, "Lords/" + start + ".json",
            [&]
            {
                const Json description = DescriptionOf(start);
                Welcome(moment.At(MakeLord(moment, description, PlacerFrom(moment))), description);
            });
}
} // namespace LocalServer
