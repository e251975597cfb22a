#include "Project/Global/Managers/LocalString/StringUtil.h"

#include "Engine/Core/Text.h"
#include "Engine/Data/Ciphers.h"
#include "Engine/Interface/Label.h"
#include "Project/Global/Managers/LocalString/Words.h"

#include <algorithm>
#include <stdexcept>

namespace StringUtil
{
namespace
{
template <class Number>
std::string JoinNumbers(const std::vector<Number>& numbers)
{
    std::vector<std::string> texts;
    for (const Number number : numbers)
        texts.push_back(std::to_string(number));
    return arrayToString(texts);
}

size_t LengthOfWord(std::u32string_view text)
{
    return size_t(std::ranges::find_if_not(text, Text::IsWordCharacter) - text.begin());
}

bool BeginsWithDomain(std::u32string_view text)
{
    while (const size_t word = LengthOfWord(text))
    {
        text.remove_prefix(word);
        const bool isDot = text.starts_with(U'.');
        text.remove_prefix(isDot ? 1 : std::min(text.find_first_not_of(U'-'), text.size()));
        if (isDot && LengthOfWord(text) >= 2)
            return true;
    }
    return false;
}

bool IsNameCharacter(char32_t c)
{
    return Text::IsAsciiLetter(c) || Text::IsAsciiDigit(c) || Text::IsHangul(c) || Text::IsKana(c) || Text::IsHan(c);
}
} // namespace

std::string GetTitleWithValue(const AnyValue& title, const AnyValue& value, Caption formatType)
{
    const LocalStringManager& strings = LocalStringMgr();
    // If `value` is a Caption or a Message, it is shown only if `title` is one too.
    const bool titleIsKey = title.GetKind() == AnyValue::Kind::Enum;
    const std::string valueText = value.IsText() || titleIsKey ? strings.TextOf(value).value_or("") : "";
    return strings.GetButtonString(formatType, strings.TextOf(title).value_or(""), valueText);
}

std::vector<std::string> stringToArray(std::string_view str)
{
    return Text::Split(str, ',');
}

std::string arrayToString(const std::vector<int>& intArray)
{
    return JoinNumbers(intArray);
}

std::string arrayToString(const std::vector<int64_t>& intArray)
{
    return JoinNumbers(intArray);
}

std::string arrayToString(const std::vector<std::string>& stringArray)
{
    return Text::Join(stringArray, ",");
}

std::vector<std::string> CommaStringSplit(std::string_view str)
{
    std::vector<std::string> parts(1);
    auto quotesAhead = std::ranges::count(str, '"');
    for (const char c : str)
    {
        quotesAhead -= c == '"';
        if (c == ',' && quotesAhead % 2 == 0)
            parts.emplace_back();
        else
            parts.back() += c;
    }
    return parts;
}

std::string GetPartString(std::string_view text, std::string_view startWord, std::string_view endWord)
{
    const size_t start = text.find(startWord);
    if (start == std::string_view::npos)
        return {};
    text.remove_prefix(start + startWord.size());
    const size_t end = text.find(endWord);
    return end == std::string_view::npos ? std::string() : std::string(text.substr(0, end));
}

void SetCroppedString(Label& label, std::string_view source)
{
    // More letters than any line can show. Without this limit, a chat line of 50,000 letters would take 17 seconds.
    constexpr size_t MOST_LETTERS = 1000;
    label.SetText(source);
    for (std::u32string rest = Text::Decode(source).substr(0, MOST_LETTERS); label.IsCut() && !rest.empty();)
    {
        rest.pop_back();
        label.SetText(Text::Encode(rest) + "..");
    }
}

std::string GetBase64EncodedString(std::string_view plainText)
{
    return Ciphers::ToBase64(plainText);
}

std::string GetBase64DecodedString(std::string_view encodedText)
{
    if (std::optional<Bytes> bytes = Ciphers::FromBase64(encodedText))
        return std::move(*bytes);
    throw std::invalid_argument("the text is no Base64");
}

std::string GetMailCheckRegexPattern()
{
    return R"(\w+@(\w+(\.|-+))*\w+\.\w{2,3})";
}

bool ContainsMailAddress(std::string_view text)
{
    const std::u32string decoded = Text::Decode(text);
    const std::u32string_view characters = decoded;
    for (size_t i = 1; i < characters.size(); ++i)
        if (characters[i] == U'@' && Text::IsWordCharacter(characters[i - 1]) &&
            BeginsWithDomain(characters.substr(i + 1)))
            return true;
    return false;
}

bool InputStringValidate(std::string_view inputText)
{
    return !inputText.empty() && std::ranges::all_of(Text::Decode(inputText), IsNameCharacter);
}

std::string GetNewNameTip(const std::string& title, int minCharCount, int maxCharCount)
{
    return Words(Message::InputCharLengthMessage, title, minCharCount, maxCharCount) + '\n' +
           Words(Message::InputNameLettersMessage);
}

bool HasForbiddenWord(const std::string& text, const std::string& words)
{
    const std::string lowerText = Text::ToLower(text);
    return std::ranges::any_of(
        Text::Split(words, ','), [&](const std::string& word)
        { return !word.empty() && (Text::Contains(text, word) || Text::Contains(lowerText, word)); });
}
} // namespace StringUtil
