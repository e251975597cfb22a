#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <typeinfo>
#include <vector>

// The name of a class without its namespace.
std::string ClassNameOf(const std::type_info& type);

// The base of all classes that own handlers or that a Ref can point at: scene objects, components, popups, scenes,
// managers. An object is held by a std::shared_ptr, and can be dead before its memory is freed.
class Object : public std::enable_shared_from_this<Object>
{
public:
    Object() = default;
    Object(const Object&) = delete;
    Object& operator=(const Object&) = delete;
    virtual ~Object();

    bool IsAlive() const { return m_Life == Life::Alive; }
    // Whether a Ref can still call the object. This stays true until the end of the frame in which it was destroyed.
    bool AnswersReads() const { return m_Life != Life::Gone; }
    // From now on each Ref to this object is empty, its routines stop, and buttons and timers skip its handlers.
    // Managers end popups and scenes with this; for scene objects and components call Destroy instead.
    void EndLife() { m_Life = Life::Gone; }

    std::string ClassName() const { return ClassNameOf(typeid(*this)); }

    // The functions that can be found by name: see PUBLISH and FindHandler in Handler.h.
    using Operation = std::function<void()>;
    void Publish(std::string name, Operation operation);
    const Operation* FindPublished(std::string_view name) const;

protected:
    void MarkDestroyed() { m_Life = Life::Destroyed; }

private:
    enum class Life : uint8_t
    {
        Alive,
        Destroyed,
        Gone
    };

    Life m_Life = Life::Alive;
    std::vector<std::pair<std::string, Operation>> m_Published;
};

// Remembers which object's code is running.
class Caller
{
public:
    explicit Caller(const Object* object);
    ~Caller();
    Caller(const Caller&) = delete;

    static bool IsAlive();

    // Runs a hook, a handler or a routine. An exception is logged and ends only this call.
    template <class Call>
    static void Run(const Object* object, std::string_view what, Call&& call)
    {
        const Caller caller(object);
        try
        {
            call();
        }
        catch (...)
        {
            LogException(object, what);
        }
    }

private:
    static void LogException(const Object* object, std::string_view what);

    const Object* m_Outer;
};
