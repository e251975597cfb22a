// Tests of what is drawn on the screen, read from its pixels.
#include "Engine/Interface/Stage.h"

#include "Engine/Core/Format.h"
#include "Engine/Core/Text.h"
#include "Engine/Draw/Atlas.h"
#include "Engine/Draw/ImageTarget.h"
#include "Engine/Draw/WindowTarget.h"
#include "Engine/Interface/Label.h"
#include "Engine/Interface/Panel.h"
#include "Engine/Interface/Picture.h"
#include "Engine/Interface/Sprite.h"
#include "Engine/Interface/TextInput.h"
#include "Tests/Support/AppTest.h"

#include <SDL.h>

namespace
{
constexpr uint32_t BLACK = 0x000000, WHITE = 0xFFFFFF, RED = 0xFF0000, GREEN = 0x00FF00, BLUE = 0x0000FF;

uint32_t Hex(Color color)
{
    return color.r << 16 | color.g << 8 | color.b;
}

// A screen of 160 x 90 pixels, each a unit wide. Sprites come from an atlas of 12 x 4 pixels: red, white, blue.
struct StageTest : AppTest
{
    StageTest()
    {
        App().Device().screenWidth = 160;
        App().Device().screenHeight = 90;
        camera = Build("<camera name='Camera' size='45'/>")->Get<Camera>();

        Image page(12, 4);
        for (size_t i = 0; i < page.pixels.size(); ++i)
            page.pixels[i] = Color::Rgb(i % 12 < 4 ? RED : i % 12 < 8 ? WHITE : BLUE);
        const Bytes json = R"({"pixelSize": 1, "pages": [{"file": "T.png", "width": 12, "height": 4}], "sprites": {
            "Plain": {"page": 0, "place": [5, 1], "size": [2, 2]},
            "Flag": {"page": 0, "place": [0, 0], "size": [12, 4], "border": [5, 0, 5, 0]},
            "Shadowed": {"page": 0, "place": [0, 0], "size": [12, 4], "padding": [-4, 0, 2, 0], "border": [5, 0, 5, 0]}}})";
        atlas = Atlas::FromFiles("T", [=, png = page.ToPng()](const std::string& name)
                                 { return name == "T.png" ? png : json; });
    }

    Ref<SceneObject> Show(const std::string& xml)
    {
        const Ref<SceneObject> object = Build("<object name='Shown'>" + xml + "</object>");
        for (const Ref<Sprite>& sprite : object->AllBelow<Sprite>(Hidden::Include))
            sprite->SetSprite(atlas, sprite->SpriteName().empty() ? "Plain" : sprite->SpriteName());
        return object;
    }

    const Image& Shot()
    {
        Stage::Current().Draw(target);
        return target.Result();
    }
    // The colour of the pixel to the upper right of this point. The point (0, 0) is the middle of the screen.
    uint32_t At(int x, int y = 0) { return Hex(Shot().At(80 + x, 44 - y)); }
    bool Shows(uint32_t color) { return std::ranges::count(Shot().pixels, color, Hex) > 0; }

    Ref<Camera> camera;
    std::shared_ptr<Atlas> atlas;
    ImageTarget target;
};
} // namespace

TEST_F(StageTest, DrawsByLayerThenPanelThenDepthThenAge)
{
    const Ref<SceneObject> shown = Show(R"(<sprite name='Red' color='FF0000' panel='1' depth='-5'/>
        <sprite name='Green' color='00FF00' depth='9'/><sprite name='Blue' color='0000FF' depth='9'/>
        <sprite name='Map' layer='scene' panel='99' size='900 900'/>)");
    EXPECT_EQ(At(0), RED);
    shown->Find<Panel>("Red")->SetDepth(-1);
    EXPECT_EQ(At(0), BLUE);
    shown->Find<Widget>("Blue")->SetDepth(8);
    EXPECT_EQ(At(0), GREEN);
    shown->Find<Widget>("Red")->SetDepth(10);
    EXPECT_EQ(At(0), GREEN);
    DestroyNow(shown->Find<Panel>("Red"));
    EXPECT_EQ(At(0), RED);
    EXPECT_GT(shown->Find<Widget>("Red")->Order(), shown->Find<Widget>("Green")->Order());
    for (const char* name : {"Red", "Green", "Blue"})
        shown->Find(name)->SetActive(false);
    EXPECT_EQ(At(0), WHITE);
    Destroy(shown);
    EXPECT_EQ(At(0), BLACK);
}

TEST_F(StageTest, ObjectAlphaPassesIntoPanelsButPanelAlphaDoesNot)
{
    const Ref<SceneObject> shown = Show(R"(<object name='Outer' panel='0'>
        <sprite name='Own' size='10 10' at='-20 0'/><sprite name='Nested' size='10 10' panel='1'/></object>)");
    shown->Find<Panel>("Outer")->SetAlpha(0.2f);
    shown->Find<Panel>("Outer/Nested")->SetAlpha(7);
    EXPECT_EQ(At(-20), 0x333333);
    EXPECT_EQ(At(0), WHITE);
    shown->SetAlpha(0.4f);
    EXPECT_EQ(At(0), 0x666666);
    shown->Find<Widget>("Outer/Nested")->SetShade(Color::Rgb(RED));
    EXPECT_EQ(At(0), 0x660000);
}

TEST_F(StageTest, AReadOnlyFieldIsFainterThanOneToTypeIn)
{
    const Ref<TextInput> field = Show("<sprite name='Field' size='10 10' input='yes'/>")->Find<TextInput>("Field");
    EXPECT_EQ(At(0), WHITE);
    field->SetReadOnly(true);
    EXPECT_LT(At(0), 0x808080);
    field->SetReadOnly(false);
    EXPECT_EQ(At(0), WHITE);
}

TEST_F(StageTest, ClipAreasInsideEachOtherBothCut)
{
    const Ref<SceneObject> shown = Show(R"(<object name='Outer' panel='0' clip='20 20'>
        <sprite name='Inner' panel='1' clip='10 0 20 80'/></object>)");
    EXPECT_THAT((std::array{At(-1), At(0), At(9), At(10), At(5, 10)}),
                testing::ElementsAre(BLACK, WHITE, WHITE, BLACK, BLACK));
    shown->Find<Panel>("Outer")->SetClipOffset({5, 0});
    EXPECT_EQ(At(14), WHITE);
    shown->Find<Panel>("Outer")->SetClipOffset({-10, 0});
    EXPECT_FALSE(Shows(WHITE));
    EXPECT_FALSE(shown->Find<Widget>("Outer/Inner")->IsVisible());
}

TEST_F(StageTest, SpritesAreSlicedFilledTiledAndTurned)
{
    struct Case
    {
        const char* attributes;
        const char* expected;
        float filled = 1;
    };
    const Case cases[] = {
        {"sprite='Flag'", "  rrrrwwwwwwwwwwwwbbbb  "},
        {"sprite='Shadowed' size='14 4'", " rrrrwwwwwwwwbbbb       "},
        {"sprite='Flag'", "  rrrrww                ", 0.3f},
        {"sprite='Flag'", "                        ", NAN},
        {"sprite='Flag' mode='plain' size='18 4'", "   wwwwwwwwwwwwwwwwww   "},
        {"sprite='Flag' mode='tiled' size='18 4'", "   rrrrwwwwbbbbrrrrww   "},
        {"sprite='Flag' keep-ratio='yes'", "      rrrrwwwwbbbb      "},
        {"sprite='Flag' flip='x'", "  bbbbwwwwwwwwwwwwrrrr  "},
        {"sprite='Flag' angle='0 180 0'", "  bbbbwwwwwwwwwwwwrrrr  "},
        {"sprite='Flag' angle='0 90 0'", "                        "},
        {"sprite='Flag' angle='90'", "          wwww          "},
        {"sprite='Nothing'", "                        "},
    };
    for (const auto& [attributes, expected, filled] : cases)
    {
        const std::string size = Text::Contains(attributes, "size") ? "" : " size='20 4'";
        const Ref<SceneObject> shown = Show(std::string("<sprite name='S' ") + attributes + size + "/>");
        shown->Find<Sprite>("S")->SetFillAmount(filled);
        const Image& shot = Shot();
        std::string seen;
        for (int x = 68; x < 92; ++x)
            seen += std::map<uint32_t, char>{{BLACK, ' '}, {WHITE, 'w'}, {RED, 'r'}, {BLUE, 'b'}}[Hex(shot.At(x, 44))];
        EXPECT_EQ(seen, expected) << attributes;
        Destroy(shown);
    }
}

TEST_F(StageTest, PicturesAreFilteredAndSlicesLeaveNoSeam)
{
    Image ramp(2, 1);
    ramp.pixels = {Color::Rgb(BLACK), Color::Rgb(WHITE)};
    const Ref<SceneObject> shown = Show("<picture name='P' size='30 10'/>");
    shown->Find<Picture>("P")->SetTexture(std::make_shared<Texture>(ramp));
    for (int x = -15; x < 15; ++x)
        EXPECT_NEAR(At(x) & 255, std::clamp(17 * x + 136, 0, 255), 1) << x;
    Destroy(shown);

    Show("<sprite name='S' sprite='Flag' size='40 4' at='0.5 0' alpha='0.4'/>");
    for (int x = -15; x < 15; ++x)
        EXPECT_EQ(At(x), 0x666666) << x;
}

TEST_F(StageTest, LabelsDrawTheTwinsOfTheirColours)
{
    const std::tuple<const char*, const char*, uint32_t> cases[] = {
        {"color='808080'", "[FF0000]■", 0x800000},        {"color='808080'", "[c][FF0000]■", RED},
        {"style='message'", "[FFBF00]■", 0x8E4B00},       {"style='message'", "[FF3D3D]■", 0xA8281A},
        {"style='message'", "[84FF00]■", 0x3F6B1E},       {"style='message'", "[00C6FF]■", 0x1F5C86},
        {"style='message'", "[FF00FF]■", 0x8A3A8C},       {"style='message'", "[999999]■", 0x5B4E43},
        {"style='message' color='white'", "■", 0x2B2420}, {"style='hint'", "■", 0x6E6252},
        {"style='number'", "[FF0000]■", 0xFF6A5A},        {"style='caption' color='ink'", "■", 0xFBF3E0},
        {"style='number'", "[FA4646]■", 0xFA4646},        {"style='caption'", "[FA4646]■", 0xFA9189},
        {"style='caption'", "[767676]■", 0x767676},
    };
    for (const auto& [attributes, text, drawn] : cases)
    {
        const Ref<SceneObject> shown = Show(std::string("<label name='L' text='") + text + "' " + attributes + "/>");
        EXPECT_EQ(At(0), drawn) << attributes << text;
        Destroy(shown);
    }
}

TEST_F(StageTest, LettersAreFormedAnewWhenTheirSizeRests)
{
    const std::string label = "<label name='L' text='Jade' effect='outline' effect-color='FF0000' effect-size='2' ";
    Ref<SceneObject> shown = Show(label + "scale='2'/>");
    const Image sharp = Shot();
    EXPECT_TRUE(Shows(RED) && Shows(WHITE));
    Destroy(shown);

    shown = Show(label + "/>");
    for (const float scale : {1.f, 1.5f, 2.f})
    {
        Step();
        shown->SetScale(scale);
        Stage::Current().Refresh();
    }
    EXPECT_TRUE(Shot().pixels != sharp.pixels);
    Step();
    EXPECT_TRUE(Shot().pixels == sharp.pixels);
}

TEST_F(StageTest, OnlyAChangeAsksForANewPicture)
{
    const Ref<SceneObject> shown = Show("<sprite name='S' panel='0'/><label name='L' text='1'/>");
    const Ref<Label> label = shown->Find<Label>("L");
    const std::function<void()> changes[] = {
        [&] { label->SetText("2"); },
        [&] { label->SetTint(Color::Rgb(RED)); },
        [&] { shown->SetX(3); },
        [&] { shown->Find<Sprite>("S")->SetSpriteName("Flag"); },
        [&] {
            shown->Find<Panel>("S")->SetClip({}, {9, 9});
        },
        [&] { shown->Find<Panel>("S")->SetDepth(-1); },
        [&] { camera->Node().SetX(5); },
        [&] { SetFontRegion(FontRegion::Japanese); },
        [&] { App().Device().screenWidth = 150; },
    };
    for (const auto& change : changes)
    {
        SCOPED_TRACE(&change - changes);
        Shot();
        change();
        EXPECT_TRUE(Stage::Current().Refresh());
        Shot();
        change();
        EXPECT_FALSE(Stage::Current().Refresh());
    }
}

TEST_F(StageTest, PaintingOnlyTheChangesGivesTheWholePicture)
{
    const Ref<SceneObject> shown = Show(R"(<sprite name='Veil' color='00FF0080' size='120 50' depth='3'/>
        <sprite name='S' sprite='Flag' size='30 12' at='-40 25' angle='20'/><label name='L' text='88' font-size='14' at='45 0'/>
        <object name='List' panel='1'><sprite name='Row' color='FF0000' size='30 30' at='-20 -20'/></object>
        <sprite name='Puff' color='0000FF80' soft='yes' size='21 13' at='11 -29'/>)");
    const Ref<Panel> list = shown->Find<Panel>("List");
    const std::function<void()> changes[] = {
        [&] { shown->Find<Label>("L")->SetText("1"); },
        [&] { shown->Find("S")->SetX(-30.3f); },
        [&] { shown->Find<Widget>("S")->SetDepth(5); },
        [&] { shown->Find("S")->SetAlpha(0); },
        [&] { shown->Find("Puff")->SetX(33); },
        [&] { shown->Find<Label>("L")->SetText("2"), shown->Find("Puff")->SetActive(false); },
        [&] { list->SetDepth(-1); },
        [&] {
            list->SetClip({-20, -20}, {9, 9});
        },
        [&] {
            list->SetClip({-20, -20}, {19, 19});
        },
        [&] { Destroy(list->Node()); },
        [&]
        {
            for (int x = -60; x < 20; x += 4)
                Build(Format("<sprite name='Dot' style='plain' size='2 2' at='{0} 33'/>", x));
        },
    };
    struct : ImageTarget
    {
        void Begin(int width, int height, Color ground) override
        {
            ++wholes, ImageTarget::Begin(width, height, ground);
        }
        int wholes = 0;
    } window;
    Stage::Current().DrawChanges(window);
    for (const auto& change : changes)
    {
        const std::vector<Color> before = window.Result().pixels;
        change();
        Stage::Current().DrawChanges(window);
        EXPECT_TRUE(window.Result().pixels != before && window.Result().pixels == Shot().pixels) << &change - changes;
    }
    EXPECT_EQ(window.wholes, 1);
}

// The target keeps the scaled pixels of what stays in its place, some rows more in each picture.
TEST_F(StageTest, WhatStaysInItsPlaceLooksAsIfDrawnAnew)
{
    constexpr int PICTURES = 25;
    const auto texture = [](Color color)
    {
        Image image(3, 2);
        image.At(1, 1) = color;
        return std::make_shared<Texture>(std::move(image));
    };
    // The edge of the screen cuts the flag.
    const Ref<SceneObject> shown = Show(R"(<sprite name='S' sprite='Flag' size='99 31' at='40 20' angle='20'/>
        <object name='List' panel='1'><sprite name='Row' sprite='Flag' size='31 7' at='-20.3 -20' alpha='0.7'/></object>
        <label name='L' text='88' font-size='14' at='45 0'/><sprite name='Veil' color='00FF0080' size='90 50'/>
        <picture name='P' size='40 30' at='-50 20'/>)");
    const std::function<void()> changes[] = {
        [&] { shown->Find<Picture>("P")->SetTexture(texture(Color::Rgb(RED))); },
        [&] { shown->Find<Picture>("P")->SetTexture(texture(Color::Rgb(BLUE))); },
        [&] { shown->Find("Veil")->SetX(3); },
        [&] {
            shown->Find<Panel>("List")->SetClip({-20, -20}, {19, 19});
        },
        [&] { App().Device().screenWidth = 140, camera->Node().SetX(-10); },
        [&] { shown->Find<Widget>("S")->SetTint(Color::Rgb(RED)); },
        [&] { App().Device().screenWidth = 160, camera->Node().SetX(0); },
    };
    for (const auto& change : changes)
    {
        change();
        ImageTarget anew;
        Stage::Current().Draw(anew);
        for (int picture = 0; picture < PICTURES; ++picture)
            ASSERT_TRUE(Shot().pixels == anew.Result().pixels) << &change - changes << ", " << picture;
    }
}

TEST_F(StageTest, WhenRoomRunsOutTheTextureThatWasIdleTheLongestIsUnpackedAnew)
{
    // Three textures of this size fit into the memory for unpacked textures.
    constexpr int WIDTH = 1024, HEIGHT = TextureCopies<int>::ROOM_BYTES / 3 / WIDTH / sizeof(Color);
    std::string unpacked;
    std::map<char, std::shared_ptr<Texture>> textures;
    for (const char name : {'A', 'B', 'C', 'D'})
        textures[name] =
            std::make_shared<Texture>([&, name] { return unpacked += name, Image(2, 2); }, WIDTH, HEIGHT, 1);
    Show("<picture name='Always' size='9 9'/>")->Find<Picture>("Always")->SetTexture(textures['A']);
    const Ref<Picture> picture = Show("<picture name='P' size='9 9'/>")->Find<Picture>("P");
    for (const char name : std::string("BCBDBC"))
    {
        picture->SetTexture(textures[name]);
        Shot();
    }
    EXPECT_EQ(unpacked, "ABCDC");
}

TEST_F(StageTest, WhatIsClosedIsDrawnNoMore)
{
    Show("<sprite name='S'/>");
    EXPECT_EQ(At(0), WHITE);
    atlas->Close();
    EXPECT_TRUE(Stage::Current().Refresh());
    EXPECT_EQ(At(0), BLACK);
}

TEST_F(StageTest, AWindowWithoutGpuShowsTheSamePictureAndWaitsForNoTexture)
{
    Show("<sprite name='S' sprite='Flag' mode='simple' angle='30' size='60 20'/><label name='L' text='Jade'/>");
    SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormat(0, 160, 90, 32, SDL_PIXELFORMAT_RGBA32);
    SDL_Renderer* renderer = SDL_CreateSoftwareRenderer(surface);
    std::unique_ptr<DrawTarget> window = MakeWindowTarget(renderer);
    const std::span shown(static_cast<const Color*>(surface->pixels), 160 * 90);
    while (Stage::Current().Refresh())
        Stage::Current().Draw(*window);
    const std::vector<Color> before = Shot().pixels;
    EXPECT_TRUE(std::ranges::equal(before, shown));

    // This picture takes tens of milliseconds to unpack, so the first frame is drawn without it.
    Show("<picture name='P' texture='Textures/InGameBG/Kingdom_BG'/>");
    Stage::Current().Draw(*window);
    EXPECT_TRUE(std::ranges::equal(before, shown));
    while (Stage::Current().Refresh())
        Stage::Current().Draw(*window);
    EXPECT_FALSE(std::ranges::equal(before, shown));
    EXPECT_TRUE(std::ranges::equal(Shot().pixels, shown));

    // A new target has no textures yet. They must all be made again.
    window = MakeWindowTarget(renderer);
    do
        Stage::Current().Draw(*window);
    while (Stage::Current().Refresh());
    EXPECT_TRUE(std::ranges::equal(Shot().pixels, shown));

    window.reset();
    SDL_DestroyRenderer(renderer);
    SDL_FreeSurface(surface);
}

TEST_F(StageTest, WithoutGpuTheWindowIsBlackBesideThePicture)
{
    // The memory of a resized window may hold anything.
    SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormat(0, 180, 90, 32, SDL_PIXELFORMAT_RGBX8888);
    SDL_FillRect(surface, nullptr, 0xFFFFFFFF);
    SDL_Renderer* renderer = SDL_CreateSoftwareRenderer(surface);
    SDL_RenderSetLogicalSize(renderer, 160, 90);
    Stage::Current().Draw(*MakeWindowTarget(renderer));
    EXPECT_EQ(std::ranges::count(std::span(static_cast<const uint32_t*>(surface->pixels), 180 * 90), 0xFFFFFFFF), 0);

    SDL_DestroyRenderer(renderer);
    SDL_FreeSurface(surface);
}

TEST_F(StageTest, APictureOfOneColumnIsStretchedAndLightIsAddedUpToWhite)
{
    Image light(1, 1);
    light.pixels = {Color{200, 10, 0, 0}};
    const Ref<SceneObject> shown = Show("<sprite name='S' color='808080'/><picture name='P' size='7 7'/>");
    shown->Find<Picture>("P")->SetTexture(std::make_shared<Texture>(light));
    EXPECT_EQ(At(2), 0xFF8A80u);
    EXPECT_EQ(At(4), 0x808080u);
}

TEST_F(StageTest, WhatLiesUnderAnOpaqueScreenCostsNoPictureUntilItIsUncovered)
{
    const Ref<SceneObject> shown = Show(R"(<sprite name='Map' color='FF0000' layer='scene' size='900 900'/>
        <sprite name='Screen' color='0000FF' panel='1' opaque='yes' size='160 90'/>)");
    EXPECT_EQ(At(0), BLUE);
    shown->Find<Widget>("Map")->SetColor(Color::Rgb(GREEN));
    EXPECT_FALSE(Stage::Current().Refresh());

    shown->Find("Screen")->SetY(-5);
    EXPECT_EQ(At(0, 43), GREEN);
    shown->Find("Screen")->SetY(0);
    shown->Find<Panel>("Screen")->SetAlpha(0.5f);
    EXPECT_GT(Shot().At(80, 44).g, 100);
}

TEST_F(StageTest, TheBarsBesideTheViewKeepTheirGroundUnderAnOpaqueScreen)
{
    App().Device().screenWidth = 400;
    Build("<camera name='Behind' shows='background' size='45' bars='no'/>");
    const Ref<SceneObject> shown = Show(R"(<sprite name='Ground' color='FF0000' layer='background' size='900 900'/>
        <sprite name='Screen' color='0000FF' panel='1' opaque='yes' size='900 90' hidden='yes'/>)");
    for (const bool isOpen : {false, true, false})
    {
        shown->Find("Screen")->SetActive(isOpen);
        const Image& shot = Shot();
        EXPECT_EQ(Hex(shot.At(2, 45)), RED);
        EXPECT_EQ(Hex(shot.At(200, 45)), isOpen ? BLUE : RED);
    }
}

TEST_F(StageTest, ASoftWidgetLooksAsItWouldOtherwise)
{
    const auto cloud = [&](const std::string& soft)
    {
        const Ref<SceneObject> shown = Build("<object name='Sky'><sprite name='Puff' atlas='Weather' sprite='Puff_01' "
                                             "size='120 80' angle='30' at='9 4' alpha='0.5' soft='" +
                                             soft + "'/></object>");
        const std::vector<Color> pixels = Shot().pixels;
        Destroy(shown);
        return pixels;
    };
    const std::vector<Color> fine = cloud("no"), coarse = cloud("yes");
    EXPECT_GT(fine[40 * 160 + 89].r, 40);
    for (size_t i = 0; i < fine.size(); ++i)
        ASSERT_NEAR(fine[i].r, coarse[i].r, 12) << i;
}

TEST(Image, OneThatClaimsToBeHugeIsRefusedByItsHeader)
{
    Bytes png = Image(2, 2).ToPng();
    ASSERT_TRUE(Image::Decode(png));
    png[17] = 1;
    EXPECT_FALSE(Image::Decode(png));
    EXPECT_FALSE(Image::Decode(std::string_view("\xFF\xD8\xFF\xC0\x00\x11\x08\xFF\xFF\xFF\xFF", 11)));
}

TEST(Image, ASmallFileCannotTakeGigabytesOrMinutes)
{
    // The parts of a grey JPEG: its tables, a frame header with a height of `rows` * 256, and a scan.
    const Bytes tables = Bytes{'\xFF', '\xD8', '\xFF', '\xDB', 0, 67, 0} + Bytes(64, 1) + Bytes{'\xFF', '\xC4', 0, 38} +
                         Bytes{0, 1} + Bytes(16, 0) + Bytes{16, 1} + Bytes(16, 0);
    const auto frame = [](char rows, char mark = '\xC0')
    { return Bytes{'\xFF', mark, 0, 11, 8, rows, 0, 0, 8, 1, 1, 17, 0}; };
    const auto scan = [](char first, char last) { return Bytes{'\xFF', '\xDA', 0, 8, 1, 1, 0, first, last, 0, 0}; };
    EXPECT_TRUE(Image::Decode(tables + frame(1) + scan(0, 63)));
    EXPECT_FALSE(Image::Decode(tables + frame(32) + scan(0, 63)));
    // `frame(32)` makes this image too large. The bytes FF 00 must not make the decoder skip `frame(32)` and read the
    // `frame(1)` inside the JPEG comment.
    const Bytes comment = Bytes{'\xFF', '\xFE', 0, 15} + frame(1);
    EXPECT_FALSE(Image::Decode(tables + Bytes{'\xFF', 0, 0, 19} + frame(32) + comment + scan(0, 63)));

    // The decoder refuses a JPEG with too many scans, and a PNG with too many compressed texts.
    const auto jpegOf = [&](size_t scans)
    { return tables + frame(1, '\xC2') + scan(0, 0) + Text::Join(std::vector(scans, scan(1, 63)), ""); };
    const auto pngOf = [](size_t texts)
    {
        constexpr size_t HEADER = 33;
        const Bytes text("\0\0\0\0zTXt\0\0\0\0", 12);
        return Image(2, 2).ToPng().insert(HEADER, Text::Join(std::vector(texts, text), ""));
    };
    EXPECT_TRUE(Image::Decode(jpegOf(9)));
    EXPECT_FALSE(Image::Decode(jpegOf(200)));
    EXPECT_TRUE(Image::Decode(pngOf(1)));
    EXPECT_FALSE(Image::Decode(pngOf(200)));

    // A PNG that breaks off must not be read for ever. It is still shown if only the last chunk is missing, which
    // contains no pixels.
    constexpr size_t LAST_CHUNK = 12;
    const Bytes png = pngOf(2);
    for (size_t length = 0; length < png.size(); ++length)
        EXPECT_EQ(Image::Decode(png.substr(0, length)).has_value(), length >= png.size() - LAST_CHUNK) << length;
}

TEST_F(StageTest, WhatSharesABatchStillLiesAboveAndBelowOtherTextures)
{
    const Ref<SceneObject> shown = Show(R"(<sprite name='Red' color='FF0000' size='60 20'/>
        <sprite name='Other' color='00FF00' size='40 20' mode='plain'/> <sprite name='Blue' color='0000FF' size='20 20'/>
        <sprite name='Apart' at='60 0' size='20 20'/>)");
    shown->Find<Sprite>("Other")->SetSprite(Atlas::Find(Atlas::INTERFACE), "White");
    EXPECT_THAT((std::array{At(0), At(15), At(25), At(60)}), testing::ElementsAre(BLUE, GREEN, RED, WHITE));
}
