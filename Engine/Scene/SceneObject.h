#pragma once

#include "Engine/Core/Geometry.h"
#include "Engine/Core/NamedEnum.h"
#include "Engine/Scene/Component.h"

struct TemplateNode;

// Chooses the camera that draws an object. Without any setting above it, an object is on the interface layer.
NAMED_ENUM(Layer, Inherit, Interface, Scene, Background);

enum class Hidden
{
    Skip,
    Include
};

// A place in the scene tree, which carries components. App().Root() is the top of the tree.
class SceneObject final : public Object
{
public:
    const std::string& Name() const { return m_Name; }
    void SetName(std::string name) { m_Name = std::move(name); }
    // The slash path from the top of the tree.
    std::string Path() const;

    // Shown, and all its parents too.
    bool IsActive() const { return m_Active; }
    bool IsActiveSelf() const { return m_ActiveSelf; }
    void SetActive(bool active);

    // ---- Making children. Under what is destroyed, each gives none.

    Ref<SceneObject> CreateChild(std::string name, bool active = true);
    // Builds a template ("Prefabs/Popup/AlertPopup") whole, and shows it only then. A missing one gives none.
    Ref<SceneObject> Load(std::string_view templatePath, bool active = true);
    // A copy with all children: names, places and what is shown as they are now, components as the template set them.
    // The copy itself is hidden, so that it can get its own component before it is shown.
    Ref<SceneObject> CopyTo(SceneObject& parent) const;
    Ref<SceneObject> Copy() const { return CopyTo(*Parent()); }

    // ---- The tree. Searches find hidden objects too, and the first of equal names.

    enum class Keep
    {
        LocalValues,
        WorldPlace
    };

    Ref<SceneObject> Parent() const { return m_Parent; }
    void SetParent(SceneObject& parent, Keep keep = Keep::LocalValues);
    bool IsAtOrBelow(const SceneObject& ancestor) const;
    size_t ChildCount() const { return m_Children.size(); }
    Ref<SceneObject> Child(size_t index) const;
    std::vector<Ref<SceneObject>> Children() const;
    // Without a copy, for a search that changes nothing.
    const std::vector<std::shared_ptr<SceneObject>>& HeldChildren() const { return m_Children; }
    // Depth first, this object included. The visitor must not change the tree.
    void Walk(const std::function<void(SceneObject&)>& visit, Hidden hidden = Hidden::Include);

    // By slash path; the empty path is this object.
    Ref<SceneObject> Find(std::string_view path) const;
    template <class T>
    Ref<T> Find(std::string_view path) const
    {
        const SceneObject* found = Resolve(path);
        return found ? found->Get<T>() : nullptr;
    }

    // ---- Components. A search by a base class finds the classes derived from it.

    // OnCreate sees what the initialiser has set.
    template <class T, class Initialiser>
    Ref<T> Add(Initialiser&& initialise)
    {
        if (!IsAlive())
            return nullptr;
        T* component = new T;
        Attach(component, FrameHooksOf<T>());
        const Ref<T> added = component;
        initialise(*component);
        static_cast<Component*>(component)->Refresh();
        return added;
    }
    template <class T>
    Ref<T> Add()
    {
        return Add<T>([](T&) {});
    }
    template <class T>
    Ref<T> GetOrAdd()
    {
        const Ref<T> present = Get<T>();
        return present ? present : Add<T>();
    }

    template <class T>
    Ref<T> Get() const
    {
        for (const std::shared_ptr<Component>& component : m_Components)
            if (T* found = dynamic_cast<T*>(component.get()))
                return found;
        return nullptr;
    }
    template <class T>
    std::vector<Ref<T>> GetAll() const
    {
        std::vector<Ref<T>> all;
        Collect(all);
        return all;
    }
    // The nearest one at or above this object.
    template <class T>
    Ref<T> Above() const
    {
        for (const SceneObject* object = this; object; object = object->m_Parent)
            if (const Ref<T> found = object->Get<T>())
                return found;
        return nullptr;
    }
    // The first one among the direct children.
    template <class T>
    Ref<T> InChildren() const
    {
        for (const std::shared_ptr<SceneObject>& child : m_Children)
            if (const Ref<T> found = child->Get<T>())
                return found;
        return nullptr;
    }
    // At and below this object, depth first.
    template <class T>
    std::vector<Ref<T>> AllBelow(Hidden hidden = Hidden::Skip)
    {
        std::vector<Ref<T>> all;
        Walk([&](SceneObject& object) { object.Collect(all); }, hidden);
        return all;
    }

    // ---- Place, in the parent's space. Setting what is already set costs nothing.

    Vec2 Position() const { return m_Position; }
    void SetPosition(Vec2 position);
    void SetX(float x) { SetPosition({x, m_Position.y}); }
    void SetY(float y) { SetPosition({m_Position.x, y}); }
    Vec2 Scale() const { return m_Scale; }
    void SetScale(Vec2 scale);
    void SetScale(float factor) { SetScale({factor, factor}); }
    // In degrees; about z, against the clock.
    Vec3 Angles() const { return m_Angles; }
    void SetAngles(Vec3 angles);

    // From this object's space into the world.
    const Affine& World() const;
    Vec2 WorldPosition() const { return World().origin; }
    void SetWorldPosition(Vec2 position);
    // A world point in this object's space; (0, 0) where that has no area.
    Vec2 ToLocal(Vec2 worldPoint) const;

    // From 0 to 1. It is the alpha of the object's widget, and acts on everything below.
    float Alpha() const { return m_Alpha; }
    void SetAlpha(float alpha);
    float WorldAlpha() const;

    Layer DrawnLayer() const;
    void SetLayer(Layer layer);

    // Calls OnChanged of every component at and below this object.
    void Notify(Component::Change change);

private:
    friend class Scene;
    friend class Templates;
    friend void Destroy(const Ref<SceneObject>&);
    friend void Destroy(const Ref<Component>&);
    friend void DestroyNow(const Ref<Component>&);

    static std::shared_ptr<SceneObject> MakeRoot();
    static void Free(Component& component);

    template <class T>
    void Collect(std::vector<Ref<T>>& all) const
    {
        for (const std::shared_ptr<Component>& component : m_Components)
            if (T* found = dynamic_cast<T*>(component.get()))
                all.emplace_back(found);
    }

    const SceneObject* Resolve(std::string_view path) const;
    void Attach(Component* fresh, unsigned frameHooks);
    void Remove(Component& component);
    std::shared_ptr<SceneObject> LeaveParent();
    void DestroyTree();
    void Free();
    void RefreshActive();
    void SpreadActive(std::vector<Component*>& touched);

    std::string m_Name;
    SceneObject* m_Parent = nullptr;
    std::vector<std::shared_ptr<SceneObject>> m_Children;
    std::vector<std::shared_ptr<Component>> m_Components;
    const TemplateNode* m_Template = nullptr;

    Vec2 m_Position;
    Vec2 m_Scale{1, 1};
    Vec3 m_Angles;
    float m_Alpha = 1;
    Layer m_Layer = Layer::Inherit;
    bool m_ActiveSelf = false;
    bool m_Active = false;
    mutable bool m_WorldIsStale = true;
    mutable Affine m_World;
};

// Takes it out of the tree at once and runs the destroy hooks; it answers reads until the end of the frame. Destroying
// twice, or none, is harmless.
void Destroy(const Ref<SceneObject>& object);
void Destroy(const Ref<Component>& component);
// The same, and it answers no more from this call on.
void DestroyNow(const Ref<Component>& component);
// After seconds of game time.
void DestroyAfter(const Ref<SceneObject>& object, float seconds);
// The children that are shown at the call; hidden originals stay.
void DestroyChildren(const Ref<SceneObject>& parent);
void DestroyAllChildren(const Ref<SceneObject>& parent);
