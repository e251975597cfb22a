#include "Project/Scenes/TerritoryScene/UI/TerritoryWeatherUI.h"

#include "Engine/Core/Random.h"
#include "Engine/Interface/Particles.h"
#include "Engine/Scene/Application.h"
#include "Project/Data/DM.h"
#include "Project/Data/Event/EventData.h"
#include "Project/Global/GL.h"

namespace
{
constexpr float GODRAY_SECONDS = 10;
constexpr float BONUS_SECONDS = 20;
} // namespace

std::vector<std::string_view> TerritoryWeatherUI::WeatherOf(GLEnum::EventSeasonType season, float roll,
                                                            bool isTestServer)
{
    using enum GLEnum::EventSeasonType;
    using Names = std::vector<std::string_view>;
    switch (season)
    {
    case Spring: return roll <= 0.1f ? Names{"TerritoryRain"} : Names{};
    case Summer:
        return {"TerritoryGodray", "TerritoryGodray2",
                roll <= (isTestServer ? 0 : 0.3f) ? "TerritoryRain" : "TerritoryFlare"};
    case Fall: return {"TerritoryLeaf"};
    case Winter: return isTestServer || roll <= 0.3f ? Names{"TerritorySnow"} : Names{};
    case Bonus: return {"TerritoryBonus"};
    }
    return {};
}

void TerritoryWeatherUI::OnStart()
{
    const Ptr<EventData>& events = DM::Inst().EventData();
    const auto season = events ? events->GetActiveWeeklyEventSeasonType() : GLEnum::EventSeasonType::Spring;
    const float roll = App().Single<Random>().Range(0.f, 1.f);
    if (m_IsShrine && season == GLEnum::EventSeasonType::Summer)
        Node().Find("TerritoryFlare")->SetActive(true);
    for (const std::string_view name : WeatherOf(season, roll, !m_IsShrine && GL::IsTestServer()))
    {
        const Ref<SceneObject> weather = Node().Find(name);
        weather->SetActive(true);
        if (name.starts_with("TerritoryGodray"))
            StartRoutine(StopEffect(GODRAY_SECONDS, weather));
        else if (name == "TerritoryBonus")
            StartRoutine(StopEffect(BONUS_SECONDS, weather));
    }
}

Routine TerritoryWeatherUI::StopEffect(float stopTime, Ref<SceneObject> parent)
{
    co_await Seconds(stopTime);
    Particles::EndLoops(*parent);
}
