#include "Engine/Scene/Theme.h"

#include "Engine/Core/Log.h"
#include "Engine/Data/Resources.h"
#include "Engine/Data/Xml.h"
#include "Engine/Scene/Application.h"

#include <iterator>
#include <sstream>

Theme::Theme()
{
    const std::optional<XmlNode> theme = XmlNode::Parse(Resources::Read("Theme.xml").value_or(""));
    if (!theme)
    {
        Log::Error("Theme.xml can't be read");
        return;
    }
    for (const XmlNode* entry : theme->Elements())
    {
        const std::string name = entry->Attribute("name");
        if (m_Styles.contains(name) && entry->name == "style")
            Log::Error("Theme.xml: there are two styles \"" + name + "\"");
        else if (entry->name == "style")
        {
            Attributes style("Theme.xml, style " + name);
            for (const auto& [key, value] : entry->attributes)
                if (key != "name")
                    style.Set(key, value);
            Apply(style);
            m_Styles.emplace(name, std::move(style));
        }
        else if (const std::optional<Color> color = FindColor(entry->Attribute("value")))
            m_Colors.emplace(name, *color);
        else
            Log::Error("Theme.xml: \"" + name + "\" is neither a style nor a colour");
    }
}

const Theme& Theme::Current()
{
    return App().Single<Theme>();
}

const Attributes& Theme::Style(std::string_view name) const
{
    static const Attributes NONE;
    const auto found = m_Styles.find(name);
    if (found != m_Styles.end())
        return found->second;
    Log::Error("the theme has no style \"" + std::string(name) + "\"");
    return NONE;
}

void Theme::Apply(Attributes& attributes) const
{
    std::istringstream list(attributes.Text("style"));
    const std::vector<std::string> names(std::istream_iterator<std::string>(list), {});
    for (auto name = names.rbegin(); name != names.rend(); ++name)
        attributes.Inherit(Style(*name));
}

std::optional<Color> Theme::FindColor(std::string_view name) const
{
    const auto found = m_Colors.find(name);
    return found != m_Colors.end() ? found->second : Color::Parse(name);
}
