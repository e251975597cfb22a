#pragma once

#include "Engine/Core/Object.h"

#include <concepts>
#include <cstddef>

// Makes a handler from a member function of this object. The function takes the arguments of the handler, or none.
// HANDLER doesn't work in the object's constructor.
#define HANDLER(name) (Method{this, &std::remove_cvref_t<decltype(*this)>::name, #name})

// Lets the interface's XML templates call a member function of this object by its name. The function must take no
// arguments. See FindHandler.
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

// A callback. It doesn't keep its owner alive. A call does nothing if the handler is empty or its owner has been freed.
// An exception in the function is logged, and doesn't reach the caller. The function takes the handler's arguments, or
// none. There are three ways to make a handler:
//     HANDLER(OnReply)                         a member function of this object
//     {this, [this, id](bool ok) { ... }}      a closure with this object as its owner
//     [&](bool ok) { ... }                     a closure without an owner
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
        // Keeps the function and the owner alive, since the call may replace this handler or destroy its owner.
        const std::shared_ptr<const Body> body = m_Body;
        const std::shared_ptr<Object> owner = body ? body->memory.lock() : nullptr;
        if (body && body->owner == owner.get())
            Caller::Run(owner.get(), body->name.empty() ? std::string_view("a handler") : body->name,
                        [&] { body->call(std::forward<Args>(args)...); });
    }

    // Unlike the call operator, skips an owner that is destroyed but not yet freed. Buttons, inputs, sliders, timers
    // and tweens call their handlers this way.
    void CallIfAlive(Args... args) const
    {
        if (!HasDeadOwner())
            (*this)(std::forward<Args>(args)...);
    }

    // Two handlers are equal if they have the same owner and the same name. A handler without a name, such as most
    // closures, equals only its own copies.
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

    // Converts a handler with other argument types. An empty handler stays empty; others keep their owner and name.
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

// The handler that the object has published under this name, or an empty handler.
inline Handler<> FindHandler(Object& owner, std::string_view name)
{
    const Object::Operation* operation = owner.FindPublished(name);
    return operation ? Handler<>(&owner, *operation, std::string(name)) : Handler<>();
}
