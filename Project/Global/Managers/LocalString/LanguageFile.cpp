#include "Project/Global/Managers/LocalString/LanguageFile.h"

#include "Engine/Data/Xml.h"
#include "Project/Global/Managers/LocalString/BuiltInTexts.h"

#include <utility>

namespace LanguageFile
{
namespace
{
void AddTagged(XmlNode& parent, const char* element, std::string tag, std::string text = {})
{
    parent.children.push_back(XmlNode::Element(element, std::move(text)));
    parent.children.back().SetAttribute(XML_ATTR_TAG, std::move(tag));
}

XmlNode& AddSection(XmlNode& root, Section section)
{
    XmlNode& data = root.children.emplace_back(XmlNode::Element(XML_DATA));
    data.SetAttribute(XML_ATTR_NAME, section.name);
    data.SetAttribute(XML_ATTR_TYPE, section.type);
    return data;
}

template <class Key>
void AddEntries(XmlNode& data, std::span<const BuiltInTexts::Row<Key>> rows, size_t column)
{
    for (const auto& row : rows)
        AddTagged(data, XML_STRING, NameOf(row.key), row.texts[column]);
}

void AddGroups(XmlNode& data, std::span<const BuiltInTexts::Row<GLEnum::PopupType>> rows, size_t column)
{
    auto popup = GLEnum::PopupType::None;
    for (const auto& row : rows)
    {
        if (std::exchange(popup, row.key) != row.key)
            AddTagged(data, XML_TARGET, NameOf(popup));
        AddTagged(data.children.back(), XML_STRING, std::to_string(row.tab), row.texts[column]);
    }
}
} // namespace

std::string Print(SystemLanguage language)
{
    const size_t column = BuiltInTexts::ColumnFor(language);
    XmlNode root = XmlNode::Element(XML_ROOT);
    AddEntries(AddSection(root, MARCH_NAMES), BuiltInTexts::MarchNames(), column);
    AddEntries(AddSection(root, TITLES), BuiltInTexts::Titles(), column);
    AddGroups(AddSection(root, TABS), BuiltInTexts::Tabs(), column);
    AddGroups(AddSection(root, TIPS), BuiltInTexts::Tips(), column);
    AddEntries(AddSection(root, CAPTIONS), BuiltInTexts::Captions(), column);
    AddEntries(AddSection(root, MESSAGES), BuiltInTexts::Messages(), column);
    return root.Print();
}
} // namespace LanguageFile
