#pragma once

#include "Engine/Core/Geometry.h"
#include "Engine/Core/NamedEnum.h"
#include "Engine/Scene/Component.h"

struct TemplateNode;

// Chooses the camera that draws an object. If neither the object nor a parent sets a layer, it is Interface.
NAMED_ENUM(Layer, Inherit, Interface, Scene, Background);

enum class Hidden
{
    Skip,
    Include
};

// A node of the scene tree, which holds components. App().Root() is the top of the tree.
class SceneObject final : public Object
{
public:
    const std::string& Name() const { return m_Name; }
    void SetName(std::string name) { m_Name = std::move(name); }
    // The names from the top of the tree down to this object, separated by slashes.
    std::string Path() const;

    // Whether the object and all its parents are shown.
    bool IsActive() const { return m_Active; }
    bool IsActiveSelf() const { return m_ActiveSelf; }
    void SetActive(bool active);

    // ---- Creating and copying objects
    // Under a destroyed object, these functions return null.

    Ref<SceneObject> CreateChild(std::string name, bool active = true);
    // Builds a template, such as "Prefabs/Popup/AlertPopup", and shows it when it is complete. Null if it is missing.
    Ref<SceneObject> Load(std::string_view templatePath, bool active = true);
    // Copies the object with all its children. Names, positions and visibility are copied as they are now, but
    // components start as the template defines them. The copy itself is hidden, so that code can add components first.
    Ref<SceneObject> CopyTo(SceneObject& parent) const;
    Ref<SceneObject> Copy() const { return CopyTo(*Parent()); }

    // ---- Parent, children and search by path
    // Searches also find hidden objects. If siblings share a name, the first is found.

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
    // Like Children, but without copying the list. For searches that don't change the tree.
    const std::vector<std::shared_ptr<SceneObject>>& HeldChildren() const { return m_Children; }
    // Visits this object and the objects below it, depth first. The visitor must not change the tree.
    void Walk(const std::function<void(SceneObject&)>& visit, Hidden hidden = Hidden::Include);

    // Finds an object below this one by its path, such as "Row/Icon". An empty path gives this object.
    Ref<SceneObject> Find(std::string_view path) const;
    template <class T>
    Ref<T> Find(std::string_view path) const
    {
        const SceneObject* found = Resolve(path);
        return found ? found->Get<T>() : nullptr;
    }

    // ---- Adding and finding components
    // A search by a base class finds the classes derived from it.

    // `initialise` runs before OnCreate.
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
    // The nearest component of this type at or above this object, or null.
    template <class T>
    Ref<T> Above() const
    {
        for (const SceneObject* object = this; object; object = object->m_Parent)
            if (const Ref<T> found = object->Get<T>())
                return found;
        return nullptr;
    }
    // The first component of this type on a direct child, or null.
    template <class T>
    Ref<T> InChildren() const
    {
        for (const std::shared_ptr<SceneObject>& child : m_Children)
            if (const Ref<T> found = child->Get<T>())
                return found;
        return nullptr;
    }
    // The components of this type at and below this object, depth first. Skips hidden children by default.
    template <class T>
    std::vector<Ref<T>> AllBelow(Hidden hidden = Hidden::Skip)
    {
        std::vector<Ref<T>> all;
        Walk([&](SceneObject& object) { object.Collect(all); }, hidden);
        return all;
    }

    // ---- Position, scale and rotation
    // Position, scale and angles are in the parent's space. Here and in the next section, setting what is already set
    // costs nothing.

    Vec2 Position() const { return m_Position; }
    void SetPosition(Vec2 position);
    void SetX(float x) { SetPosition({x, m_Position.y}); }
    void SetY(float y) { SetPosition({m_Position.x, y}); }
    Vec2 Scale() const { return m_Scale; }
    void SetScale(Vec2 scale);
    void SetScale(float factor) { SetScale({factor, factor}); }
    // In degrees. A positive angle about z turns the object anticlockwise.
    Vec3 Angles() const { return m_Angles; }
    void SetAngles(Vec3 angles);

    // Converts from this object's space to the world.
    const Affine& World() const;
    Vec2 WorldPosition() const { return World().origin; }
    void SetWorldPosition(Vec2 position);
    // Converts a world point to this object's space. Gives (0, 0) if the object has no area, for instance at scale 0.
    Vec2 ToLocal(Vec2 worldPoint) const;

    // ---- Alpha and layer

    // From 0 to 1. Applies to the object's widget and to everything below the object.
    float Alpha() const { return m_Alpha; }
    void SetAlpha(float alpha);
    float WorldAlpha() const;

    Layer DrawnLayer() const;
    void SetLayer(Layer layer);

    // ---- Telling components of a change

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

// Removes the object or component from the tree at once, and calls the destroy hooks. It can still be read until the
// end of the frame. Destroying it twice is harmless, and so is destroying null.
void Destroy(const Ref<SceneObject>& object);
void Destroy(const Ref<Component>& component);
// Like Destroy, but the component can't even be read after this call.
void DestroyNow(const Ref<Component>& component);
// Destroys the object after this many seconds of game time.
void DestroyAfter(const Ref<SceneObject>& object, float seconds);
// Destroys the children that are shown. Hidden children stay.
void DestroyChildren(const Ref<SceneObject>& parent);
void DestroyAllChildren(const Ref<SceneObject>& parent);
