#pragma once

#include "Project/Effect/Common/ToastBase.h"

// The toast of GL::ShowInstantMessage, a little above the middle of the screen. A newer one replaces it.
class InstantMessageEffect : public ToastBase
{
public:
    static constexpr float MESSAGE_YPOS = 100;

private:
    void OnCreate() override;
};
