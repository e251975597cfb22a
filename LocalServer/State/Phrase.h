#pragma once

#include "LocalServer/State/Record.h"

namespace LocalServer
{
// A text that the client puts together in its own language: a format, and its arguments between commas. With format 0
// the value is the text itself. Realm/Wording.h makes them.
struct Phrase
{
    int64_t FormatID = 0;
    std::string Value;
    RECORD(Phrase, FormatID, Value)
};
} // namespace LocalServer
