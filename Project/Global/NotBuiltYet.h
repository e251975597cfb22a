#pragma once

#include <string_view>

// What a button calls while its screen, named by its class, doesn't exist yet. It tells the player so.
void NotBuiltYet(std::string_view screen);
