#pragma once

#include <string_view>

class View;

// Shows the flag of a country, given by its two-letter code. `sprite` must use the atlas of the flags. If there is no
// such flag, hides the sprite and returns false.
bool ShowCountryFlag(const View& sprite, std::string_view country);
