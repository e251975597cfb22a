#pragma once

#include "Project/Data/GLEnum/Application.h"

// Where the player is: all that a model may know of the scenes.
GLEnum::SceneType CurrSceneType();
// Nobody plays there, though the last lord may still be known.
bool IsAtTheTitle();
