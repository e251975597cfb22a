#pragma once

#include "Engine/Core/NamedEnum.h"

// The three typefaces of the interface. Each uses other fonts for the scripts that it lacks.
NAMED_ENUM(Typeface, Sans, Bold, Title);

// Han characters and punctuation are formed differently from country to country.
NAMED_ENUM(FontRegion, Korean, Japanese, SimplifiedChinese, TraditionalChinese);

// Chooses the regional variant of all three typefaces; all labels change at once. The default is Korean, whose fonts
// also have Latin letters.
void SetFontRegion(FontRegion region);
FontRegion GetFontRegion();

// Uses another font for titles, in every region. The resource file `path` + ".json" contains the font's name as
// "Family".
void SetTitleFont(std::string_view path);
