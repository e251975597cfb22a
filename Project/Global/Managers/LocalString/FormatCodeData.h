// Texts from the server: the names of the game's content, and the patterns of mail, chat and history lines. The server
// refers to a text by its format ID, and sends a list of values for the text's placeholders. Each value is a text in
// quotes, a server time in quotes, or the format ID of another text.
#pragma once

#include "Engine/Draw/Marks.h"
#include "Project/Data/GLEnum/Application.h"

#include <cstdint>
#include <string>
#include <string_view>
#include <unordered_map>
#include <utility>
#include <vector>

struct FormatData
{
    static constexpr int64_t DEF_FMID = -1;

    int64_t FormatID = DEF_FMID;
    std::string Contents;
};

class FormatCodeData
{
public:
    // If an ID is added twice, the first text stays.
    void AddFormatData(FormatData formatData);

    // "" for an unknown ID.
    std::string GetFormatContents(int64_t formatID) const;
    // The text for `formatValue`, which is either a text in quotes or the format ID of a text.
    std::string GetFormatContents(std::string_view formatValue) const;
    // Fills the text's placeholders with the values in `contents`, a comma-separated list. If that fails, returns
    // `contents` with its markup disabled. If `formatID` is 0 or less, `contents` is already the text. `escape` is for
    // the values in quotes: `LiteralLines` if a player's letter may be among them, and not just names.
    std::string GetFormatContents(int64_t formatID, std::string_view contents, Escape escape = Literal) const;
    // Each pair has the format ID of a text and the values for its placeholders. Returns all filled texts as one text.
    std::string GetFormatContents(const std::vector<std::pair<int64_t, std::string>>& codes) const;

    // Returns the date format of the placeholder number `num`, for example `ShortDate` for "{1:ShortDate}".
    static GLEnum::DateFormatUIType GetDateFormatUIType(std::string_view oriString, int num);

private:
    std::string ArgumentText(std::string_view value, std::string_view pattern, int place, Escape escape) const;

    std::unordered_map<int64_t, std::string> m_FormatDataDict;
};
