#include "Engine/Data/BuildSettings.h"

#include "Engine/Core/Log.h"
#include "Engine/Core/Text.h"
#include "Engine/Data/Resources.h"

#include <stdexcept>

BuildSettings::BuildSettings() : BuildSettings(Resources::Read("build.ini").value_or("")) {}

BuildSettings::BuildSettings(std::string_view text)
{
    for (const std::string& line : Text::Split(text, '\n'))
    {
        const size_t sign = line.find('=');
        if (sign != std::string::npos && !Text::Trim(line).starts_with('#'))
            Set(Text::Trim(line.substr(0, sign)), Text::Trim(line.substr(sign + 1)));
    }
}

const std::string& BuildSettings::Get(std::string_view name) const
{
    const auto found = m_Values.find(name);
    if (found == m_Values.end())
        throw std::runtime_error("Resources/build.ini does not set " + std::string(name));
    return found->second;
}

const std::string& BuildSettings::GetSecret(std::string_view name) const
{
    const std::string& secret = Get(name);
    Log::Mask(secret);
    return secret;
}

void BuildSettings::Set(std::string name, std::string value)
{
    m_Values[std::move(name)] = std::move(value);
}
