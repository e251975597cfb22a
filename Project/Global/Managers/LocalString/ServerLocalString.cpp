#include "Project/Global/Managers/LocalString/ServerLocalString.h"

#include "Engine/Core/Format.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Text.h"
#include "Engine/Data/Xml.h"
#include "Project/Data/GLEnum/PopupType.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Global/Managers/LocalString/LanguageFile.h"

#include <stdexcept>

using namespace LanguageFile;

namespace
{
constexpr char PARSE_ERROR[] = "ServerLocalString::ParseXMLData Error resources parsing";

struct BrokenFile : std::runtime_error
{
    using runtime_error::runtime_error;
};

const XmlNode& FindSection(const XmlNode& root, Section section)
{
    for (const XmlNode* data : root.Elements())
        if (data->name == XML_DATA && data->Attribute(XML_ATTR_NAME) == section.name &&
            data->Attribute(XML_ATTR_TYPE) == section.type)
            return *data;
    throw BrokenFile(Format("the section {0} is missing", section.name));
}

std::vector<const XmlNode*> EntriesOf(const XmlNode& parent)
{
    for (const XmlNode& child : parent.children)
        if (child.kind != XmlNode::Kind::Element && (child.kind != XmlNode::Kind::Text || Text::Trim(child.text) != ""))
            throw BrokenFile(Format("a <{0}> holds something that is no element", parent.name));
    return parent.Elements();
}

// Returns the key whose name is the entry's tag. `ValueOf` alone would also accept a number, such as "3".
template <class Key>
std::optional<Key> KeyOf(const XmlNode& entry, std::string_view reader)
{
    const std::string tag = entry.Attribute(XML_ATTR_TAG);
    const std::optional<Key> key = ValueOf<Key>(tag);
    if (key && IsMember(*key) && NameOf(*key) == tag)
        return key;
    Log::Warning(Format("ServerLocalString::{0} Tag Not defined : {1}", reader, tag));
    return std::nullopt;
}

template <class Key, class Value>
void AddOnce(std::unordered_map<Key, Value>& table, Key key, Value value)
{
    if (!table.emplace(key, std::move(value)).second)
        throw BrokenFile(Format("the tag {0} stands twice", key));
}

template <class Key>
void SetSimpleLocalString(LocalStringBase::Texts<Key>& texts, const XmlNode& section)
{
    for (const XmlNode* entry : EntriesOf(section))
        if (const std::optional<Key> key = KeyOf<Key>(*entry, "SetSimpleLocalString"))
            AddOnce(texts, *key, entry->InnerText());
}

LocalStringBase::Texts<int> TabsOf(const XmlNode& group)
{
    LocalStringBase::Texts<int> tabs;
    for (const XmlNode* entry : EntriesOf(group))
        AddOnce(tabs, Text::ParseInt(entry->Attribute(XML_ATTR_TAG)).value_or(0), entry->InnerText());
    return tabs;
}

void SetMultiLocalString(LocalStringBase::TabTexts& texts, const XmlNode& section)
{
    for (const XmlNode* group : EntriesOf(section))
        if (const auto popup = KeyOf<GLEnum::PopupType>(*group, "SetMultiLocalString"))
            AddOnce(texts, *popup, TabsOf(*group));
}
} // namespace

std::unique_ptr<ServerLocalString> ServerLocalString::ParseXMLData(std::string_view xml)
try
{
    std::string problem;
    const std::optional<XmlNode> root = XmlNode::Parse(xml, &problem);
    if (!root)
        throw BrokenFile(problem);
    if (root->name != XML_ROOT)
    {
        Log::Warning(PARSE_ERROR);
        return nullptr;
    }
    auto table = std::make_unique<ServerLocalString>();
    SetSimpleLocalString(table->m_KingdomActionNameDict, FindSection(*root, MARCH_NAMES));
    SetSimpleLocalString(table->m_PopupTitleDict, FindSection(*root, TITLES));
    SetMultiLocalString(table->m_PopupTabTitleDict, FindSection(*root, TABS));
    SetMultiLocalString(table->m_PopupTipStringDict, FindSection(*root, TIPS));
    SetSimpleLocalString(table->m_ButtonStringDict, FindSection(*root, CAPTIONS));
    SetSimpleLocalString(table->m_MessageStringDict, FindSection(*root, MESSAGES));
    return table;
}
catch (const BrokenFile& broken)
{
    Log::Warning(Format("{0} : {1}", PARSE_ERROR, broken.what()));
    return nullptr;
}
