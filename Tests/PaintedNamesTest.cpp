// Tests the names of pictures that are written out in templates and in the code: each picture must exist. The game logs
// no error for a missing one.
#include "Engine/Core/Text.h"
#include "Engine/Data/Files.h"
#include "Engine/Data/Resources.h"
#include "Engine/Draw/Atlas.h"
#include "Engine/Interface/Sprite.h"
#include "Engine/Scene/Templates.h"
#include "Tests/Support/AppTest.h"

namespace fs = std::filesystem;

namespace
{
std::vector<fs::path> FilesBelow(const fs::path& folder, std::string_view ending)
{
    std::vector<fs::path> files;
    for (const fs::path& file : fs::recursive_directory_iterator(folder))
        if (file.extension() == ending)
            files.push_back(file);
    return files;
}

// The text after each `opening`, up to the next quotation mark.
std::vector<std::string> QuotedAfter(const std::string& text, std::string_view opening)
{
    std::vector<std::string> found;
    for (size_t at = 0; (at = text.find(opening, at)) != text.npos; ++at)
    {
        const size_t begin = at + opening.size();
        if ((at = text.find('"', begin)) == text.npos)
            break;
        found.push_back(text.substr(begin, at - begin));
    }
    return found;
}

struct PaintedNames : AppTest
{
    PaintedNames()
    {
        for (const fs::path& file : FilesBelow(resources / "Atlases", ".json"))
            for (const std::string& name : Atlas::Find(file.stem().string())->SpriteNames())
                painted += name + "\n";
        for (fs::path file : FilesBelow(resources / "Textures", ".webp"))
            painted += file.replace_extension().lexically_relative(resources).string() + "\n";
    }

    // If a name is put together at run time, such as "Icon_{0}", only its beginning can be checked.
    void Expect(const fs::path& file, const std::string& name, bool isWhole)
    {
        const std::string sought =
            "\n" + name.substr(0, name.find('{')) + (isWhole && !Text::Contains(name, "{") ? "\n" : "");
        EXPECT_TRUE(name.empty() || Text::Contains(painted, sought))
            << file << " asks for " << name << ", which nobody paints";
    }

    const fs::path resources = fs::canonical(Resources::Folder());
    std::string painted = "\n";
};
} // namespace

TEST_F(PaintedNames, TemplatesAndTheThemeAskForNothingElse)
{
    for (const fs::path& file : FilesBelow(resources, ".xml"))
        for (const char* attribute : {"sprite=\"", "texture=\""})
            for (const std::string& name : QuotedAfter(ReadFile(file).value(), attribute))
                Expect(file, name, true);
}

// Loading the templates also finds broken ones, unknown styles and misspelt attributes: each is an error in the log.
TEST_F(PaintedNames, EachTemplateLoadsAndFindsItsSpritesInTheirAtlases)
{
    App().Single<Templates>().ShowSamples();
    for (fs::path file : FilesBelow(resources / "Prefabs", ".xml"))
    {
        const std::string path = file.replace_extension().lexically_relative(resources / "Prefabs").string();
        const Ref<SceneObject> object =
            Build("<object name='Test'><use template='" + path + "' hidden='yes'/></object>");
        for (const Ref<Sprite>& sprite : object->AllBelow<Sprite>(Hidden::Include))
            EXPECT_TRUE(sprite->SpriteName().empty() || sprite->Entry()) << sprite->Node().Path() << " in " << file;
        Destroy(object);
    }
}

TEST_F(PaintedNames, TheCodeAsksForNothingElse)
{
    for (const fs::path& file : FilesBelow(resources.parent_path() / "Project", ".cpp"))
    {
        const std::string code = ReadFile(file).value();
        for (const std::string& name : QuotedAfter(code, "\"Textures/"))
            Expect(file, "Textures/" + name, false);
        for (const std::string& name : QuotedAfter(code, "SetSpriteName(\""))
            Expect(file, name, !Text::Contains(code, name + "\" +"));

        // Every text in SNConst is the name of a picture, or a part of such a name.
        if (file.filename().string().starts_with("SNConst"))
            for (const std::string& text : QuotedAfter(code, "\""))
                if (!text.ends_with(".h") && !Text::Contains(text, " "))
                {
                    EXPECT_TRUE(Text::Contains(painted, text.substr(0, text.find('{')))) << "nobody paints " << text;
                }
    }
}
