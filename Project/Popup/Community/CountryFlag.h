#pragma once

#include <string_view>

class View;

// On a sprite of the flags' atlas, by a country's two letters. False, and hidden, when there is no such flag.
bool ShowCountryFlag(const View& sprite, std::string_view country);
