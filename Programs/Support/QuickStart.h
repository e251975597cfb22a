#pragma once

#include "Project/Data/GLEnum/Application.h"

namespace LocalServer
{
class Server;
}

// Launches the game and takes the real way in, as a guest of the first server who is asked nothing: no logos, no
// notice, and the archives are read where they lie. It returns when the first scene has faded in, and throws if none
// does. From then on chance takes the same course in every run.
void QuickStart(LocalServer::Server& server);

// Whether a loading cover is up, or still leaving.
bool HasLoadingCover();

// The current scene, once no switch is pending and no fade runs; else None.
GLEnum::SceneType SettledScene();
