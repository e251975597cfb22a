#pragma once

#include "LocalServer/State/Record.h"

namespace LocalServer
{
// A text that the client composes in its own language: the ID of a format, and the arguments that go into it, separated
// by commas. With format 0, `Value` is the text itself. `Say` in Realm/Wording.h makes phrases.
struct Phrase
{
    int64_t FormatID = 0;
    std::string Value;
    RECORD(Phrase, FormatID, Value)
};
} // namespace LocalServer
