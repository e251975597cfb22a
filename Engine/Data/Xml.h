#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

// A node of an XML document, with its children. Text that is only white space is dropped, unless it is the whole
// content of its element.
struct XmlNode
{
    enum class Kind
    {
        Element,
        Text,
        Comment,
        Instruction
    };

    // Returns the root element. If the text can't be read, returns nullopt and writes the reason to `problem`.
    static std::optional<XmlNode> Parse(std::string_view text, std::string* problem = nullptr);
    static XmlNode Element(std::string name, std::string innerText = {});

    // Returns the node as the text of an XML document, in UTF-8.
    std::string Print() const;

    // Empty if the attribute is missing.
    std::string Attribute(std::string_view attribute) const;
    void SetAttribute(std::string_view attribute, std::string value);
    std::vector<const XmlNode*> Elements() const;
    // All the text at and below this node.
    std::string InnerText() const;

    Kind kind = Kind::Element;
    std::string name;
    // Empty for an element.
    std::string text;
    std::vector<std::pair<std::string, std::string>> attributes;
    std::vector<XmlNode> children;
};
