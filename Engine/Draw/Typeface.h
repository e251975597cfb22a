#pragma once

#include "Engine/Core/NamedEnum.h"

// The three faces of the interface. Each falls back to others for the scripts that it lacks.
NAMED_ENUM(Typeface, Sans, Bold, Title);

// Han characters and punctuation are formed differently from country to country.
NAMED_ENUM(FontRegion, Korean, Japanese, SimplifiedChinese, TraditionalChinese);

// Chooses the cut of all three faces; every label follows at once. It starts as Korean, which serves Latin too.
void SetFontRegion(FontRegion region);
FontRegion GetFontRegion();

// Sets titles in the font of this resource, whatever the region. PATH.json names its "Family"; a missing resource
// changes nothing.
void SetTitleFont(std::string_view path);
