#pragma once

// Something that a feature does once, as the game starts and before its first scene; mostly it subscribes for the whole
// run. They run in no particular order.
//
//     const AtLaunch OPEN_THE_SHOP([] { GL::Inst().OnScreenAsked.Add(OpenShop); });
class AtLaunch
{
public:
    explicit AtLaunch(void (*step)());

    static void RunAll();
};
