#pragma once

#include <string>

namespace GLEnum
{
enum class ButtonStringType : int;
enum class MessageStringType : int;
} // namespace GLEnum

// A short text, and a sentence: what the two kinds of GLEnum/StringIDs.h are called everywhere.
using Caption = GLEnum::ButtonStringType;
using Message = GLEnum::MessageStringType;

// A title, text or caption, as the dialogs and toasts of GL take it: the words themselves, or an ID that is looked up
// in the current language at the call.
struct DisplayText : std::string
{
    DisplayText() = default;
    DisplayText(const char* text) : std::string(text) {}
    DisplayText(std::string text) : std::string(std::move(text)) {}
    DisplayText(Message id);
    DisplayText(Caption id);
};
