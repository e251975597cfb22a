#pragma once

#include "Project/Scenes/MainUI/MainUIPart.h"

// A name in the middle of the map that fades in, stays a moment and fades out; a second line may follow it.
class MainTitleUI : public MainUIPart
{
public:
    // An empty title changes nothing.
    void ShowTitle(const std::string& title);
    void ShowTitle(const std::string& title, const std::string& taxValue);
    void DestroyTitle();
    void DestroySubTitle();
};
