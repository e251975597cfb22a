#pragma once

#include <concepts>
#include <cstddef>
#include <memory>
#include <stdexcept>

// Shares a record of the model. A call through an empty Ptr throws, which ends the running hook or handler and no more.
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
    Ptr(const Ptr<U>& other) : m_Record(other.Shared()) {}

    explicit operator bool() const { return m_Record != nullptr; }
    T* Get() const { return m_Record.get(); }
    const std::shared_ptr<T>& Shared() const { return m_Record; }
    // None when the record is of another class.
    template <class U>
    Ptr<U> As() const
    {
        return std::dynamic_pointer_cast<U>(m_Record);
    }

    T* operator->() const { return &**this; }
    T& operator*() const
    {
        if (!m_Record)
            throw std::logic_error("a call through an empty Ptr");
        return *m_Record;
    }

    friend bool operator==(const Ptr&, const Ptr&) = default;

private:
    std::shared_ptr<T> m_Record;
};

template <class T, class... Args>
Ptr<T> MakePtr(Args&&... args)
{
    return std::make_shared<T>(std::forward<Args>(args)...);
}
