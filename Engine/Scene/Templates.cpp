/*
 * Turns XML into trees of objects in two stages. Find parses a template, replaces each `use`
 * element with a changed copy of the template it names, and compiles the result into nodes that it
 * keeps by path. Build then creates objects from these nodes without reading the XML again. Tags
 * find their components in a table that Register fills, so a tag must be registered before a
 * template with it is compiled.
 */
#include "Engine/Scene/Templates.h"

#include "Engine/Core/Log.h"
#include "Engine/Data/Resources.h"
#include "Engine/Data/Xml.h"
#include "Engine/Scene/Application.h"
#include "Engine/Scene/Theme.h"

#include <algorithm>
#include <stdexcept>

namespace
{
constexpr std::string_view SAMPLE_PREFIX = "sample-";
constexpr int DEEPEST_USE = 16;

struct Kind
{
    TemplateNode::AddComponent add;
    // Whether an attribute with the tag's name adds the component too.
    bool asAttribute;
};

std::map<std::string, Kind, std::less<>>& Kinds()
{
    // Created at the first call, so Register also works while other static variables are still
    // being initialised.
    static std::map<std::string, Kind, std::less<>> kinds;
    return kinds;
}

// A cache, since one screen may use the template of a button or a slot dozens of times.
struct UsedTemplates : std::map<std::string, XmlNode>
{
};

// Applies the attributes and the children of a `use` element (`changes`) to a copy of its template (`base`).
void Overlay(XmlNode& base, const XmlNode& changes)
{
    for (const auto& [name, value] : changes.attributes)
        if (name != "template")
            base.SetAttribute(name, value);
    // Don't search the children that this loop adds. Otherwise two added children with the same name would become one.
    const size_t ownChildren = base.children.size();
    for (const XmlNode* change : changes.Elements())
    {
        // A change without a name is always added, even if the template has nameless children,
        // since nothing tells which one it means. A named match is merged and keeps its tag from
        // the template.
        const std::string name = change->Attribute("name");
        // Made anew for each change, because push_back may move the children in memory.
        const std::span own(base.children.data(), ownChildren);
        const auto same = std::ranges::find_if(own, [&](XmlNode& c) { return c.Attribute("name") == name; });
        if (name.empty() || same == own.end())
            base.children.push_back(*change);
        else
            Overlay(*same, *change);
    }
}

void Place(SceneObject& object, const Attributes& attributes)
{
    object.SetPosition(attributes.Vector("at"));
    object.SetScale(attributes.Vector("scale", {1, 1}));
    object.SetAlpha(attributes.Number("alpha", 1));
    object.SetLayer(attributes.Choice("layer", Layer::Inherit));
    const std::vector<float> angles = attributes.Numbers("angle");
    // Three numbers are the angles about x, y and z. With any other count, the first alone is the
    // angle about z: "90" gives (0, 0, 90).
    if (!angles.empty())
        object.SetAngles(angles.size() == 3 ? Vec3{angles[0], angles[1], angles[2]} : Vec3{0, 0, angles[0]});
}
} // namespace

bool Templates::Register(std::string_view tag, bool asAttribute, TemplateNode::AddComponent add)
{
    // The first registration of a tag wins. A second one changes nothing and returns false.
    return Kinds().emplace(tag, Kind{add, asAttribute}).second;
}

void Templates::Define(std::string path, std::string xml)
{
    // Cached templates may contain the old text of this one. What Find has already compiled stays
    // as it is, so a definition must come before the first Find that needs it.
    App().Single<UsedTemplates>().clear();
    m_Defined.insert_or_assign(std::move(path), std::move(xml));
}

const TemplateNode* Templates::Find(std::string_view path)
{
    if (const auto known = m_Compiled.find(path); known != m_Compiled.end())
        return &known->second;
    // Failures aren't remembered: the next Find of a missing or broken template tries again and
    // logs again.
    const std::string name(path);
    if (!Source(name))
    {
        Log::Warning("there is no template " + name);
        return nullptr;
    }
    try
    {
        XmlNode root = Parse(name, 0);
        // The root's attribute `hidden` only counts where another template uses this one. Here the caller of Load
        // decides whether the object is shown.
        std::erase_if(root.attributes, [](const auto& attribute) { return attribute.first == "hidden"; });
        return &m_Compiled.emplace(name, Compile(root, name)).first->second;
    }
    catch (const std::runtime_error& error)
    {
        Log::Error("the template " + name + " is broken: " + error.what());
        return nullptr;
    }
}

std::optional<Bytes> Templates::Source(const std::string& path) const
{
    const auto defined = m_Defined.find(path);
    // A defined text takes precedence over the file with the same path.
    return defined != m_Defined.end() ? defined->second : Resources::Read(path + ".xml");
}

XmlNode Templates::Parse(const std::string& path, int nesting) const
{
    // Stops templates that use each other in a circle. The template passed to Find has nesting 0,
    // and each `use` adds 1, so level 17 throws.
    if (nesting > DEEPEST_USE)
        throw std::runtime_error(path + " uses itself");
    // Stays as the message if there is no source. Otherwise XmlNode::Parse can replace it.
    std::string problem = "there is no such file";
    const std::optional<Bytes> source = Source(path);
    std::optional<XmlNode> root = source ? XmlNode::Parse(*source, &problem) : std::nullopt;
    if (!root)
        throw std::runtime_error(path + ": " + problem);
    ExpandUses(*root, nesting);
    return std::move(*root);
}

void Templates::ExpandUses(XmlNode& element, int nesting) const
{
    // Children come first, because Overlay copies them into a template that is already expanded,
    // and nothing expands the result again.
    for (XmlNode& child : element.children)
        ExpandUses(child, nesting);
    if (element.name != "use")
        return;
    const std::string path = "Prefabs/" + element.Attribute("template");
    UsedTemplates& known = App().Single<UsedTemplates>();
    // Parse runs before known[path] creates the entry, so a template that throws leaves none
    // behind. `used` is a copy, which keeps the changes of this element out of the cache.
    XmlNode used = known.contains(path) ? known.at(path) : known[path] = Parse(path, nesting + 1);
    Overlay(used, element);
    element = std::move(used);
}

TemplateNode Templates::Compile(const XmlNode& element, const std::string& path) const
{
    TemplateNode node;
    // The object's own element is always at the front, where Build looks for its name and place.
    // Nameless children add their components to the same object, and named ones become objects: a
    // Row with one nameless child and a child Icon gives two elements and one child node. Elements
    // inside a nameless child are not compiled.
    node.elements.push_back(CompileElement(element, path));
    for (const XmlNode* child : element.Elements())
    {
        if (child->Attribute("name").empty())
            node.elements.push_back(CompileElement(*child, path));
        else
            node.children.push_back(Compile(*child, path));
    }
    return node;
}

TemplateNode::Element Templates::CompileElement(const XmlNode& element, const std::string& path) const
{
    Attributes attributes(path + ", <" + element.name + "> " + element.Attribute("name"));
    for (const auto& [name, value] : element.attributes)
        if (!name.starts_with(SAMPLE_PREFIX))
            attributes.Set(name, value);
    // A second pass, so that a sample replaces the real value wherever it stands in the element:
    // "sample-text" overwrites "text".
    for (const auto& [name, value] : element.attributes)
        if (m_ShowSamples && name.starts_with(SAMPLE_PREFIX))
            attributes.Set(name.substr(SAMPLE_PREFIX.size()), value);
    Theme::Current().Apply(attributes);

    std::vector<TemplateNode::AddComponent> components;
    if (const auto kind = Kinds().find(element.name); kind != Kinds().end())
        components.push_back(kind->second.add);
    else if (element.name != "object")
        throw std::runtime_error("no component is called <" + element.name + ">");
    for (const std::string& name : attributes.Names())
        if (const auto kind = Kinds().find(name); kind != Kinds().end())
            if (kind->second.asAttribute && name != element.name && attributes.Text(name) != "no")
                components.push_back(kind->second.add);
    return {std::move(attributes), std::move(components)};
}

SceneObject& Templates::Build(const TemplateNode& node, SceneObject& parent)
{
    const Attributes& attributes = node.elements.front().attributes;
    // Stays hidden while it is built. Load or the Build of the parent node decides whether it is
    // shown.
    SceneObject& object = *parent.CreateChild(attributes.Text("name"), false);
    Place(object, attributes);
    AddComponents(node, object);
    for (const TemplateNode& child : node.children)
    {
        const bool hidden = child.elements.front().attributes.Flag("hidden");
        // Setting the flag alone is enough, since the parent is still inactive. Its later
        // SetActive spreads to the child.
        Build(child, object).m_ActiveSelf = !hidden;
    }
    // Comes last, after Place and the components have had their chance to read the attributes.
    for (const TemplateNode::Element& element : node.elements)
        element.attributes.ReportUnread();
    return object;
}

void Templates::AddComponents(const TemplateNode& node, SceneObject& object)
{
    // CopyTo uses this pointer to add the same components again, so the node must outlive the
    // object. The order of adding matters too: Get returns the first component that fits.
    object.m_Template = &node;
    for (const TemplateNode::Element& element : node.elements)
        for (const TemplateNode::AddComponent add : element.components)
            add(object, element.attributes);
}
