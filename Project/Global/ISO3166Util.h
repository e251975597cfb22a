#pragma once

#include <string_view>

// Countries by their two capital letters. The chat server keys its country channels by their numbers.
namespace ISO3166Util
{
// 0 for an unknown one.
int NumericIsoCode(std::string_view countryCode);

inline bool IsVaildCountry(std::string_view countryCode)
{
    return NumericIsoCode(countryCode) != 0;
}
} // namespace ISO3166Util
