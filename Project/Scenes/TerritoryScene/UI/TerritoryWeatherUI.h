#pragma once

#include "Engine/Scene/SceneObject.h"
#include "Project/Data/GLEnum/Quests.h"

// Dresses a town or a shrine for the season of the week, once a visit. Its object's children are the weathers, all
// hidden.
class TerritoryWeatherUI : public Component
{
public:
    // The names of those that a season shows; `roll` is the chance, from 0 to 1.
    static std::vector<std::string_view> WeatherOf(GLEnum::EventSeasonType season, float roll, bool isTestServer);

    // Over a shrine the summer sun shines through the rain, and a test server has the weather of any other.
    bool m_IsShrine = false;

private:
    void OnStart() override;
    Routine StopEffect(float stopTime, Ref<SceneObject> parent);
};
