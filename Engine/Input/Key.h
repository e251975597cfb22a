#pragma once

#include "Engine/Core/NamedEnum.h"

// The keys that mean something to the game or to a text field. On a keyboard, Escape is the back key. Home and End lead
// to the ends of a line. With Ctrl they are Top and Bottom, which lead to the ends of the text.
NAMED_ENUM(Key, Back, Menu, Return, Backspace, Delete, Left, Right, Up, Down, Home, End, Top, Bottom, Tab);
