#pragma once
// The short ways to a text, for whoever fills a screen.

#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Global/Managers/LocalString/LocalStringManager.h"

template <class... Args>
std::string Words(Caption text, const Args&... args)
{
    return LocalStringMgr().GetButtonString(text, args...);
}
template <class... Args>
std::string Words(Message text, const Args&... args)
{
    return LocalStringMgr().GetMessageString(text, args...);
}

// The title, and the value in the highlight colour.
std::string Titled(Caption title, const std::string& value);
std::string Titled(Caption title, int64_t count, int64_t countMax);
