#include "Project/Data/GLConst.h"

#include "Engine/Core/Sort.h"
#include "Engine/Core/Text.h"
#include "Engine/Data/BuildSettings.h"
#include "Engine/Device/DeviceFacts.h"
#include "Engine/Scene/Application.h"

namespace
{
std::vector<int64_t> NumbersOf(std::string_view version)
{
    std::vector<int64_t> numbers;
    version.remove_prefix(std::min(version.find_first_of("0123456789"), version.size()));
    for (const std::string& part : Text::Split(version, '.'))
        numbers.push_back(Text::ParseLong(part.substr(0, part.find_first_not_of("0123456789"))).value_or(0));
    while (!numbers.empty() && numbers.back() == 0)
        numbers.pop_back();
    return numbers;
}
} // namespace

std::string GLConst::PackageIdentifier()
{
    const std::string& given = App().Device().packageName;
    return given.empty() ? App().Single<BuildSettings>().Get("PackageIdentifier") : given;
}

int GLConst::CompareVersions(std::string_view a, std::string_view b)
{
    return Compare(NumbersOf(a), NumbersOf(b));
}
