#pragma once

#include "Project/Data/GLEnum/Application.h"

namespace LocalServer
{
class Server;
}

// Launches the game and signs in as a guest on the first server. Skips the logos, the dialogs and the server's notice.
// The game reads its local files instead of downloading asset archives. Returns when the first scene has faded in, and
// throws if none does. From then on the random numbers are the same in every run.
void QuickStart(LocalServer::Server& server);

// Whether a loading cover is shown, or still fading out.
bool HasLoadingCover();

// The current scene if no change of scene is pending and no fade runs, else None.
GLEnum::SceneType SettledScene();
