// The server's own texts: the names of the game's content, and the patterns of mail, chat and history lines. The server
// speaks of one by its format ID, with a list of values for its places. A value is a "quoted text", a quoted server
// time, or the format ID of another text.
#pragma once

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
    // The first text of an ID stays.
    void AddFormatData(FormatData formatData);

    // "" for an unknown ID.
    std::string GetFormatContents(int64_t formatID) const;
    // The text of one value, such as the name of a land.
    std::string GetFormatContents(std::string_view formatValue) const;
    // Fills the text from a list of values with commas between them. When that fails the list itself is the result,
    // and no mark in it acts.
    std::string GetFormatContents(int64_t formatID, std::string_view contents) const;
    // Each filled, one after the other.
    std::string GetFormatContents(const std::vector<std::pair<int64_t, std::string>>& codes) const;

    // How a text wants the time in its place of this number: "{1:ShortDate}".
    static GLEnum::DateFormatUIType GetDateFormatUIType(std::string_view oriString, int num);

private:
    std::string ArgumentText(std::string_view value, std::string_view pattern, int place) const;

    std::unordered_map<int64_t, std::string> m_FormatDataDict;
};
