// Fills the numbered placeholders of a text: Format("{0:N0} / {1}", gold, limit).
//
// A placeholder is "{0}", "{0,width}" (left-aligned if negative), "{0:format}" or both; "{{" and "}}" print a brace.
// Number formats: N0, N1, ... (with grouped thousands), F1, ..., D2, ..., X2 (hexadecimal), ... and patterns such as
// 00, 0.0, 0.## or #,0.#. They print "," and "." on every machine and round halves away from 0. Arguments that are not
// numbers ignore their format.
#pragma once

#include "Engine/Core/AnyValue.h"

#include <initializer_list>
#include <span>
#include <vector>

// Returns nullopt if a brace has no partner, a placeholder has no argument, or a number can't be printed in its format.
std::optional<std::string> TryFormatList(std::string_view pattern, std::span<const AnyValue> arguments);

// If the pattern doesn't fit its arguments, logs a warning and returns the pattern unchanged.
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
