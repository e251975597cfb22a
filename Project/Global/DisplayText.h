#pragma once

#include <string>

namespace GLEnum
{
enum class ButtonStringType : int;
enum class MessageStringType : int;
} // namespace GLEnum

// Short names for the two kinds of text ID in GLEnum/StringIDs.h: a Caption is a short text, a Message a sentence.
using Caption = GLEnum::ButtonStringType;
using Message = GLEnum::MessageStringType;

// A text for the player. It's constructed from a string, or from the ID of a text in the current language.
struct DisplayText : std::string
{
    DisplayText() = default;
    DisplayText(const char* text) : std::string(text) {}
    DisplayText(std::string text) : std::string(std::move(text)) {}
    DisplayText(Message id);
    DisplayText(Caption id);
};
