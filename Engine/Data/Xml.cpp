#include "Engine/Data/Xml.h"

#include <algorithm>
#include <pugixml.hpp>
#include <sstream>

namespace
{
// A limit, since documents also come from servers: a deeply nested one could overflow the stack.
constexpr int DEEPEST = 200;

bool Read(pugi::xml_node source, XmlNode& node, int depth)
{
    node.kind = source.type() == pugi::node_element   ? XmlNode::Kind::Element
                : source.type() == pugi::node_comment ? XmlNode::Kind::Comment
                : source.type() == pugi::node_pi      ? XmlNode::Kind::Instruction
                                                      : XmlNode::Kind::Text;
    node.name = source.name();
    node.text = source.value();
    for (const pugi::xml_attribute attribute : source.attributes())
        node.attributes.emplace_back(attribute.name(), attribute.value());
    for (const pugi::xml_node child : source.children())
        if (depth == DEEPEST || !Read(child, node.children.emplace_back(), depth + 1))
            return false;
    return true;
}

void Write(const XmlNode& node, pugi::xml_node parent)
{
    static constexpr pugi::xml_node_type TYPES[] = {pugi::node_element, pugi::node_pcdata, pugi::node_comment,
                                                    pugi::node_pi};
    pugi::xml_node target = parent.append_child(TYPES[static_cast<int>(node.kind)]);
    target.set_name(node.name.c_str());
    target.set_value(node.text.c_str());
    for (const auto& [name, value] : node.attributes)
        target.append_attribute(name.c_str()) = value.c_str();
    for (const XmlNode& child : node.children)
        Write(child, target);
}
} // namespace

std::optional<XmlNode> XmlNode::Parse(std::string_view text, std::string* problem)
{
    pugi::xml_document document;
    const unsigned options = pugi::parse_default | pugi::parse_comments | pugi::parse_pi | pugi::parse_ws_pcdata_single;
    const pugi::xml_parse_result result = document.load_buffer(text.data(), text.size(), options);
    XmlNode root;
    if (result && Read(document.document_element(), root, 0))
        return root;
    if (problem)
    {
        const std::string_view before = text.substr(0, result.offset);
        *problem = result ? "it is nested too deeply"
                          : result.description() + (" in line " + std::to_string(std::ranges::count(before, '\n') + 1));
    }
    return std::nullopt;
}

XmlNode XmlNode::Element(std::string name, std::string innerText)
{
    XmlNode element{.name = std::move(name)};
    if (!innerText.empty())
        element.children.push_back({.kind = Kind::Text, .text = std::move(innerText)});
    return element;
}

std::string XmlNode::Print() const
{
    pugi::xml_document document;
    Write(*this, document);
    std::ostringstream out;
    document.save(out, "  ");
    return out.str();
}

std::string XmlNode::Attribute(std::string_view attribute) const
{
    for (const auto& [key, value] : attributes)
        if (key == attribute)
            return value;
    return {};
}

void XmlNode::SetAttribute(std::string_view attribute, std::string value)
{
    const auto found = std::ranges::find_if(attributes, [&](const auto& held) { return held.first == attribute; });
    if (found == attributes.end())
        attributes.emplace_back(attribute, std::move(value));
    else
        found->second = std::move(value);
}

std::vector<const XmlNode*> XmlNode::Elements() const
{
    std::vector<const XmlNode*> elements;
    for (const XmlNode& child : children)
        if (child.kind == Kind::Element)
            elements.push_back(&child);
    return elements;
}

std::string XmlNode::InnerText() const
{
    std::string inner = kind == Kind::Text ? text : "";
    for (const XmlNode& child : children)
        inner += child.InnerText();
    return inner;
}
