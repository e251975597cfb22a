#pragma once

#include "Engine/Scene/SceneObject.h"

// Sets the title of a "Popup/Common/TitlePlaque". For a long title the plaque becomes wider, up to `maxWidth`. A title
// that is still too long is written smaller.
void SetPlaqueTitle(SceneObject& titleUI, std::string_view title, float maxWidth);
