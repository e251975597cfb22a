#pragma once

#include <string_view>

// Converts a country's two-letter code, in capitals, to its numeric ISO 3166 code. The chat server uses the numeric
// codes as the numbers of its country channels.
namespace ISO3166Util
{
// 0 for an unknown country.
int NumericIsoCode(std::string_view countryCode);

inline bool IsVaildCountry(std::string_view countryCode)
{
    return NumericIsoCode(countryCode) != 0;
}
} // namespace ISO3166Util
