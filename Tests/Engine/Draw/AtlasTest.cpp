#include "Engine/Draw/Atlas.h"

#include "Tests/Support/AppTest.h"

#include <SDL_image.h>

using AtlasTest = AppTest;

TEST_F(AtlasTest, IsDroppedWhenNobodyHoldsItButNeverInTheFrameThatAsked)
{
    const std::shared_ptr<Atlas> held = Atlas::Find("Items");
    std::weak_ptr<Atlas> unused = Atlas::Find("Weather");
    const Handler<> ask = [] { Atlas::UnloadUnused(); };
    App().OnInput.Add(ask);
    Step();
    App().OnInput.Remove(ask);
    EXPECT_TRUE(Atlas::IsUnloading() && !unused.expired());
    Step();
    EXPECT_TRUE(!Atlas::IsUnloading() && unused.expired());
    EXPECT_EQ(Atlas::Find("Items"), held);

    unused = Atlas::Find("Weather");
    App().Step(5);
    EXPECT_FALSE(unused.expired());
    App().Step(60);
    EXPECT_TRUE(unused.expired());
}

TEST_F(AtlasTest, WhatIsMissingOrBrokenIsNone)
{
    EXPECT_FALSE(HasSprite(Atlas::Find("Nothing"), "Row"));
    EXPECT_FALSE(HasSprite(Atlas::Find("Interface"), "row"));
    EXPECT_FALSE(Texture::Find("Textures/Logo/Nothing"));
    for (const char* json : {"", "[]", R"({"sprites": 3})", R"({"sprites": {"A": {"size": "big"}}})"})
        EXPECT_FALSE(Atlas::FromFiles("A", [=](const std::string&) { return json; })) << json;

    const Bytes png = Image(8, 8).ToPng();
    for (const Bytes& file : {Bytes(), Bytes("no picture"), png.substr(0, png.size() / 2)})
        EXPECT_FALSE(Texture::FromBytes(file));
}

TEST_F(AtlasTest, APictureThatIsTooLargeIsNotReadHoweverItsHeaderBegins)
{
    const auto jpegOf = [](int width)
    {
        Bytes file(1 << 20, '\0');
        SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormat(0, width, 1, 24, SDL_PIXELFORMAT_RGB24);
        SDL_RWops* out = SDL_RWFromMem(file.data(), int(file.size()));
        EXPECT_EQ(IMG_SaveJPG_RW(surface, out, 0, 50), 0);
        file.resize(size_t(SDL_RWtell(out)));
        SDL_RWclose(out);
        SDL_FreeSurface(surface);
        // Inserts a marker that has no length field. The code that looks for the picture's size must skip it.
        return file.insert(2, "\xFF\xD0");
    };
    EXPECT_TRUE(Texture::FromBytes(jpegOf(4000)));
    EXPECT_FALSE(Texture::FromBytes(jpegOf(5000)));
}

TEST_F(AtlasTest, APngKeepsWhatIsHalfClear)
{
    Image image(2, 1);
    image.At(1, 0) = Premultiplied({255, 100, 0, 51});
    const std::shared_ptr<Texture> texture = Texture::FromBytes(image.ToPng());
    ASSERT_TRUE(texture);
    EXPECT_TRUE(texture->Pixels()->pixels == image.pixels);
}
