#pragma once

// Registers a function that is called once, when the game starts and before the first scene. Most of these functions
// add a handler to an event. They are called in no particular order.
//
//     const AtLaunch OPEN_THE_SHOP([] { GL::Inst().OnScreenAsked.Add(OpenShop); });
class AtLaunch
{
public:
    explicit AtLaunch(void (*step)());

    static void RunAll();
};
