#pragma once

#include <concepts>
#include <cstddef>
#include <memory>
#include <stdexcept>

// A shared, read-only pointer to a record of the game's data. A call through an empty Ptr throws, so that a missing
// record doesn't crash the game.
template <class T>
class Ptr
{
public:
    Ptr() = default;
    Ptr(std::nullptr_t) {}
    template <class U>
        requires std::convertible_to<U*, T*>
    Ptr(std::shared_ptr<U> record) : m_Record(std::move(record)) {}
    template <class U>
        requires(!std::same_as<U, T> && std::convertible_to<U*, T*>)
    Ptr(const Ptr<U>& other) : m_Record(other.m_Record) {}

    explicit operator bool() const { return m_Record != nullptr; }
    const T* Get() const { return m_Record.get(); }
    // For code that keeps the record without knowing its class.
    std::shared_ptr<void> Shared() const { return m_Record; }
    // Null if the record is of another class.
    template <class U>
    Ptr<U> As() const
    {
        return std::dynamic_pointer_cast<U>(m_Record);
    }

    const T* operator->() const { return &**this; }
    const T& operator*() const { return Existing(); }

    friend bool operator==(const Ptr&, const Ptr&) = default;

protected:
    T& Existing() const
    {
        if (!m_Record)
            throw std::logic_error("a call through an empty Ptr");
        return *m_Record;
    }

    std::shared_ptr<T> m_Record;

private:
    template <class U>
    friend class Ptr;
    template <class U>
    friend class Edit;
};

// A Ptr that also allows changes, for example while a record is being built.
template <class T>
class MutablePtr : public Ptr<T>
{
public:
    MutablePtr() = default;
    MutablePtr(std::nullptr_t) {}
    template <class U>
        requires std::convertible_to<U*, T*>
    MutablePtr(std::shared_ptr<U> record) : Ptr<T>(std::move(record))
    {
    }
    template <class U>
        requires(!std::same_as<U, T> && std::convertible_to<U*, T*>)
    MutablePtr(const MutablePtr<U>& other) : Ptr<T>(other)
    {
    }

    T* Get() const { return this->m_Record.get(); }
    const std::shared_ptr<T>& Shared() const { return this->m_Record; }
    T* operator->() const { return &**this; }
    T& operator*() const { return this->Existing(); }
};

template <class T, class... Args>
MutablePtr<T> MakePtr(Args&&... args)
{
    return std::make_shared<T>(std::forward<Args>(args)...);
}
