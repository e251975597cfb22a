#pragma once

#include "Engine/Core/Bytes.h"
#include "Engine/Scene/Attributes.h"
#include "Engine/Scene/SceneObject.h"

#include <map>

struct XmlNode;

// A template is an XML file under Resources/, found by its path without the extension.
//
//   <object name="Row" at="0 -40" scale="0.5" angle="90" alpha="0.8" layer="scene" hidden="yes">
//     <sprite name="BG" style="row" touch="yes"/>     with a name: a child object with this component
//     <tween-alpha from="0" to="1"/>                  without a name: one more component of the enclosing object
//     <use template="Popup/Common/ButtonRow" name="Buttons" at="0 -150">
//       <label name="Caption" text="OK"/>             changes the child of that name, or adds one
//     </use>
//   </object>
//
// `angle` is one number (about z) or three. `use` inserts another template, whose path starts in Resources/Prefabs/.
// Each attribute can have a sample value for previews of the template: after ShowSamples, sample-text="..." is used
// instead of text="...".

// Registers a component for templates: an element with this tag creates the component, which reads the element's
// attributes in Read.
#define REGISTER_COMPONENT(Class, tag)                                                                                 \
    [[maybe_unused]] static const bool REGISTERED_##Class = Templates::Register<Class>(tag, false)
// Like REGISTER_COMPONENT. In addition, other elements can have the tag as an attribute: <sprite button="yes"/> creates
// a sprite and a button. With the value "no", the attribute creates nothing.
#define REGISTER_COMPONENT_AND_ATTRIBUTE(Class, tag)                                                                   \
    [[maybe_unused]] static const bool REGISTERED_##Class = Templates::Register<Class>(tag, true)

// One object of a template. Templates::Build creates a scene object from it.
struct TemplateNode
{
    using AddComponent = void (*)(SceneObject&, const Attributes&);
    struct Element
    {
        Attributes attributes;
        std::vector<AddComponent> components;
    };

    // The XML elements that add components to this object: its own element, then the child elements that have no `name`
    // attribute.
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

    // Shows the sample texts and pictures of templates. Must be called before the first template is read.
    void ShowSamples() { m_ShowSamples = true; }
    // Defines a template without a file.
    void Define(std::string path, std::string xml);

    // Null if the template is missing (which logs a warning) or broken (which logs an error).
    const TemplateNode* Find(std::string_view path);

    // Builds an object as a child of `parent`. It stays hidden until the caller shows it, so that OnCreate isn't called
    // before all components exist.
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
