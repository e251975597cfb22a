#pragma once

#include "Engine/Core/Handler.h"
#include "Engine/Core/Ptr.h"

class Texture;

// Downloads pictures, and keeps none.
struct WebRequest
{
    // Gets the address, and the picture or none.
    using CallBack = Handler<const std::string&, const MutablePtr<Texture>&>;

    static void GetWebImage(CallBack callBack, const std::string& imageURL);
};
