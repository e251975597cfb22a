// Fills the numbered places of a text: Format("{0:N0} / {1}", gold, limit).
//
// A place is "{0}", "{0,width}" (negative: flush left), "{0:format}" or both; "{{" and "}}" print a brace.
// Number formats: N0, N1, ... (grouped), F1, ..., D2, ..., X2, ... and pictures such as 00, 0.0, 0.## or #,0.#.
// They print "," and "." on every machine and round halves away from 0. Other arguments ignore a format.
#pragma once

#include "Engine/Core/AnyValue.h"

#include <initializer_list>
#include <span>
#include <vector>

// None when a brace is astray, a place has no argument or a number cannot take its format.
std::optional<std::string> TryFormatList(std::string_view pattern, std::span<const AnyValue> arguments);

// A pattern that does not fit its arguments comes back as it is, with a warning.
std::string FormatList(std::string_view pattern, std::span<const AnyValue> arguments);

template <class... Arguments>
std::optional<std::string> TryFormat(std::string_view pattern, const Arguments&... arguments)
{
    return TryFormatList(pattern, std::initializer_list<AnyValue>{AnyValue(arguments)...});
}

template <class... Arguments>
std::string Format(std::string_view pattern, const Arguments&... arguments)
{
    return FormatList(pattern, std::initializer_list<AnyValue>{AnyValue(arguments)...});
}
