#include "Engine/Draw/ImageTarget.h"
#include "Engine/Interface/Stage.h"
#include "Programs/Support/Samples.h"
#include "Project/Data/Edit.h"
#include "Project/Data/Story/VNSceneData.h"
#include "Project/Data/Story/VisualNovelDataMgr.h"
#include "Project/Global/Managers/Scene/SceneManager.h"
#include "Tests/Support/SignedInTest.h"

using GLEnum::SceneType;

namespace
{
// Flashing lights can cause a seizure if there are more than three flashes in a second and they fill a quarter of any
// part of the view that is a third as wide and a third as high (WCAG 2.3.1).
class FlashesTest : public SignedInTest
{
protected:
    static constexpr float LIMIT = 0.25f;

    // A small view, since painting takes most of the time.
    FlashesTest()
    {
        App().Device().screenWidth = WIDTH * CELL;
        App().Device().screenHeight = HEIGHT * CELL;
    }

    // Plays one second, and returns the largest share of such a part that flashes more than three times.
    static float FlashingShare()
    {
        std::array<Cell, WIDTH * HEIGHT> cells;
        ImageTarget target;
        for (int frame = 0; frame < 60; ++frame, App().Step())
        {
            Stage::Current().Draw(target);
            for (int i = 0; i < WIDTH * HEIGHT; ++i)
                cells[i].See(target.Result(), i % WIDTH * CELL, i / WIDTH * CELL);
        }
        int most = 0;
        for (int top = 0; top <= HEIGHT - HEIGHT / 3; ++top)
            for (int left = 0; left <= WIDTH - WIDTH / 3; ++left)
            {
                int flashing = 0;
                for (int y = top; y < top + HEIGHT / 3; ++y)
                    for (int x = left; x < left + WIDTH / 3; ++x)
                        flashing += cells[y * WIDTH + x].Flashes();
                most = std::max(most, flashing);
            }
        return float(most) / float(WIDTH / 3 * (HEIGHT / 3));
    }

private:
    // The view is divided into square cells, whose sides are CELL pixels long.
    static constexpr int WIDTH = 64;
    static constexpr int HEIGHT = 36;
    static constexpr int CELL = 5;

    // Counts how often a value falls by a tenth after it has risen, or rises by a tenth after it has fallen.
    struct Changes
    {
        int count = 0;
        bool rises = true;
        // The highest value since it began to rise, or the lowest since it began to fall.
        float extreme = 0;

        void See(float value)
        {
            if ((value > extreme) == rises)
                extreme = value;
            else if (std::abs(value - extreme) >= 0.1f)
                *this = {count + 1, !rises, value};
        }
    };

    struct Cell
    {
        Changes brightness;
        Changes redness;

        // Two changes are one flash.
        bool Flashes() const { return std::max(brightness.count, redness.count) > 2 * 3; }

        void See(const Image& view, int left, int top)
        {
            float red = 0, green = 0, blue = 0;
            for (int y = top; y < top + CELL; ++y)
                for (int x = left; x < left + CELL; ++x)
                {
                    // The square of a colour's value is roughly the light that a screen gives off for it.
                    constexpr float WHITE = 255 * 255 * CELL * CELL;
                    const auto [r, g, b, a] = view.At(x, y);
                    red += float(r * r) / WHITE;
                    green += float(g * g) / WHITE;
                    blue += float(b * b) / WHITE;
                }
            brightness.See(0.21f * red + 0.72f * green + 0.07f * blue);
            // Flashes of pure red are dangerous even if they are weaker.
            redness.See(red >= 4 * (green + blue) ? 1.6f * (red - green - blue) : 0);
        }
    };
};

TEST_F(FlashesTest, TheLightsAroundANewHeroDoNotFlicker)
{
    SignInAs("veteran");
    Samples::Find("Popup/TempleNewHeroPopup")->open();
    App().StepFor(1); // until all lights have appeared
    EXPECT_LT(FlashingShare(), LIMIT);
}

TEST_F(FlashesTest, NoStoryFlickersWhileItsBackgroundShakes)
{
    SignInAs("veteran");
    const auto play = [this](int storyID)
    {
        Stories().SetCurrVisualNovel(storyID, nullptr, SceneType::TerritoryScene);
        SceneMgr().Reload(SceneType::VisualNovelScene);
        return StepUntilScene(SceneType::VisualNovelScene);
    };
    for (const Ptr<VisualNovelData>& story : Stories().GetVisualNovelDataList())
    {
        ASSERT_TRUE(play(story->m_ID));
        for (const auto& [sceneID, scene] : story->m_SceneDataDict)
            if (scene->m_BGEffectType != 0)
            {
                SCOPED_TRACE(sceneID);
                Edit(story)->m_StartSceneID = sceneID;
                ASSERT_TRUE(play(story->m_ID));
                EXPECT_LT(FlashingShare(), LIMIT);
            }
    }
}
} // namespace
