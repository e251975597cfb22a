#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <typeinfo>
#include <vector>

// The plain name of a class, as it stands in the source.
std::string ClassNameOf(const std::type_info& type);

// Whatever owns handlers or is pointed at by a Ref: scene objects, components, popups, scenes, managers. An object is
// held by a std::shared_ptr, and its life can end before its memory goes.
class Object : public std::enable_shared_from_this<Object>
{
public:
    Object() = default;
    Object(const Object&) = delete;
    Object& operator=(const Object&) = delete;
    virtual ~Object();

    bool IsAlive() const { return m_Life == Life::Alive; }
    // Also true for what was destroyed in this frame.
    bool AnswersReads() const { return m_Life != Life::Gone; }
    // Refs read as none from now on, routines stop, buttons and timers skip its handlers. This is how a manager ends a
    // popup or a scene; what belongs to the scene tree ends by Destroy.
    void EndLife() { m_Life = Life::Gone; }

    std::string ClassName() const { return ClassNameOf(typeid(*this)); }

    // The operations that can be asked for by name: see PUBLISH and FindHandler in Handler.h.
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

// While one stands, code runs on behalf of this object: a dead one may touch dead widgets in silence.
class Caller
{
public:
    explicit Caller(const Object* object);
    ~Caller();
    Caller(const Caller&) = delete;

    static bool IsAlive();

    // Runs a hook, a handler or a routine. An exception that leaves it is logged, and ends only that one.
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
