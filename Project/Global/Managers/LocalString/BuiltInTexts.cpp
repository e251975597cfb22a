/*
 * Hands out the tables of built-in texts and finds a language's column in their rows. Each table
 * is a static array whose rows are pasted in by the preprocessor, and its function returns a view
 * of it without copying. ColumnFor gives the index into a row's texts.
 */
#include "Project/Global/Managers/LocalString/BuiltInTexts.h"

#include <algorithm>

namespace BuiltInTexts
{
SystemLanguage LanguageFor(SystemLanguage language)
{
    return std::ranges::count(SUPPORT_LANGUAGE, language) > 0 ? language : SystemLanguage::English;
}

size_t ColumnFor(SystemLanguage language)
{
    // LanguageFor makes sure that find succeeds. Japanese gives 2, and a language outside the list
    // gives 1, the column of English.
    return size_t(std::ranges::find(SUPPORT_LANGUAGE, LanguageFor(language)) - SUPPORT_LANGUAGE.begin());
}

std::span<const Row<GLEnum::KingdomActionType>> MarchNames()
{
    using enum GLEnum::KingdomActionType;
    // It has to be static, since the returned span points into it after the function has ended.
    static constexpr Row<GLEnum::KingdomActionType> ROWS[] = {
#include "Texts/MarchNames.inc"
    };
    return ROWS;
}

std::span<const Row<GLEnum::PopupType>> Titles()
{
    using enum GLEnum::PopupType;
    static constexpr Row<GLEnum::PopupType> ROWS[] = {
#include "Texts/Titles.inc"
    };
    return ROWS;
}

std::span<const Row<GLEnum::PopupType>> Tabs()
{
    using enum GLEnum::PopupType;
    static constexpr Row<GLEnum::PopupType> ROWS[] = {
#include "Texts/Tabs.inc"
    };
    return ROWS;
}

std::span<const Row<GLEnum::PopupType>> Tips()
{
    using enum GLEnum::PopupType;
    static constexpr Row<GLEnum::PopupType> ROWS[] = {
#include "Texts/Tips.inc"
    };
    return ROWS;
}

std::span<const Row<Caption>> Captions()
{
    using enum Caption;
    // The rows keep the order of the includes, so the parts have to follow each other in key
    // order.
    static constexpr Row<Caption> ROWS[] = {
#include "Texts/Captions.0000.inc"
#include "Texts/Captions.0610.inc"
    };
    return ROWS;
}

std::span<const Row<Message>> Messages()
{
    using enum Message;
    static constexpr Row<Message> ROWS[] = {
#include "Texts/Messages.0000.inc"
#include "Texts/Messages.0312.inc"
#include "Texts/Messages.0600.inc"
#include "Texts/Messages.0889.inc"
#include "Texts/Messages.1223.inc"
    };
    return ROWS;
}
} // namespace BuiltInTexts
