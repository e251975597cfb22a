#pragma once

#include "Engine/Scene/SceneObject.h"

// Sets the title of a "Popup/Common/TitlePlaque". The plaque becomes as wide as the title needs, but no wider than
// `maxWidth`. A longer title is written smaller.
void SetPlaqueTitle(SceneObject& titleUI, std::string_view title, float maxWidth);
