#include "Project/Scenes/MapSigns.h"

#include "Project/Global/Managers/Time/TimeManager.h"
#include "Project/Popup/Common/CountdownUI.h"
#include "Tests/Support/GameTest.h"

namespace
{
struct MapSignsTest : GameTest
{
};

TEST_F(MapSignsTest, WhereArmiesCrowdTheSoonestShowsItsClockAndHowManyMoreThereAre)
{
    const Ref<SceneObject> map = Build(R"(<object name="Marches" army-clocks="yes">
                                            <use template="UI/MapArmy" name="Second"/>
                                            <use template="UI/MapArmy" name="First" at="60 10"/>
                                            <use template="UI/MapArmy" name="Third" at="-70 20"/>
                                            <use template="UI/MapArmy" name="Apart" at="0 200"/>
                                          </object>)");
    for (const auto& [army, seconds] : {std::pair{"First", 10}, {"Second", 20}, {"Third", 30}, {"Apart", 40}})
        View(map).At(army).Get<CountdownUI>("TimeLabel")->Start(TimeMgr().ServerTime(), seconds);
    const auto clocks = [&]
    {
        Step();
        std::string seen;
        for (const char* army : {"First", "Second", "Third", "Apart"})
        {
            const std::string path = std::string(army) + "/Clock";
            if (m_Player.Sees(path + "/TimeLabel"))
                seen += std::string(army) +
                        (m_Player.Sees(path + "/CountBadge") ? m_Player.Read(path + "/CountBadge") : "") + " ";
        }
        return seen;
    };
    EXPECT_EQ(clocks(), "First+2 Apart ");
    map->Find("First")->SetPosition({400, 0});
    EXPECT_EQ(clocks(), "First Second+1 Apart ");
    map->Find("Second")->SetPosition({0, 180});
    EXPECT_EQ(clocks(), "First Second+1 Third ");
}
} // namespace
