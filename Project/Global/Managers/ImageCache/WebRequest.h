#pragma once

#include "Engine/Core/Handler.h"
#include "Engine/Core/Ptr.h"

class Texture;

// Downloads pictures, without caching them.
struct WebRequest
{
    // Receives the address, and the picture or null.
    using CallBack = Handler<const std::string&, const MutablePtr<Texture>&>;

    static void GetWebImage(CallBack callBack, const std::string& imageURL);
};
