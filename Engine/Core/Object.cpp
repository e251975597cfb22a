#include "Engine/Core/Object.h"

#include "Engine/Core/Log.h"

#include <cstdlib>
#include <cxxabi.h>

namespace
{
thread_local const Object* currentCaller = nullptr;
}

std::string ClassNameOf(const std::type_info& type)
{
    const std::unique_ptr<char, void (*)(void*)> demangled(abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr),
                                                           std::free);
    const std::string_view name = demangled ? demangled.get() : type.name();
    const size_t scope = name.rfind("::", name.find('<'));
    return std::string(scope == std::string_view::npos ? name : name.substr(scope + 2));
}

Object::~Object() = default;

void Object::Publish(std::string name, Operation operation)
{
    m_Published.emplace_back(std::move(name), std::move(operation));
}

const Object::Operation* Object::FindPublished(std::string_view name) const
{
    for (const auto& [published, operation] : m_Published)
        if (published == name)
            return &operation;
    return nullptr;
}

Caller::Caller(const Object* object) : m_Outer(currentCaller)
{
    if (object)
        currentCaller = object;
}

Caller::~Caller()
{
    currentCaller = m_Outer;
}

bool Caller::IsAlive()
{
    return !currentCaller || currentCaller->IsAlive();
}

void Caller::LogException(const Object* object, std::string_view what)
{
    const std::string where = (object ? object->ClassName() + "::" : "") + std::string(what);
    try
    {
        throw;
    }
    catch (const std::exception& exception)
    {
        Log::Error(where + " ended with an exception: " + exception.what());
    }
    catch (...)
    {
        Log::Error(where + " ended with an exception");
    }
}
