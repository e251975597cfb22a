#pragma once

#include "Engine/Scene/SceneObject.h"
#include "Project/Data/GLEnum/Quests.h"

// Shows the weather of the current season over a town or a shrine. Its object has a hidden child for each kind of
// weather.
class TerritoryWeatherUI : public Component
{
public:
    // The names of the kinds of weather that a season shows; `roll` is a random number from 0 to 1.
    static std::vector<std::string_view> WeatherOf(GLEnum::EventSeasonType season, float roll, bool isTestServer);

    // Set this for a shrine, whose weather differs a little from a town's.
    bool m_IsShrine = false;

private:
    void OnStart() override;
    Routine StopEffect(float stopTime, Ref<SceneObject> parent);
};
