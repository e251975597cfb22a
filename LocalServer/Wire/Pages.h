// Lists that come page by page.
#pragma once

#include "Engine/Data/Json.h"

#include <span>

namespace LocalServer
{
inline constexpr int64_t ROWS_ON_A_PAGE = 20;

// Empty for a page that is not there.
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

// The rows of the request's "PageIndex" under `listKey`, the count of all under `countKey`, and "CountPerPage".
template <class T, class MakeRow>
void WritePage(Json& reply, const Json& request, std::string_view listKey, std::string_view countKey,
               const std::vector<T>& all, MakeRow makeRow, int64_t size = ROWS_ON_A_PAGE)
{
    reply[listKey] = ListOf(PageOf(all, request.GetLong("PageIndex"), size), makeRow);
    reply[countKey] = all.size();
    reply["CountPerPage"] = size;
}
} // namespace LocalServer
