#pragma once

#include "Engine/Scene/SceneObject.h"

// Writes the title of a "Popup/Common/TitlePlaque". The plaque grows to the right with it, up to that width; then the
// title is set smaller.
void SetPlaqueTitle(SceneObject& titleUI, std::string_view title, float maxWidth);
