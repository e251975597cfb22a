#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

// A node of an XML document, with everything in it. Blank text is dropped, unless it is all that an element holds.
struct XmlNode
{
    enum class Kind
    {
        Element,
        Text,
        Comment,
        Instruction
    };

    // The root element; none, and what is wrong, for a text that is not well formed.
    static std::optional<XmlNode> Parse(std::string_view text, std::string* problem = nullptr);
    static XmlNode Element(std::string name, std::string innerText = {});

    // As a document in UTF-8.
    std::string Print() const;

    // "" for a missing one.
    std::string Attribute(std::string_view attribute) const;
    void SetAttribute(std::string_view attribute, std::string value);
    std::vector<const XmlNode*> Elements() const;
    // All the text at and below this node.
    std::string InnerText() const;

    Kind kind = Kind::Element;
    std::string name;
    // Of what is no element.
    std::string text;
    std::vector<std::pair<std::string, std::string>> attributes;
    std::vector<XmlNode> children;
};
