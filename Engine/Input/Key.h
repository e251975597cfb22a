#pragma once

#include "Engine/Core/NamedEnum.h"

// The keys that mean something to the game or to a text field. On a keyboard, Escape is the back key.
NAMED_ENUM(Key, Back, Menu, Return, Backspace, Delete, Left, Right, Home, End, Tab);
