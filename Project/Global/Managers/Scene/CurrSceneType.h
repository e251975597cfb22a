#pragma once

#include "Project/Data/GLEnum/Application.h"

// The type of the current scene. The classes in Project/Data may use this header, but no other header about scenes.
GLEnum::SceneType CurrSceneType();
// Whether the logo or the login scene is open. Nobody is playing there, though the last player's data may still exist.
bool IsAtTheTitle();
