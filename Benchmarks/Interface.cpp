// Benchmarks of frames, popups, labels and drawing.
#include "Benchmarks/Bench.h"
#include "Engine/Core/Format.h"
#include "Engine/Core/Text.h"
#include "Engine/Draw/Fonts.h"
#include "Engine/Draw/Texture.h"
#include "Engine/Draw/WindowTarget.h"
#include "Engine/Interface/Label.h"
#include "Engine/Interface/Stage.h"

#include <SDL.h>
#include <harfbuzz/hb.h>

namespace
{
// The template of a card with ten objects: a frame, six icons, a button with its caption, and a name.
std::string Card(int number)
{
    std::string xml = Format("<sprite name='Card' style='row' size='120 60' at='{0} {1}'>", number % 10 * 125 - 560,
                             number / 10 % 10 * 65 - 300);
    for (int i = 0; i < 6; ++i)
        xml += Format("<sprite name='Icon' sprite='Icon_Server_{0}' size='18 18' at='{1} 20'/>", i + 1, i * 18 - 45);
    return xml + "<use template='Kit/Button' size='70 48' at='20 -8'><label name='Label' text='Drill'/></use>" +
           Format("<label name='Name' style='value' text='{0:N0}' at='-30 0'/></sprite>", number * 7919);
}

// 1,500 sprites and 400 labels on 20 panels, all in view.
struct FullScreen
{
    FullScreen()
    {
        std::string xml = "<object name='Screen'>";
        for (int panel = 0; panel < 20; ++panel)
        {
            xml += Format("<object name='Panel' panel='{0}' clip='1280 720'>", panel);
            for (int card = 0; card < 10; ++card)
                xml += card < 5 ? Card(panel * 10 + card) : WithoutAnIcon(Card(panel * 10 + card));
            xml += "</object>";
        }
        root = app.Root().Load(app.Define(xml + "</object>"));
        labels = root->AllBelow<Label>();
        app.Frame();
        app.Frame();
    }

    static std::string WithoutAnIcon(std::string card)
    {
        const size_t icon = card.find("<sprite name='Icon'");
        return card.erase(icon, card.find('>', icon) + 1 - icon);
    }

    void Count(size_t everyNth)
    {
        for (size_t i = 0; i < labels.size(); i += everyNth)
            labels[i]->SetText(std::to_string(++counter % 100000));
    }

    BenchApp app;
    Ref<SceneObject> root;
    std::vector<Ref<Label>> labels;
    int counter = 0;
};

void FrameWithoutChange(benchmark::State& state)
{
    FullScreen screen;
    for (auto _ : state)
        screen.app.Frame();
}
BENCHMARK(FrameWithoutChange);
LIMIT(FrameWithoutChange, 0.1);

void FrameWithATenthOfTheLabels(benchmark::State& state)
{
    FullScreen screen;
    for (auto _ : state)
    {
        screen.Count(10);
        screen.app.Frame();
    }
}
BENCHMARK(FrameWithATenthOfTheLabels);
LIMIT(FrameWithATenthOfTheLabels, 1);

void FrameWithEverything(benchmark::State& state)
{
    FullScreen screen;
    for (auto _ : state)
    {
        screen.Count(1);
        screen.root->SetX(1 - screen.root->Position().x);
        screen.app.Frame();
    }
}
BENCHMARK(FrameWithEverything);
LIMIT(FrameWithEverything, 4);

// Loads a popup's template, makes its first frame, and destroys it.
void PopupOf300Objects(benchmark::State& state)
{
    BenchApp app;
    std::string xml = "<object name='Popup' panel='10'>";
    for (int card = 0; card < 30; ++card)
        xml += Card(card);
    const std::string path = app.Define(xml + "</object>");
    for (auto _ : state)
    {
        const Ref<SceneObject> popup = app.Root().Load(path);
        app.Frame();
        Destroy(popup);
    }
}
BENCHMARK(PopupOf300Objects);
LIMIT(PopupOf300Objects, 4);

const std::string MESSAGES[] = {
    "Do you want to finish the work immediately using [FFBF00]24[-] Sycees? Units drilled here guard the town.",
    "Breaks a cavalry charge. Slow on the march, [FF0000]hard to move[-] once it stands. 200 Spearmen are drilled."};

// Only reads the width of each glyph from the font file. The benchmark `LabelLayout` is compared with this.
void BareGlyphAdvances(benchmark::State& state)
{
    Fonts fonts;
    Glyph letter;
    fonts.Shape(Typeface::Sans, U"D", {&letter, 1});
    const auto [bytes, number] = fonts.FileOf(letter.face);
    hb_blob_t* file = hb_blob_create(bytes.data(), unsigned(bytes.size()), HB_MEMORY_MODE_READONLY, nullptr, nullptr);
    hb_face_t* face = hb_face_create(file, number);
    hb_font_t* font = hb_font_create(face);
    const std::u32string texts[] = {Text::Decode(WithoutMarks(MESSAGES[0])), Text::Decode(WithoutMarks(MESSAGES[1]))};
    size_t round = 0;
    for (auto _ : state)
        for (const char32_t character : texts[++round % 2])
        {
            hb_codepoint_t glyph = 0;
            hb_font_get_nominal_glyph(font, character, &glyph);
            benchmark::DoNotOptimize(hb_font_get_glyph_h_advance(font, glyph));
        }
    hb_font_destroy(font);
    hb_face_destroy(face);
    hb_blob_destroy(file);
}
BENCHMARK(BareGlyphAdvances);

// Measures the whole layout of a label, with colour codes, kerning and line breaks.
void LabelLayout(benchmark::State& state)
{
    BenchApp app;
    const Ref<Label> label =
        app.Root().Load(app.Define("<label name='L' style='message' fit='wrap' size='400'/>"))->Get<Label>();
    size_t round = 0;
    for (auto _ : state)
    {
        label->SetText(MESSAGES[++round % 2]);
        benchmark::DoNotOptimize(label->PrintedSize());
    }
}
BENCHMARK(LabelLayout);
LIMIT(LabelLayout, 3, "BareGlyphAdvances");

// A story of 300 lines. Its last line grows by a character in each frame.
void GrowingStory(benchmark::State& state)
{
    BenchApp app;
    const Ref<Label> label =
        app.Root()
            .Load(app.Define("<label name='L' style='message' fit='wrap' size='1200' pivot='bottom'/>"))
            ->Get<Label>();
    const std::string line = WithoutMarks(MESSAGES[0]).substr(0, 60);
    const std::string told = Text::Join(std::vector(299, line), "\n") + "\n";
    size_t round = 0;
    for (auto _ : state)
    {
        label->SetText(told + line.substr(0, ++round % line.size()));
        app.Frame();
    }
}
BENCHMARK(GrowingStory);
LIMIT(GrowingStory, 2);

// A window that is never shown. It is small, so that the time depends on the triangles and not on the number of pixels.
struct HiddenWindow
{
    HiddenWindow() { SDL_RenderSetLogicalSize(renderer, 1280, 720); }

    // One window for all rounds: a driver needs dozens of frames to compile its shaders and to allocate its memory.
    static const HiddenWindow& Shared()
    {
        static const HiddenWindow window;
        return window;
    }

    // SDL_Init may fail on a machine without a display. The driver "offscreen" needs none.
    bool hasVideo = SDL_Init(SDL_INIT_VIDEO) == 0 || SDL_VideoInit("offscreen") == 0;
    SDL_Window* window = SDL_CreateWindow("", 0, 0, 64, 36, SDL_WINDOW_HIDDEN);
    SDL_Renderer* renderer = SDL_CreateRenderer(window, -1, 0);
};

// Records the triangles of a frame. `Play` draws them again, without the game's own drawing code.
struct Recording : DrawTarget
{
    struct Call
    {
        SDL_Texture* texture;
        std::vector<SDL_Vertex> vertices;
        std::vector<int> indices;
    };

    explicit Recording(SDL_Renderer* renderer) : renderer(renderer) {}
    ~Recording() override
    {
        for (const auto& [texture, copy] : textures)
            SDL_DestroyTexture(copy);
    }

    void Begin(int, int, Color) override {}
    void SetClip(const Rect&) override {}
    void End() override {}
    void Draw(const std::shared_ptr<Texture>& texture, std::span<const Vertex> quads) override
    {
        SDL_Texture*& copy = textures[texture.get()];
        if (!copy)
        {
            copy = SDL_CreateTexture(renderer, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC, texture->Width(),
                                     texture->Height());
            SDL_UpdateTexture(copy, nullptr, texture->Pixels()->pixels.data(), texture->Width() * 4);
            SDL_SetTextureBlendMode(copy, SDL_BLENDMODE_BLEND);
            SDL_SetTextureScaleMode(copy, SDL_ScaleModeLinear);
        }
        Call& call = calls.emplace_back(copy);
        for (const auto& [place, color, uv] : quads)
            call.vertices.push_back({{place.x, place.y}, {color.r, color.g, color.b, color.a}, {uv.x, uv.y}});
        for (int first = 0; first < int(quads.size()); first += 4)
            for (const int corner : {0, 1, 2, 0, 2, 3})
                call.indices.push_back(first + corner);
    }

    void Play() const
    {
        SDL_RenderClear(renderer);
        for (const auto& [texture, vertices, indices] : calls)
            SDL_RenderGeometry(renderer, texture, vertices.data(), int(vertices.size()), indices.data(),
                               int(indices.size()));
        SDL_RenderPresent(renderer);
    }

    SDL_Renderer* renderer;
    std::map<const Texture*, SDL_Texture*> textures;
    std::vector<Call> calls;
};

// The first frames also upload the textures, so they aren't measured.
void MeasureWarm(benchmark::State& state, const std::function<void()>& draw)
{
    for (int picture = 0; picture < 5; ++picture)
        draw();
    for (auto _ : state)
        draw();
}

void BareTriangles(benchmark::State& state)
{
    const HiddenWindow& window = HiddenWindow::Shared();
    if (!window.renderer)
        return state.SkipWithError(SDL_GetError());
    const FullScreen screen;
    Recording recording(window.renderer);
    Stage::Current().Draw(recording);
    MeasureWarm(state, [&] { recording.Play(); });
}
BENCHMARK(BareTriangles);

void Drawing(benchmark::State& state)
{
    const HiddenWindow& window = HiddenWindow::Shared();
    if (!window.renderer)
        return state.SkipWithError(SDL_GetError());
    const FullScreen screen;
    const std::unique_ptr<DrawTarget> target = MakeWindowTarget(window.renderer);
    Stage::Prepare(*target);
    MeasureWarm(state, [&] { Stage::Current().Draw(*target); });
}
BENCHMARK(Drawing);
LIMIT(Drawing, 1.25, "BareTriangles");
} // namespace
