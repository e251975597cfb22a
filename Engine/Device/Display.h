#pragma once

// The display settings that the game asks for: App().Single<Display>(). The window applies them in every frame.
struct Display
{
    // Frames a second. Vertical sync is not used.
    int frameRate = 60;
    bool keepsAwake = false;
    // Has an effect only on a phone. On a desktop the game stays in a window, which the player can resize.
    bool fullScreen = false;
};
