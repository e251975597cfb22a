/*
 * Builds, moves, shows and destroys the objects of the scene tree. A parent owns its children
 * through shared pointers, while a child has only a plain pointer back. Changes of place, alpha or
 * layer travel down the tree through Notify, and World recomputes its matrix only when it is next
 * asked. Destroying has two stages: the item leaves its owner's list and its hooks run at once,
 * then Free cuts the remaining links when the scene clears up.
 */
#include "Engine/Scene/SceneObject.h"

#include "Engine/Core/Log.h"
#include "Engine/Scene/Application.h"
#include "Engine/Scene/Scene.h"
#include "Engine/Scene/Templates.h"

#include <algorithm>

namespace
{
// The item must be in the list, since the search result is used unchecked. The caller receives the
// list's share of ownership, so the item survives the erase.
template <class T>
std::shared_ptr<T> TakeOut(std::vector<std::shared_ptr<T>>& list, const T& item)
{
    const auto found = std::find_if(list.begin(), list.end(), [&](const auto& held) { return held.get() == &item; });
    std::shared_ptr<T> taken = std::move(*found);
    list.erase(found);
    return taken;
}

// Takes the reference by value, so that the coroutine keeps its own copy during the wait.
Routine DestroyLater(Ref<SceneObject> object, float seconds)
{
    co_await Seconds(seconds);
    Destroy(object);
}
} // namespace

std::shared_ptr<SceneObject> SceneObject::MakeRoot()
{
    const auto root = std::make_shared<SceneObject>();
    root->m_ActiveSelf = root->m_Active = true;
    return root;
}

std::string SceneObject::Path() const
{
    // Leaves out the root's name: for Row below Menu below the root, this gives "Menu/Row".
    return m_Parent && m_Parent->m_Parent ? m_Parent->Path() + "/" + m_Name : m_Name;
}

void SceneObject::SetActive(bool active)
{
    // DestroyTree has cleared m_Active but left m_Parent set, so a refresh could turn a destroyed
    // object on again.
    if (!IsAlive())
        return;
    m_ActiveSelf = active;
    RefreshActive();
}

// Changes all flags before it calls any hook, so that a hook sees the whole tree in its final state.
void SceneObject::RefreshActive()
{
    // Plain pointers are enough: if a hook removes a component, the scene holds it until
    // FreeDestroyed.
    std::vector<Component*> touched;
    SpreadActive(touched);
    for (Component* component : touched)
        component->Refresh();
}

void SceneObject::SpreadActive(std::vector<Component*>& touched)
{
    // Relies on the parent's flag being up to date, so a parent is always changed before its
    // children. If the result is the same as before, nothing below can change either, and the
    // branch is skipped.
    const bool active = m_ActiveSelf && (!m_Parent || m_Parent->m_Active);
    if (std::exchange(m_Active, active) == active)
        return;
    for (const std::shared_ptr<Component>& component : m_Components)
        touched.push_back(component.get());
    for (const std::shared_ptr<SceneObject>& child : m_Children)
        child->SpreadActive(touched);
}

Ref<SceneObject> SceneObject::CreateChild(std::string name, bool active)
{
    if (!IsAlive())
        return nullptr;
    SceneObject& child = *m_Children.emplace_back(std::make_shared<SceneObject>());
    child.m_Name = std::move(name);
    child.m_Parent = this;
    child.m_ActiveSelf = active;
    child.m_Active = active && m_Active;
    return child;
}

Ref<SceneObject> SceneObject::Load(std::string_view templatePath, bool active)
{
    // The template is looked up before anything is created, so a missing or broken one leaves the
    // tree unchanged.
    const TemplateNode* root = IsAlive() ? App().Single<Templates>().Find(templatePath) : nullptr;
    if (!root)
        return nullptr;
    SceneObject& object = Templates::Build(*root, *this);
    object.SetActive(active);
    return object;
}

Ref<SceneObject> SceneObject::CopyTo(SceneObject& parent) const
{
    if (!AnswersReads() || !parent.IsAlive())
        return nullptr;
    // Copy the list of children first: if `parent` is this object, the new copy will be added to m_Children.
    const std::vector<std::shared_ptr<SceneObject>> children = m_Children;
    SceneObject& copy = *parent.CreateChild(m_Name, false);
    // Only AddComponents sets m_Template. An object made by CreateChild alone has none, and its
    // copy gets no components.
    if (m_Template)
        Templates::AddComponents(*m_Template, copy);
    copy.SetPosition(m_Position);
    copy.SetScale(m_Scale);
    copy.SetAngles(m_Angles);
    copy.SetAlpha(m_Alpha);
    copy.SetLayer(m_Layer);
    // Sets the flag without a refresh, since everything below the hidden copy is inactive anyway.
    // SetActive on the copy later spreads the flags.
    for (const std::shared_ptr<SceneObject>& child : children)
        child->CopyTo(copy)->m_ActiveSelf = child->m_ActiveSelf;
    return copy;
}

void SceneObject::SetParent(SceneObject& parent, Keep keep)
{
    if (!IsAlive() || !parent.IsAlive() || &parent == m_Parent)
        return;
    if (parent.IsAtOrBelow(*this))
        return Log::Error("SceneObject::SetParent(" + Path() + "): an object can't lie below itself");

    // The old place must be read before the parent changes. LeaveParent likewise needs the old
    // m_Parent, and Notify must mark the matrices as stale before World is read again.
    const Affine before = World();
    parent.m_Children.push_back(LeaveParent());
    m_Parent = &parent;
    Notify(Component::Change::Ancestry);
    if (keep == Keep::WorldPlace)
    {
        // Corrects the scale by the change in each axis's length: an axis that was 2 long and is
        // now 4 gives 0.5, which halves the scale. An axis of length 0 keeps its scale. The angles
        // are not adjusted.
        const auto ratio = [](Vec2 was, Vec2 is) { return is.Length() > 0 ? was.Length() / is.Length() : 1; };
        SetScale(m_Scale * Vec2{ratio(before.xAxis, World().xAxis), ratio(before.yAxis, World().yAxis)});
        SetWorldPosition(before.origin);
    }
    // Comes last, so that components shown or hidden by the move are refreshed when the object is
    // in its final place.
    RefreshActive();
}

std::shared_ptr<SceneObject> SceneObject::LeaveParent()
{
    // The object must have a parent, so callers have to rule out the root. m_Parent itself is left
    // as it was.
    return TakeOut(m_Parent->m_Children, *this);
}

bool SceneObject::IsAtOrBelow(const SceneObject& ancestor) const
{
    return this == &ancestor || (m_Parent && m_Parent->IsAtOrBelow(ancestor));
}

Ref<SceneObject> SceneObject::Child(size_t index) const
{
    return index < m_Children.size() ? m_Children[index].get() : nullptr;
}

std::vector<Ref<SceneObject>> SceneObject::Children() const
{
    return {m_Children.begin(), m_Children.end()};
}

void SceneObject::Walk(const std::function<void(SceneObject&)>& visit, Hidden hidden)
{
    // This object is visited even if it is hidden itself. The filter applies only to what lies
    // below.
    visit(*this);
    for (const std::shared_ptr<SceneObject>& child : m_Children)
        if (child->m_ActiveSelf || hidden == Hidden::Include)
            child->Walk(visit, hidden);
}

Ref<SceneObject> SceneObject::Find(std::string_view path) const
{
    return const_cast<SceneObject*>(Resolve(path));
}

const SceneObject* SceneObject::Resolve(std::string_view path) const
{
    if (path.empty())
        return this;
    // For "Row/Icon", the child Row is asked for "Icon". Without a slash, the name is the whole
    // path, and std::min limits the offset to its end, so the child gets an empty path and returns
    // itself. Only the first child of that name is searched, even if a later one would lead to a
    // match.
    const std::string_view name = path.substr(0, path.find('/'));
    for (const std::shared_ptr<SceneObject>& child : m_Children)
        if (child->m_Name == name)
            return child->Resolve(path.substr(std::min(name.size() + 1, path.size())));
    Inert::NoteFailedSearch(m_Name, path);
    return nullptr;
}

void SceneObject::Attach(Component* fresh, unsigned frameHooks)
{
    // The node is set before Add runs the initialiser and Refresh, so both find the component in
    // its place. The shared pointer made below takes ownership of it.
    fresh->m_Node = this;
    fresh->m_AddedInFrame = App().Time().Frame();
    App().Tree().Enlist(m_Components.emplace_back(fresh), frameHooks);
}

void SceneObject::SetPosition(Vec2 position)
{
    if (std::exchange(m_Position, position) != position)
        Notify(Component::Change::Transform);
}

void SceneObject::SetScale(Vec2 scale)
{
    if (std::exchange(m_Scale, scale) != scale)
        Notify(Component::Change::Transform);
}

void SceneObject::SetAngles(Vec3 angles)
{
    if (std::exchange(m_Angles, angles) != angles)
        Notify(Component::Change::Transform);
}

const Affine& SceneObject::World() const
{
    // Notify marks the whole branch, so a matrix that isn't stale also matches all its ancestors.
    // With a parent at x = 10 and scale 2, a child at x = 3 has its origin at 16.
    if (std::exchange(m_WorldIsStale, false))
    {
        const Affine local = Affine::Of(m_Position, m_Scale, m_Angles);
        m_World = m_Parent ? m_Parent->World() * local : local;
    }
    return m_World;
}

void SceneObject::SetWorldPosition(Vec2 position)
{
    // If the parent's matrix has no inverse, ToLocal gives (0, 0), and the object moves to its
    // parent's origin.
    SetPosition(m_Parent ? m_Parent->ToLocal(position) : position);
}

Vec2 SceneObject::ToLocal(Vec2 worldPoint) const
{
    const std::optional<Affine> inverse = World().Inverse();
    return inverse ? inverse->Point(worldPoint) : Vec2{};
}

void SceneObject::SetAlpha(float alpha)
{
    // Limits the value to 0 to 1: 1.5 becomes 1. The comparison is false for NaN, which therefore
    // becomes 0.
    alpha = alpha > 0 ? std::min(alpha, 1.f) : 0;
    if (std::exchange(m_Alpha, alpha) != alpha)
        Notify(Component::Change::Alpha);
}

float SceneObject::WorldAlpha() const
{
    return m_Parent ? m_Parent->WorldAlpha() * m_Alpha : m_Alpha;
}

Layer SceneObject::DrawnLayer() const
{
    return m_Layer != Layer::Inherit ? m_Layer : m_Parent ? m_Parent->DrawnLayer() : Layer::Interface;
}

void SceneObject::SetLayer(Layer layer)
{
    // Sent as Ancestry, since objects below may inherit the layer.
    if (std::exchange(m_Layer, layer) != layer)
        Notify(Component::Change::Ancestry);
}

void SceneObject::Notify(Component::Change change)
{
    // Marked before the components are told, so that OnChanged can already read the new World.
    // OnChanged must not add or remove components or children here, because the loops run over the
    // lists themselves.
    m_WorldIsStale = m_WorldIsStale || change != Component::Change::Alpha;
    for (const std::shared_ptr<Component>& component : m_Components)
        component->OnChanged(change);
    for (const std::shared_ptr<SceneObject>& child : m_Children)
        child->Notify(change);
}

// Removes the object from its parent's list of children. Until the object is freed, it still knows its own parent and
// children, so that its place in the tree can be read.
void SceneObject::DestroyTree()
{
    // The scene takes over ownership first, which keeps the branch in memory while its hooks run.
    // Everything is marked, hidden children included, before the first hook is called, so no hook
    // finds a part of the branch still alive.
    App().Tree().FreeAtEndOfFrame(LeaveParent());
    std::vector<Component*> components;
    Walk(
        [&](SceneObject& object)
        {
            object.MarkDestroyed();
            object.m_Active = false;
            for (const std::shared_ptr<Component>& component : object.m_Components)
                components.emplace_back(component.get())->MarkDestroyed();
        });
    for (Component* component : components)
        component->RunDestroyHooks();
}

void SceneObject::Remove(Component& component)
{
    App().Tree().FreeAtEndOfFrame(TakeOut(m_Components, component));
    component.MarkDestroyed();
    component.RunDestroyHooks();
}

void SceneObject::Free()
{
    EndLife();
    m_Parent = nullptr;
    // Both lists are emptied before their elements are freed, so the object no longer leads to
    // them.
    for (const std::shared_ptr<Component>& component : std::exchange(m_Components, {}))
        Free(*component);
    for (const std::shared_ptr<SceneObject>& child : std::exchange(m_Children, {}))
        child->Free();
}

void SceneObject::Free(Component& component)
{
    component.EndLife();
    component.m_Node = nullptr;
}

void Destroy(const Ref<SceneObject>& object)
{
    // The root has no parent, so it can't be destroyed here.
    if (object && object->m_Parent)
        object->DestroyTree();
}

void Destroy(const Ref<Component>& component)
{
    if (component)
        component->Node().Remove(*component);
}

void DestroyNow(const Ref<Component>& component)
{
    // Remove gives the shared pointer to the scene, so this pointer is still valid after Destroy.
    Component* living = component.Get();
    Destroy(component);
    if (living)
        SceneObject::Free(*living);
}

void DestroyAfter(const Ref<SceneObject>& object, float seconds)
{
    // The object owns the routine, so the wait ends early if the object is destroyed before its
    // time.
    if (object)
        StartRoutine(object.Get(), DestroyLater(object, seconds));
}

void DestroyChildren(const Ref<SceneObject>& parent)
{
    std::vector<Ref<SceneObject>> children = parent->Children();
    // Tests the child's own flag, so under a hidden parent, children that aren't hidden themselves
    // are destroyed too.
    std::erase_if(children, [](const Ref<SceneObject>& child) { return !child->IsActiveSelf(); });
    for (const Ref<SceneObject>& child : children)
        Destroy(child);
}

void DestroyAllChildren(const Ref<SceneObject>& parent)
{
    // Children returns a copy, which is needed because Destroy takes each child out of m_Children.
    for (const Ref<SceneObject>& child : parent->Children())
        Destroy(child);
}
