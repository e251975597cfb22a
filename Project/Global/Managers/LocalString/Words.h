#pragma once
// Functions that return texts in the player's language.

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
