// Lists that the client requests page by page.
#pragma once

#include "Engine/Data/Json.h"

#include <span>

namespace LocalServer
{
inline constexpr int64_t ROWS_ON_A_PAGE = 20;

// The part of `all` that is on this page. The first page is 0. Empty if there is no such page.
template <class T>
std::span<const T> PageOf(const std::vector<T>& all, int64_t page, int64_t size = ROWS_ON_A_PAGE)
{
    if (page < 0 || size < 1 || page > std::ssize(all) / size)
        return {};
    return std::span(all).subspan(page * size).first(std::min(size, std::ssize(all) - page * size));
}

template <class Range, class MakeRow>
Json ListOf(const Range& records, MakeRow makeRow)
{
    Json list = Json::List();
    for (const auto& record : records)
        list.Add(makeRow(record));
    return list;
}

// Writes the requested page of the list under `listKey`, and the length of the whole list under `countKey`.
template <class T, class MakeRow>
void WritePage(Json& reply, const Json& request, std::string_view listKey, std::string_view countKey,
               const std::vector<T>& all, MakeRow makeRow, int64_t size = ROWS_ON_A_PAGE)
{
    reply[listKey] = ListOf(PageOf(all, request.GetLong("PageIndex"), size), makeRow);
    reply[countKey] = all.size();
    reply["CountPerPage"] = size;
}
} // namespace LocalServer
