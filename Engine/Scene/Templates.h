#pragma once

#include "Engine/Core/Bytes.h"
#include "Engine/Scene/Attributes.h"
#include "Engine/Scene/SceneObject.h"

#include <map>

struct XmlNode;

// A template is an XML file under Resources/, found by its path without the ending.
//
//   <object name="Row" at="0 -40" scale="0.5" angle="90" alpha="0.8" layer="scene" hidden="yes">
//     <sprite name="BG" style="row" touch="yes"/>     with a name: a child, with the component of that tag
//     <tween-alpha from="0" to="1"/>                  without a name: one more component of the enclosing object
//     <use template="Popup/Common/ButtonRow" name="Buttons" at="0 -150">
//       <label name="Caption" text="OK"/>             changes the child of that name, or adds one
//     </use>
//   </object>
//
// `angle` is one number (about z) or three. `use` finds its template below Prefabs/. Where samples are shown,
// sample-text="..." stands for text="...", and so for every attribute.

// Makes a component known to templates as an element; it gets the element's attributes through Read.
#define REGISTER_COMPONENT(Class, tag)                                                                                 \
    [[maybe_unused]] static const bool REGISTERED_##Class = Templates::Register<Class>(tag, false)
// The same, and any element with an attribute of that name gets the component too, unless it says "no".
#define REGISTER_COMPONENT_AND_ATTRIBUTE(Class, tag)                                                                   \
    [[maybe_unused]] static const bool REGISTERED_##Class = Templates::Register<Class>(tag, true)

// An object of a template, ready to be built.
struct TemplateNode
{
    using AddComponent = void (*)(SceneObject&, const Attributes&);
    struct Element
    {
        Attributes attributes;
        std::vector<AddComponent> components;
    };

    // The object's own element, then the nameless ones in it.
    std::vector<Element> elements;
    std::vector<TemplateNode> children;
};

// Reads each template once, and builds objects from it. The game reaches it through SceneObject::Load.
class Templates
{
public:
    template <class T>
    static bool Register(std::string_view tag, bool asAttribute)
    {
        return Register(tag, asAttribute,
                        [](SceneObject& object, const Attributes& attributes)
                        { object.Add<T>([&](Component& component) { component.Read(attributes); }); });
    }

    // Before the first template is read.
    void ShowSamples() { m_ShowSamples = true; }
    // A template that is no file: for tests and benchmarks.
    void Define(std::string path, std::string xml);

    // None for a template that is missing (a warning) or broken (an error).
    const TemplateNode* Find(std::string_view path);

    // The new child is hidden, so none of its components is created before all are there.
    static SceneObject& Build(const TemplateNode& node, SceneObject& parent);
    static void AddComponents(const TemplateNode& node, SceneObject& object);

private:
    static bool Register(std::string_view tag, bool asAttribute, TemplateNode::AddComponent add);

    std::optional<Bytes> Source(const std::string& path) const;
    XmlNode Parse(const std::string& path, int nesting) const;
    void ExpandUses(XmlNode& element, int nesting) const;
    TemplateNode Compile(const XmlNode& element, const std::string& path) const;
    TemplateNode::Element CompileElement(const XmlNode& element, const std::string& path) const;

    bool m_ShowSamples = false;
    std::map<std::string, std::string> m_Defined;
    std::map<std::string, TemplateNode, std::less<>> m_Compiled;
};
