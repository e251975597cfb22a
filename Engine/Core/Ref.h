#pragma once

#include "Engine/Core/Object.h"

#include <concepts>
#include <cstddef>

// A call through an empty `Ref<T>` goes to a new object of the class T, so it returns a default value. These inert
// objects are freed at the end of the frame.
namespace Inert
{
// Takes ownership of `fresh` and returns it. Throws if `fresh` is null, which means that the class is abstract or has
// no default constructor.
Object& Keep(Object* fresh, const std::type_info& type);
// Logs an error about a call through an empty Ref. Logs nothing if the calling code belongs to a destroyed object (see
// `Caller`).
void ReportEmptyCall(const std::type_info& type);
// Remembers a search that found nothing. The next report in this frame mentions it, since it is most likely the cause.
void NoteFailedSearch(std::string_view below, std::string_view name);
void FreeAll();

template <class T>
T& Make()
{
    if constexpr (std::default_initializable<T>)
        return static_cast<T&>(Keep(new T, typeid(T)));
    else
        return static_cast<T&>(Keep(nullptr, typeid(T)));
}
} // namespace Inert

// Points at an object without owning it, and becomes null when the object is destroyed. If there is no object to call,
// a call does nothing and returns a default value.
template <class T>
class Ref
{
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    template <std::derived_from<T> U>
    Ref(U* object) : m_Object(object), m_Memory(object ? m_Object->weak_from_this() : std::weak_ptr<Object>())
    {
    }
    template <class U>
        requires std::is_base_of_v<Object, U> && std::derived_from<U, T>
    Ref(U& object) : Ref(&object)
    {
    }
    template <std::derived_from<T> U>
    Ref(const std::shared_ptr<U>& object) : Ref(object.get())
    {
    }
    template <class U>
        requires(!std::same_as<U, T> && std::derived_from<U, T>)
    Ref(const Ref<U>& other) : m_Object(other.m_Object), m_Memory(other.m_Memory)
    {
    }

    explicit operator bool() const { return !m_Memory.expired() && m_Object->IsAlive(); }
    // The living object, or null.
    T* Get() const { return *this ? static_cast<T*>(m_Object) : nullptr; }
    // Null if the object is of another class.
    template <class U>
    Ref<U> As() const
    {
        return dynamic_cast<U*>(Get());
    }

    T* operator->() const { return &**this; }
    T& operator*() const
    {
        if (!m_Memory.expired() && m_Object->AnswersReads())
            return static_cast<T&>(*m_Object);
        Inert::ReportEmptyCall(typeid(T));
        return Inert::Make<T>();
    }

    friend bool operator==(const Ref& a, const Ref& b)
    {
        return (a ? a.m_Object : nullptr) == (b ? b.m_Object : nullptr);
    }

private:
    template <class>
    friend class Ref;

    Object* m_Object = nullptr;
    std::weak_ptr<Object> m_Memory;
};
