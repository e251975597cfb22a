#pragma once

// How the game wishes to be shown: App().Single<Display>(). The window reads it in every frame, and tests can too.
struct Display
{
    // Frames a second, without vertical sync.
    int frameRate = 60;
    bool keepsAwake = false;
    // On a phone. A desktop keeps the game in its window, whose size is the player's to choose.
    bool fullScreen = false;
};
