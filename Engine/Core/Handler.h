#pragma once

#include "Engine/Core/Object.h"

#include <concepts>
#include <cstddef>

// The handler for a member function of this object (not in a constructor). The function takes what the handler is
// called with, or nothing.
#define HANDLER(name) (Method{this, &std::remove_cvref_t<decltype(*this)>::name, #name})

// Lets templates name a member function of this object, which takes no argument: see FindHandler.
#define PUBLISH(name) PublishMethod(*this, &std::remove_cvref_t<decltype(*this)>::name, #name)

template <class Owner, class Function>
struct Method
{
    Owner* owner;
    Function function;
    const char* name;
};
template <class Owner, class Function>
Method(Owner*, Function, const char*) -> Method<Owner, Function>;

template <class Call, class... Args>
concept Callable = std::invocable<Call&, Args...> || std::invocable<Call&>;

// Something to call later. It doesn't keep its owner, so a view and what it listens to never hold each other. Calling
// an empty one, or one whose owner has been freed, does nothing; an exception ends only this call. Three ways to make
// one, and each may leave out all the arguments:
//     HANDLER(OnReply)                         an operation, known by its name
//     {this, [this, id](bool ok) { ... }}      a closure of this object
//     [&](bool ok) { ... }                     a closure of nobody
template <class... Args>
class Handler
{
public:
    Handler() = default;
    Handler(std::nullptr_t) {}

    template <class Owner, class Function>
        requires std::invocable<Function, Owner*, Args...> || std::invocable<Function, Owner*>
    Handler(const Method<Owner, Function>& method)
        : Handler(
              method.owner,
              [owner = method.owner, function = method.function]([[maybe_unused]] Args... args)
              {
                  if constexpr (std::invocable<Function, Owner*, Args...>)
                      (owner->*function)(std::forward<Args>(args)...);
                  else
                      (owner->*function)();
              },
              method.name)
    {
    }

    template <Callable<Args...> Call>
    Handler(Object* owner, Call call, std::string name = {})
        : Handler(Body{owner, owner ? owner->weak_from_this() : std::weak_ptr<Object>(), Adapt(std::move(call)),
                       std::move(name)})
    {
    }

    template <Callable<Args...> Call>
        requires(!std::same_as<Call, Handler>)
    Handler(Call call) : Handler(Wrap(std::move(call)))
    {
    }

    explicit operator bool() const { return m_Body != nullptr; }
    std::string_view Name() const { return m_Body ? std::string_view(m_Body->name) : std::string_view(); }
    Object* Owner() const { return m_Body && !m_Body->memory.expired() ? m_Body->owner : nullptr; }
    bool HasDeadOwner() const { return m_Body && m_Body->owner && !(Owner() && Owner()->IsAlive()); }

    void operator()(Args... args) const
    {
        // The call may replace this very handler, or end its owner.
        const std::shared_ptr<const Body> body = m_Body;
        const std::shared_ptr<Object> owner = body ? body->memory.lock() : nullptr;
        if (body && body->owner == owner.get())
            Caller::Run(owner.get(), body->name.empty() ? std::string_view("a handler") : body->name,
                        [&] { body->call(std::forward<Args>(args)...); });
    }

    // As buttons, inputs, sliders, timers and tweens call.
    void CallIfAlive(Args... args) const
    {
        if (!HasDeadOwner())
            (*this)(std::forward<Args>(args)...);
    }

    // A closure equals only its own copies.
    friend bool operator==(const Handler& a, const Handler& b)
    {
        return a.m_Body == b.m_Body || (!a.Name().empty() && a.Owner() == b.Owner() && a.Name() == b.Name());
    }

private:
    struct Body
    {
        Object* owner;
        std::weak_ptr<Object> memory;
        std::function<void(Args...)> call;
        std::string name;
    };

    explicit Handler(Body&& body) : m_Body(new Body(std::move(body))) {}

    template <class Call>
    static std::function<void(Args...)> Adapt(Call call)
    {
        if constexpr (std::invocable<Call&, Args...>)
            return call;
        else
            return [call = std::move(call)](Args...) mutable { call(); };
    }

    // A handler of another shape stays what it was: empty, or its owner's under its name.
    template <class... Others>
    static Handler Wrap(Handler<Others...> other)
    {
        return other ? Handler(other.Owner(), other, std::string(other.Name())) : Handler();
    }
    template <class Call>
    static Handler Wrap(Call call)
    {
        return Handler(nullptr, std::move(call));
    }

    std::shared_ptr<const Body> m_Body;
};

template <class Owner, class Base>
void PublishMethod(Owner& owner, void (Base::*function)(), const char* name)
{
    owner.Publish(name, [&owner, function] { (owner.*function)(); });
}

// The handler that the object has published under this name, or none.
inline Handler<> FindHandler(Object& owner, std::string_view name)
{
    const Object::Operation* operation = owner.FindPublished(name);
    return operation ? Handler<>(&owner, *operation, std::string(name)) : Handler<>();
}
