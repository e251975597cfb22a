#pragma once

#include "Engine/Scene/Component.h"

// Starts the game, and from then on watches the back key.
class GameStarter : public Component
{
public:
    // Starts the game in the next frame. Call it once, in an application that has just been created.
    static void Launch();

private:
    void OnStart() override;
    void OnUpdate() override;

    void CheckEscapeKey();
    void QuitGameCallBack(bool quit);
};
