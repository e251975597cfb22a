#pragma once

#include "Engine/Scene/Component.h"

// Starts the game, and from then on watches the back key.
class GameStarter : public Component
{
public:
    // The one call that starts the game in a fresh application: it begins with the next frame.
    static void Launch();

private:
    void OnStart() override;
    void OnUpdate() override;

    void CheckEscapeKey();
    void QuitGameCallBack(bool quit);
};
