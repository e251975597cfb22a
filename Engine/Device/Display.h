#pragma once

// The game's display settings. The window reads them from App().Single<Display>() in every frame.
struct Display
{
    // Frames a second. Vertical sync is not used.
    int frameRate = 60;
    bool keepsAwake = false;
    // Has an effect only on a phone. On a desktop the game stays in a window, which the player can resize.
    bool fullScreen = false;
};
