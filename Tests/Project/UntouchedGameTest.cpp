// While nobody touches the game and a popup fills the screen, only the popup's timers may be drawn again.
#include "Engine/Draw/DrawTarget.h"
#include "Engine/Interface/Stage.h"
#include "Engine/Interface/Widget.h"
#include "Programs/Support/Samples.h"
#include "Programs/Support/Script.h"
#include "Project/Popup/Common/CountdownUI.h"
#include "Tests/Support/SignedInTest.h"

namespace
{
// Counts the frames that are drawn, and notes which areas are drawn.
struct Witness : DrawTarget
{
    bool KeepsItsPicture() const override { return true; }
    void Begin(int, int, Color) override { painted.push_back(Camera::ScreenRect()); }
    void SetClip(const Rect& pixels) override { painted.push_back(pixels); }
    void Draw(const std::shared_ptr<Texture>&, std::span<const Vertex>) override {}
    void End() override { ++pictures; }

    std::vector<Rect> painted;
    int pictures = 0;
};

bool LiesOnATimer(const Rect& pixels)
{
    // Shadows and outlines reach beyond a widget.
    constexpr Vec2 MARGIN{8, 8};
    const CameraView view = Camera::ViewOf();
    const Vec2 lowerLeft = view.ScreenToWorld({pixels.min.x, view.pixels.max.y - pixels.max.y});
    return std::ranges::any_of(App().Root().AllBelow<CountdownUI>(),
                               [&](const Ref<CountdownUI>& timer)
                               {
                                   const Rect bounds = Widget::WorldBounds(timer->Node());
                                   const Rect room{bounds.min - MARGIN, bounds.max + MARGIN};
                                   return room.Contains(lowerLeft) && room.Contains(lowerLeft + pixels.Size());
                               });
}

struct Map
{
    std::string name;
    std::string way;
    // The popups that are tested only on this map. All of them have timers.
    std::vector<std::string> ownWithTimers = {};
};

struct UntouchedGame : SignedInTest, testing::WithParamInterface<Map>
{
    static constexpr int SECONDS = 3;

    Witness Watch(const std::string& sample)
    {
        Samples::Find("Popup/" + sample)->open();
        App().StepFor(4);
        Witness before, witness;
        Stage::Current().Draw(before);
        for (int frame = 0; frame < 60 * SECONDS; ++frame)
        {
            App().Step();
            Stage::Current().DrawChanges(witness);
        }
        EXPECT_TRUE(std::ranges::all_of(witness.painted, LiesOnATimer)) << sample;
        m_Player.Back();
        Settle();
        return witness;
    }
};

TEST_P(UntouchedGame, PaintsNothingAnewButItsTimers)
{
    SignInAs("veteran");
    std::istringstream way(GetParam().way + "\nscene " + GetParam().name + "Scene");
    std::ostringstream unread;
    PlayScript(way, unread);

    for (const std::string still : {"GuildListPopup", "RankingListPopup", "MessageListPopup"})
        EXPECT_EQ(Watch(still).pictures, 0) << still;
    std::vector<std::string> withTimers = GetParam().ownWithTimers;
    withTimers.push_back("GuildBuildingPopup");
    for (const std::string& ticking : withTimers)
        EXPECT_EQ(Watch(ticking).pictures, SECONDS) << ticking;
}

const Map MAPS[] = {
    {"Territory", "", {"BuildingPopup", "BarracksInfoPopup", "HeroHealingPopup", "TempleInfoPopup"}},
    {"Kingdom", "tap ButtonPanel/Kingdom"},
    {"World", "tap ButtonPanel/Kingdom\nscene KingdomScene\ntap ButtonPanel/World"},
    {"Shrine", "tap ButtonPanel/Territory\ntap [Cloud Gate]/Visit"},
    {"ArmyBase", "tap ButtonPanel/Territory\ntap TabButtons/Btn02\ntap Visit"},
};
INSTANTIATE_TEST_SUITE_P(, UntouchedGame, testing::ValuesIn(MAPS), [](const auto& test) { return test.param.name; });
} // namespace
