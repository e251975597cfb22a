// Two long benchmarks: `MeasureRoads` plays all scripts in Tests/Roads, and `MeasureTour` opens one popup after
// another. Both measure the longest frame and the memory use, which includes that of the local server.
#include "Benchmarks/Bench.h"
#include "Benchmarks/Screen.h"
#include "Engine/Core/Text.h"
#include "Engine/Data/Resources.h"
#include "Engine/Device/DeviceFacts.h"
#include "Engine/Interface/Stage.h"
#include "Programs/Support/GameRun.h"
#include "Programs/Support/Player.h"
#include "Programs/Support/QuickStart.h"
#include "Programs/Support/Samples.h"
#include "Programs/Support/Script.h"
#include "Project/Data/Current.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/HoldingSwitch.h"
#include "Project/Scenes/FadableScene.h"

#include <fstream>
#include <malloc.h>
#include <sstream>

namespace
{
// Loads the textures of a frame, but paints nothing.
class Unpacker : public DrawTarget
{
public:
    explicit Unpacker(DrawTarget& target) : m_Target(target) {}

private:
    void Begin(int, int, Color) override {}
    void SetClip(const Rect&) override {}

    // If the texture is not loaded yet, `IsReady` starts another thread that loads it, as in the game.
    void Draw(const std::shared_ptr<Texture>& texture, std::span<const Vertex>) override
    {
        if (texture && !m_Target.IsReady(texture))
            m_Awaited.push_back(texture);
    }

    void End() override
    {
        for (const std::shared_ptr<Texture>& texture : m_Awaited)
            m_Target.Draw(texture, {});
    }

    DrawTarget& m_Target;
    std::vector<std::shared_ptr<Texture>> m_Awaited;
};

// Measures the longest frame and the largest memory use of all games that are passed to `Follow`.
class Observer
{
public:
    explicit Observer(const std::string& name)
        : m_InView{name + "LongestFrame", 0, "ms", Limit{100}}, m_BehindFade{name + "LongestBehindFade", 0, "ms"},
          m_Memory{name + "Memory", 0, "MB", Limit{350}}
    {
    }

    void Follow(GameRun& run)
    {
        FollowApplication();
        run.OnRestart.Add([this] { FollowApplication(); });
    }

    void Paint()
    {
        Stage::Current().Draw(m_Screen.Target());
        Note(m_Memory, Megabytes("VmRSS"));
    }

    std::vector<Figure> Figures() const { return {m_InView, m_BehindFade, m_Memory}; }

    // The name of the script or the popup that is being measured.
    std::string m_Place;

private:
    // Painting every frame would take a quarter of an hour. So only slow frames and every 60th frame are painted.
    static constexpr double BUSY_MS = 5;
    static constexpr int PAINTED_EVERY = 60;

    void FollowApplication()
    {
        Stage::Prepare(m_Screen.Target());
        App().OnInput.Add([this] { m_Begun = ThreadMilliseconds(); });
        App().OnDraw.Add([this] { EndFrame(); });
    }

    void EndFrame()
    {
        Unpacker unpacker(m_Screen.Target());
        Stage::Current().DrawChanges(unpacker);
        if (ThreadMilliseconds() - m_Begun > BUSY_MS || App().Time().Frame() % PAINTED_EVERY == 0)
            Paint();
        Note(FadableScene::IsCovered() ? m_BehindFade : m_InView, ThreadMilliseconds() - m_Begun);
    }

    void Note(Figure& most, double value) const
    {
        if (value <= most.value)
            return;
        most.value = value;
        most.place = m_Place;
    }

    Screen m_Screen;
    Figure m_InView, m_BehindFade, m_Memory;
    double m_Begun = 0;
};

void Walk(const std::filesystem::path& road, Observer& observer)
try
{
    observer.m_Place = road.filename();
    GameRun run({});
    observer.Follow(run);
    std::ifstream script(road);
    std::ostringstream unread;
    PlayScript(script, unread, &run);
    observer.Paint();
}
catch (const Player::Failure& failure)
{
    throw Player::Failure(observer.m_Place + ", " + failure.what());
}

// Opens a popup with demo contents. This can fail, because an earlier popup may have changed the game.
void TryToOpen(const Samples::Sample& sample, std::set<std::string>& outOfReach)
try
{
    sample.open();
}
catch (const Player::Failure&)
{
    outOfReach.insert(sample.name);
}

// Opens and closes one popup after another, always from the town. Uses only the samples for the player "veteran", since
// this benchmark plays as that player.
void GoRound(Observer& observer, std::set<std::string>& outOfReach)
{
    const auto isHome = []
    {
        return CurrTerritory()->m_TerritoryID == User().m_PrimaryTerritoryID &&
               SettledScene() == GLEnum::SceneType::TerritoryScene;
    };
    for (const Samples::Sample& sample : Samples::All())
    {
        if (sample.lord != "veteran" || !sample.name.starts_with("Popup/"))
            continue;
        observer.m_Place = sample.name;
        TryToOpen(sample, outOfReach);
        App().StepFor(1);
        observer.Paint();
        PopupMgr().DestroyAllPopup();
        App().StepFor(0.1f);
        if (isHome())
            continue;
        HoldingSwitch::RequestSetCurrentTerritory(User().m_PrimaryTerritoryID);
        App().StepUntil([] { return FadableScene::IsCovered(); }, Player::PATIENCE);
        App().StepUntil(isHome, Player::PATIENCE);
    }
}

// The memory of objects, records and texts. Pictures, which change all the time, lie outside the heap and don't count.
double HeapMegabytes()
{
    return double(mallinfo2().uordblks) / (1 << 20);
}
} // namespace

// Plays every script in Tests/Roads, each in a new game. If a game doesn't free its memory, the memory use grows from
// script to script.
std::vector<Figure> MeasureRoads()
{
    const std::filesystem::directory_iterator folder(Resources::Folder().parent_path() / "Tests/Roads");
    Observer observer("Roads");
    for (const std::filesystem::path& road : std::set<std::filesystem::path>(begin(folder), end(folder)))
        Walk(road, observer);
    return observer.Figures();
}

// Opens the same popups twice to find memory leaks. The second time should need no new memory.
std::vector<Figure> MeasureTour()
{
    Observer observer("Tour");
    GameRun run({});
    observer.Follow(run);
    run.StartAs("veteran");
    std::set<std::string> outOfReach;
    GoRound(observer, outOfReach);
    const double heap = HeapMegabytes();
    GoRound(observer, outOfReach);
    std::vector<Figure> figures = observer.Figures();
    figures.push_back({"TourSecondRoundKeeps", HeapMegabytes() - heap, "MB", Limit{2}});
    figures.push_back({"TourLeftOut",
                       double(outOfReach.size()),
                       "samples",
                       {},
                       Text::Join({outOfReach.begin(), outOfReach.end()}, " ")});
    return figures;
}
