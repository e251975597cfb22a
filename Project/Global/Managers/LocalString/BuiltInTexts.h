// The built-in texts. Each text is one row, with its five languages side by side. The rows are in Texts/.
#pragma once

#include "Engine/Device/SystemLanguage.h"
#include "Project/Data/GLEnum/Lands.h"
#include "Project/Data/GLEnum/PopupType.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Global/DisplayText.h"

#include <array>
#include <span>

namespace BuiltInTexts
{
// The built-in languages, in the order of a row's columns.
inline constexpr std::array SUPPORT_LANGUAGE = {SystemLanguage::Korean, SystemLanguage::English,
                                                SystemLanguage::Japanese, SystemLanguage::French,
                                                SystemLanguage::Spanish};

// The language itself if it's built in, otherwise English.
SystemLanguage LanguageFor(SystemLanguage language);
size_t ColumnFor(SystemLanguage language);

// Without these constructors, the compiler would never notice that a row lacks a language.
template <class Key>
struct Row
{
    using Text = const char*;

    constexpr Row(Key key, Text ko, Text en, Text ja, Text fr, Text es) : Row(key, 0, ko, en, ja, fr, es) {}
    constexpr Row(Key key, int tab, Text ko, Text en, Text ja, Text fr, Text es)
        : key(key), tab(tab), texts{ko, en, ja, fr, es}
    {
    }
    // Without this, the 0 of a first tab would count as a text, since it converts to a null pointer.
    Row(Key key, int tab, auto... tooFewTexts) = delete;

    Key key;
    // The index of the tab, for tab titles and tips.
    int tab;
    std::array<Text, SUPPORT_LANGUAGE.size()> texts;
};

// Each list is sorted by its keys, then by tabs.
std::span<const Row<GLEnum::KingdomActionType>> MarchNames();
std::span<const Row<GLEnum::PopupType>> Titles();
std::span<const Row<GLEnum::PopupType>> Tabs();
std::span<const Row<GLEnum::PopupType>> Tips();
std::span<const Row<Caption>> Captions();
std::span<const Row<Message>> Messages();
} // namespace BuiltInTexts
